import { readdirSync, readFileSync } from 'node:fs';

import { expect, type Page, type Route } from '@playwright/test';

/** As it was built. */
const APP = 'dist/app';
const PROBE = '/media/logo.svg?probe';

/** The files with the code that comes later and holds that text. */
export function codeWith(text: string): RegExp {
  const names = readdirSync(APP).filter(
    (name) => /^chunk-.*\.js$/.test(name) && readFileSync(`${APP}/${name}`, 'utf8').includes(text),
  );
  expect(names, text).not.toEqual([]);
  return new RegExp(names.join('|'));
}

/** `page.route`, also for a page that is open already, whose next requests could still slip past it. */
export async function intercept(page: Page, ...route: Parameters<Page['route']>): Promise<void> {
  await page.route(...route);
  if (page.url() === 'about:blank') {
    return;
  }
  await page.route(/\?probe$/, (probe) => probe.fulfill({ status: 204 }));
  await expect
    .poll(() => page.evaluate(async (address) => (await fetch(address)).status, PROBE))
    .toBe(204);
}

/** Nothing gets through to an address, until the function that it gives is called. */
export async function cutLine(
  page: Page,
  address: string | RegExp,
  method?: string,
): Promise<() => void> {
  let isCut = true;
  await intercept(page, address, (route) =>
    isCut && [undefined, route.request().method()].includes(method)
      ? route.abort()
      : route.fallback(),
  );
  return () => (isCut = false);
}

/** Lets the requests to an address wait, until the function that it gives is called. */
export async function holdBack(
  page: Page,
  address: string | RegExp,
  then = (route: Route) => route.continue(),
): Promise<() => void> {
  const { promise: released, resolve } = Promise.withResolvers<void>();
  let isHeld = true;
  await intercept(page, address, (route) =>
    isHeld ? released.then(() => then(route)) : route.continue(),
  );
  return () => {
    isHeld = false;
    resolve();
  };
}

/** The server does at once what the next such request asks; its answer waits for the function that this gives. */
export async function holdReply(page: Page, address: string | RegExp): Promise<() => void> {
  const { promise: released, resolve } = Promise.withResolvers<void>();
  let isFirst = true;
  await intercept(page, address, async (route) => {
    if (!isFirst) {
      return route.fallback();
    }
    isFirst = false;
    const response = await route.fetch();
    await released;
    // The app may have given it up by now.
    return route.fulfill({ response }).catch(() => undefined);
  });
  return resolve;
}

/** The server does what such a writing request asks, and the connection breaks before its answer. */
export function loseReplies(
  page: Page,
  address: string | RegExp,
  { method = '', times = Infinity } = {},
): Promise<void> {
  let count = 0;
  return intercept(page, address, async (route) => {
    const sent = route.request().method();
    if (count === times || (method ? sent !== method : sent === 'GET')) {
      return route.fallback();
    }
    count++;
    await route.fetch();
    return route.abort('connectionreset');
  });
}

/** The same for the next one only. */
export function loseReply(page: Page, address: string | RegExp, method?: string): Promise<void> {
  return loseReplies(page, address, { method, times: 1 });
}
