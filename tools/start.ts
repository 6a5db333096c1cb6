// Builds the app and starts the demo installation with it.
// `npm start -- --hub` starts the one with a central login for two companies.
import { spawnSync } from 'node:child_process';

const isHub = process.argv.includes('--hub');
console.log('Building the app ...');
const configuration = isHub ? 'production,hub' : 'production';
const build = spawnSync('ng', ['build', '--configuration', configuration, '--progress=false'], {
  encoding: 'utf8',
});
if (build.status !== 0) {
  console.error(build.stdout, build.stderr);
  process.exit(1);
}
await import('../demo/main.ts');
