import { readFileSync } from 'node:fs';

// `setup.mjs --browser` has found them, and noted one in each line.
const [whole = '', light = whole] = readFileSync('node_modules/.chromium-path', 'utf8').split('\n');

/** Only this one shows notifications. */
export const WHOLE_BROWSER = whole;
/** Needs far less of the machine. */
export const LIGHT_BROWSER = process.env.CHROME_BIN ?? light;
