/*
 * Puts the built app on a second web server, in a folder and under the content policy taken from
 * the README, while the demo answers its requests from another origin. The fixture starts that
 * server, hands its address to the test and afterwards checks that no request failed there and
 * that the browser refused nothing. The tests then sign in at that address and look at pages, a
 * reload, the service worker, the browser's advance questions to the demo, an upload and the end
 * of a session.
 */
import { readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';

import serveFiles from '@fastify/static';
import type { Page } from '@playwright/test';
import fastify from 'fastify';

import { DEMO_PASSWORD } from '../../demo/people.ts';
import { chooseFiles, picture } from '../files.ts';
import { button, expect, feedOf, test as road } from '../road.ts';
import { goTo, MAIN_PAGES, objectsOf, shown } from './steps.ts';

const FOLDER = '/intranet/staff/';
const BUILD = new URL('../../dist/app/', import.meta.url);
/** The scripts and addresses that the README lets a browser use. */
const POLICY = /Content-Security-Policy: (default-src[^`]+)/
  .exec(readFileSync(new URL('../../README.md', import.meta.url), 'utf8'))![1]!
  .replace(/\s+/g, ' ');

/**
 * A plain web server that has the app in a folder and knows no index files; the app's build settings
 * name the demo, on another origin. It fails the road when it is asked for anything that it lacks.
 */
const test = road.extend<{ folder: string }>({
  // What stands before the call of use prepares the test, and what follows it runs when the test
  // is over. The two lists fill up in between.
  folder: async ({ baseURL, context, demo }, use) => {
    const missing: string[] = [];
    const refused: string[] = [];
    // The browser reports a breach of the policy on the console. The app may go on regardless, so
    // without this the test could pass with something blocked.
    context.on('console', (message) => {
      if (message.text().includes('Content Security Policy')) {
        refused.push(message.text());
      }
    });
    // Closes open connections with the server, which would otherwise wait for a browser that keeps
    // them alive.
    const server = fastify({ forceCloseConnections: true });
    // Adds the demo's origin wherever the policy says 'self', except right after script-src. So
    // "img-src 'self'" also admits the demo, while "script-src 'self'" still limits scripts to the
    // app's own server.
    const policy = POLICY.replace(/(?<!script-src )'self'/g, `'self' ${baseURL}`);
    server.addHook('onRequest', async (_, reply) => {
      reply.header('Content-Security-Policy', policy);
    });
    server.register(serveFiles, { root: BUILD.pathname, prefix: FOLDER, index: false });
    // This route is more specific than the static one and so wins for the main script. It puts the
    // demo's origin before the quoted strings /api and /oauth, which stands in for a build with
    // other settings. A longer string such as "/api/x" stays as it is, because the pattern wants
    // the closing quote right behind the word.
    server.get<{ Params: { hash: string } }>(
      `${FOLDER}main-:hash.js`,
      async ({ params }, reply) => {
        const code = await readFile(new URL(`main-${params.hash}.js`, BUILD), 'utf8');
        return reply
          .type('text/javascript')
          .send(code.replace(/(?<=["`])\/(api|oauth)(?=["`])/g, `${baseURL}/$1`));
      },
    );
    // The demo names its pictures without a host.
    server.get('/media/*', ({ url }, reply) => reply.redirect(`${baseURL}${url}`));
    // Counts answers from 400 upwards, so the redirects of the pictures do not matter.
    server.addHook('onResponse', async ({ url }, { statusCode }) => {
      if (statusCode >= 400) {
        missing.push(url);
      }
    });
    const origin = await server.listen({ port: 0, host: '127.0.0.1' });
    // Possible only now: port 0 lets the system choose, so the origin is not known before the
    // server listens.
    demo.allowOrigin(origin);
    await use(new URL(FOLDER, origin).href);
    // Closed before the lists are checked, so that a failed check leaves no server running.
    await server.close();
    expect(missing, 'files that the web server lacks').toEqual([]);
    expect(refused, 'what the policy of the README keeps from the app').toEqual([]);
  },
});

/**
 * Needs an address with a slash at its end. The page is named in full because the server offers no
 * index file for the bare folder.
 */
async function signInAt(page: Page, folder: string): Promise<void> {
  await page.goto(`${folder}index.html`);
  await page.getByLabel('Enter your user name').fill('carla');
  await button(page, 'Continue').click();
  await page.getByLabel('Enter password').fill(DEMO_PASSWORD);
  await button(page, 'Login').click();
  await expect(button(page, 'Carla Rossi')).toBeVisible();
}

test('every page works from a folder of a web server, also after a reload', async ({
  page,
  demo,
  folder,
}) => {
  await signInAt(page, folder);
  for (const { path, text } of MAIN_PAGES) {
    await goTo(page, path);
    await expect(shown(page, text)).toBeVisible();
  }
  const { post, timeslot } = objectsOf(demo);
  for (const { path, sign } of [post, timeslot]) {
    await goTo(page, path);
    await expect(sign(page)).toBeVisible();
  }

  await page.reload();

  await expect(timeslot.sign(page)).toBeVisible();
  // The place in the app stands behind the hash, which a browser does not send. The reload
  // therefore asks the server for index.html and needs no rule for the app's own paths.
  expect(page.url()).toBe(`${folder}index.html#${timeslot.path}`);
  // Waits for an active service worker. Its scope must be the folder and not the whole origin,
  // which other pages may share.
  expect(await page.evaluate(async () => (await navigator.serviceWorker.ready).scope)).toBe(folder);
});

test('a server on another origin is asked for its leave once for each address', async ({
  page,
  folder,
  baseURL,
}) => {
  const cdp = await page.context().newCDPSession(page);
  await cdp.send('Network.enable');
  // The set holds an address once however often it is asked for, while the counter below rises
  // with every OPTIONS request.
  const addresses = new Set<string>();
  let askedCount = 0;
  cdp.on('Network.requestWillBeSent', ({ request }) => {
    if (request.url.startsWith(`${baseURL}/api`)) {
      addresses.add(request.url);
      askedCount += Number(request.method === 'OPTIONS');
    }
  });
  await signInAt(page, folder);
  // The pages are visited twice. If the browser had to ask for leave each time, the second round
  // would push the count far above the number of addresses. With 50 of them, up to 59 questions
  // are still accepted.
  for (const { path, text } of [...MAIN_PAGES, ...MAIN_PAGES]) {
    await goTo(page, path);
    await expect(shown(page, text)).toBeVisible();
  }

  // The answer to some is forgotten before they come again.
  expect(askedCount).toBeLessThan(addresses.size * 1.2);
});

test('a server on another origin takes an upload, and its refusals are understood', async ({
  page,
  demo,
  folder,
}) => {
  await signInAt(page, folder);
  await button(page, 'Create').click();
  await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
  await page.getByLabel('Create title here').fill('From afar');
  await chooseFiles(button(page, 'Photos'), await picture(page, 'far.png'));
  // The app can explain a 413 only if the browser lets it read the status, which it withholds when
  // a refusal from another origin lacks the right headers.
  demo.addMishap({ path: '/news/posts/', method: 'POST', status: 413 });
  await button(page, 'Publish post').click();
  await expect(page.getByRole('alert')).toContainText('too big');
  await button(page, 'Publish post').click();
  await expect(button(page, 'From afar')).toBeVisible();
  expect(feedOf(demo, 'carla')[0]?.content.images).toHaveLength(1);

  // Ends the session on the server alone. The app learns of it from the refusal of its next
  // request and has to show the login.
  demo.installation().endSessions();
  await goTo(page, '/chat');

  await expect(page.getByLabel('Enter your user name')).toBeVisible();
});
