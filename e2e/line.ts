import { expect, type Page, type Route } from '@playwright/test';

const PROBE = '/media/logo.svg?probe';

/** `page.route` for a page that is open already, whose next requests could still slip past it. */
export async function intercept(page: Page, ...route: Parameters<Page['route']>): Promise<void> {
  await page.route(...route);
  await page.route(/\?probe$/, (probe) => probe.fulfill({ status: 204 }));
  await expect
    .poll(() => page.evaluate(async (address) => (await fetch(address)).status, PROBE))
    .toBe(204);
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

/** The server does what such a request asks, and nobody hears of it. */
export function loseReplies(page: Page, method: string, address: RegExp): Promise<void> {
  return intercept(page, address, async (route) => {
    if (route.request().method() !== method) {
      return route.fallback();
    }
    await route.fetch();
    await route.abort('connectionreset');
  });
}
