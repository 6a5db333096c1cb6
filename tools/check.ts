// Everything that must hold before a change lands, in the order in which it fails fastest.
import { spawn } from 'node:child_process';
import { readFileSync } from 'node:fs';

const env = {
  ...process.env,
  CHROME_BIN: readFileSync('node_modules/.chromium-path', 'utf8'),
  FORCE_COLOR: '0',
  NG_CLI_ANALYTICS: 'false',
};

const STEPS: readonly (readonly [string, readonly string[]])[] = [
  ['The format', ['prettier --check --log-level warn .']],
  [
    'The rules and types',
    ['eslint .', 'tsc -p tsconfig.spec.json --noEmit', 'tsc -p tsconfig.node.json'],
  ],
  // Both builds at once; each has a folder of its own.
  ['The builds', ['ng build', 'ng build --configuration production,hub']],
  ['The components', ['ng test']],
  ['The roads of a user', ['playwright test']],
];

for (const [title, commands] of STEPS) {
  const start = Date.now();
  console.log(`\n— ${title}`);
  const codes = await Promise.all(commands.map(run));
  if (codes.some((code) => code !== 0)) {
    console.error(`\n${title}: failed`);
    process.exit(1);
  }
  console.log(`${title}: fine after ${Math.round((Date.now() - start) / 1000)} s`);
}

function run(command: string): Promise<number | null> {
  return new Promise((resolve) => {
    spawn(command, { env, shell: true, stdio: ['ignore', 'inherit', 'inherit'] }).on(
      'exit',
      resolve,
    );
  });
}
