// Everything that must hold before a change lands. Steps that don't need each other run side by side.
import { spawn } from 'node:child_process';

import { LIGHT_BROWSER } from './browsers.ts';

const env = {
  ...process.env,
  CHROME_BIN: LIGHT_BROWSER,
  FORCE_COLOR: '0',
  NG_CLI_ANALYTICS: 'false',
};

// The browsers come last and have the machine to themselves, since they wait for frames.
const STAGES: readonly Readonly<Record<string, string>>[] = [
  {
    'The format': 'prettier --check --log-level warn .',
    'The rules': 'eslint .',
    'The types of the component tests': 'tsc -p tsconfig.spec.json --noEmit',
    'The types of demo, roads and tools': 'tsc -p tsconfig.node.json',
    'The texts': 'node tools/check-texts.ts',
    'The build': 'ng build',
    'The build for a hub': 'ng build --configuration production,hub',
  },
  { 'The components': 'ng test', 'The roads of a user': 'playwright test' },
];

for (const stage of STAGES) {
  const results = await Promise.all(
    Object.entries(stage).map(([title, command]) => run(title, command)),
  );
  if (results.includes(false)) {
    process.exit(1);
  }
}

/** Prints what the step said in one piece when it is over, and gives whether it passed. */
function run(title: string, command: string): Promise<boolean> {
  const start = Date.now();
  const output: Buffer[] = [];
  const step = spawn(command, { env, shell: true, stdio: ['ignore', 'pipe', 'pipe'] });
  step.stdout.on('data', (chunk: Buffer) => output.push(chunk));
  step.stderr.on('data', (chunk: Buffer) => output.push(chunk));
  return new Promise((resolve) => {
    step.on('close', (code) => {
      const seconds = Math.round((Date.now() - start) / 1000);
      console.log(
        `${Buffer.concat(output).toString()}— ${title}: ${code === 0 ? 'fine' : 'FAILED'} after ${seconds} s\n`,
      );
      resolve(code === 0);
    });
  });
}
