// Everything that must hold before a change lands. Steps that don't need each other run side by side.
import { spawn } from 'node:child_process';
import { stripVTControlCharacters } from 'node:util';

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
  { 'The pages on an iPhone': 'node tools/check-iphone.ts' },
  { 'The components': 'ng test', 'The roads of a user': 'playwright test' },
];

/** A line that a browser's tests print for one that failed. */
const FAILURE = /^\s*(FAIL\s|\[.+\] › |e2e\/\S+:\d+:\d+ › )/;
const PULSE = 60_000;

interface Result {
  readonly title: string;
  readonly isFine: boolean;
  readonly seconds: number;
  readonly failures: readonly string[];
}

const results: Result[] = [];
for (const stage of STAGES) {
  if (results.every(({ isFine }) => isFine)) {
    const steps = Object.entries(stage).map(([title, command]) => run(title, command));
    results.push(...(await Promise.all(steps)));
  }
}
console.log(results.map(describe).join('\n'));
process.exit(results.every(({ isFine }) => isFine) ? 0 : 1);

/** Prints what the step said in one piece when it is over, and until then that it is alive. */
function run(title: string, command: string): Promise<Result> {
  const start = Date.now();
  const seconds = () => Math.round((Date.now() - start) / 1000);
  const output: Buffer[] = [];
  const step = spawn(command, { env, shell: true, stdio: ['ignore', 'pipe', 'pipe'] });
  step.stdout.on('data', (chunk: Buffer) => output.push(chunk));
  step.stderr.on('data', (chunk: Buffer) => output.push(chunk));
  const pulse = setInterval(() => console.log(`… ${title}: running for ${seconds()} s`), PULSE);
  return new Promise((resolve) => {
    step.on('close', (code) => {
      clearInterval(pulse);
      const text = stripVTControlCharacters(Buffer.concat(output).toString());
      const failures = text.split('\n').filter((line) => FAILURE.test(line));
      const result = { title, isFine: code === 0, seconds: seconds(), failures };
      console.log(`${text}${describe(result)}\n`);
      resolve(result);
    });
  });
}

function describe({ title, isFine, seconds, failures }: Result): string {
  const failed = [...new Set(failures.map((line) => `  ${line.trim()}`))];
  return isFine
    ? `— ${title}: fine after ${seconds} s`
    : [`— ${title}: FAILED after ${seconds} s`, ...failed].join('\n');
}
