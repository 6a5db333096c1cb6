// Installs what is missing, so that "npm start" and "npm test" work right after a clone. With
// --browser it also sees to a Chromium for the tests. It runs before anything is installed and on
// whatever Node.js the machine has, hence plain JavaScript.
import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, statSync, writeFileSync } from 'node:fs';

const INSTALLED = 'node_modules/.package-lock.json';
const BROWSER_NOTE = 'node_modules/.chromium-path';
const BROWSER_NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

installPackages();
if (process.argv.includes('--browser')) {
  writeFileSync(BROWSER_NOTE, findBrowser() ?? installBrowser());
}

function installPackages() {
  if (
    existsSync(INSTALLED) &&
    statSync(INSTALLED).mtimeMs >= statSync('package-lock.json').mtimeMs
  ) {
    return;
  }
  console.log('Installing the packages (a minute or two the first time) ...');
  run('npm', ['ci', '--loglevel=error']);
}

function findBrowser() {
  const given = process.env.CHROME_BIN;
  if (given && existsSync(given)) {
    return given;
  }
  return BROWSER_NAMES.map((name) => pathOf(name)).find(Boolean);
}

function installBrowser() {
  console.log('Installing Chromium for the tests ...');
  if (pathOf('apt-get')) {
    // Where nobody can give the root password, the browser of the test library serves.
    const asRoot = process.getuid() === 0 ? [] : ['sudo', '--non-interactive'];
    const apt = (...args) => {
      const [command, ...rest] = [...asRoot, 'apt-get', ...args];
      return spawnSync(command, rest, { stdio: ['ignore', 'ignore', 'inherit'] }).status === 0;
    };
    if (
      apt('update', '-qq') &&
      apt('install', '-y', '-qq', '--no-install-recommends', 'chromium')
    ) {
      return pathOf('chromium');
    }
  }
  run('npx', ['playwright', 'install', '--with-deps', 'chromium']);
  const script = "console.log(require('playwright').chromium.executablePath())";
  return execFileSync(process.execPath, ['-e', script], { encoding: 'utf8' }).trim();
}

function pathOf(name) {
  const found = spawnSync('sh', ['-c', `command -v ${name}`], { encoding: 'utf8' });
  return found.status === 0 ? found.stdout.trim() : undefined;
}

function run(command, args) {
  const { status } = spawnSync(command, args, { stdio: 'inherit' });
  if (status !== 0) {
    console.error(`"${command} ${args.join(' ')}" failed.`);
    process.exit(status ?? 1);
  }
}
