// Installs what is missing, so that "npm start" and "npm test" work right after a clone. With
// --browser it also sees to a Chromium for the tests. It runs before anything is installed and on
// whatever Node.js the machine has, hence plain JavaScript.
import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, statSync, writeFileSync } from 'node:fs';

const INSTALLED = 'node_modules/.package-lock.json';
const BROWSER_NOTE = 'node_modules/.chromium-path';
const BROWSER_NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
const LIGHT_BROWSER = 'chromium-headless-shell';
const WEBKIT_PROGRAMS = ['WebKitWebDriver', 'xvfb-run', 'xauth'];

installPackages();
if (process.argv.includes('--browser')) {
  const browsers = [findBrowser() ?? installBrowser(), findLightBrowser()];
  writeFileSync(BROWSER_NOTE, browsers.filter(Boolean).join('\n'));
  // The check that needs it is left out without it.
  if (!WEBKIT_PROGRAMS.every(pathOf)) {
    installFromDebian('webkit2gtk-driver', 'xvfb', 'xauth');
  }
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

/** The tests run without it, too, only slower. */
function findLightBrowser() {
  return process.env.CHROME_BIN
    ? undefined
    : (pathOf(LIGHT_BROWSER) ?? installFromDebian(LIGHT_BROWSER));
}

/** Gives the first program's path; nothing without Debian's packages, or where nobody can be root. */
function installFromDebian(name, ...others) {
  if (!pathOf('apt-get')) {
    return undefined;
  }
  console.log(`Installing ${name} for the tests ...`);
  const asRoot = process.getuid() === 0 ? [] : ['sudo', '--non-interactive'];
  const apt = (...args) => {
    const [command, ...rest] = [...asRoot, 'apt-get', ...args];
    return spawnSync(command, rest, { stdio: ['ignore', 'ignore', 'inherit'] }).status === 0;
  };
  const isInstalled =
    apt('update', '-qq') && apt('install', '-y', '-qq', '--no-install-recommends', name, ...others);
  return isInstalled ? pathOf(name) : undefined;
}

function installBrowser() {
  return installFromDebian('chromium') ?? installFromTestLibrary();
}

function installFromTestLibrary() {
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
