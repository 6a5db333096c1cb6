// Some texts are not in the first load, and are there only for code that imports them. This finds the
// code that forgot to, and would show a missing text on just the day when nobody else had fetched it.
import { existsSync, globSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

const ROOT = 'src/app';

const read = (file: string) => (existsSync(file) ? readFileSync(file, 'utf8') : '');
const files = globSync(`${ROOT}/**/*.ts`).filter((file) => !/\.(spec|texts)\.ts$/.test(file));

for (const texts of globSync(`${ROOT}/**/*.texts.ts`)) {
  const scope = /addScope\('(\w+)'/.exec(read(texts))?.[1];
  if (scope) {
    for (const file of files.filter(
      (other) => usesScope(other, scope) && !hasTexts(other, texts),
    )) {
      console.error(`${file} uses the texts "${scope}" without importing ${texts}`);
      process.exitCode = 1;
    }
  }
}

/** In a template's pipe, or as what follows a key in a call. */
function usesScope(file: string, scope: string): boolean {
  const code = read(file) + read(file.replace(/ts$/, 'html'));
  return new RegExp(
    `(translate:|(transform|find|tell\\w*|confirm\\$|_text)\\([^;()]*,|scope:)\\s*'${scope}'`,
  ).test(code);
}

function hasTexts(file: string, texts: string): boolean {
  // A feature is started before any of its pages opens.
  const feature = file.split('/')[2];
  return [file, `${ROOT}/${feature}/${feature}.start.ts`].some((first) =>
    importsOf(first).has(texts),
  );
}

/** The file, and all that it brings along. */
function importsOf(first: string): Set<string> {
  const found = new Set([first]);
  for (const file of found) {
    for (const [, path = ''] of read(file).matchAll(/^(?:import|import [^;]* from) '([^']+)';/gm)) {
      found.add(
        `${path.startsWith('@') ? join(ROOT, path.slice(1)) : join(dirname(file), path)}.ts`,
      );
    }
  }
  return found;
}
