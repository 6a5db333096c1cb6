import {
  type BrowserContext,
  expect,
  type Locator,
  type Page,
  test as base,
} from '@playwright/test';

import { DAY, HOUR, MINUTE } from '../demo/frame/time.ts';
import type { Post } from '../demo/news/post.ts';
import { newsOf } from '../demo/news/state.ts';
import { DEMO_PASSWORD, type Person } from '../demo/people.ts';
import { DemoServer } from '../demo/server.ts';

interface Road {
  /** The installation that the app talks to, fresh for each test. */
  readonly demo: DemoServer;
  /** A central login for two companies instead of one company's own. */
  readonly isHub: boolean;
  readonly isLarge: boolean;
  /** What has been closed or left slides out as it does for a user. */
  readonly keepsWhatLeaves: boolean;
  /** Opens the app in a window of its own, for a second person. */
  readonly openWindow: (username: string, path?: string) => Promise<Page>;
}

/**
 * A test with a demo installation of its own; the page's addresses are relative to it. It fails on an
 * error that a page didn't catch, and on a request for which the installation has no route.
 */
export const test = base.extend<Road>({
  isHub: [false, { option: true }],
  isLarge: [false, { option: true }],
  keepsWhatLeaves: [false, { option: true }],
  demo: async ({ isHub, isLarge }, use, testInfo) => {
    const pause = timeToNewDay();
    if (pause < testInfo.timeout) {
      // "Today" would become another day on the way.
      testInfo.setTimeout(testInfo.timeout + pause);
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
    const demo = new DemoServer({ isHub, isLarge });
    await use(demo);
    await demo.close();
    expect(demo.unknownRequests, 'requests without a route').toEqual([]);
  },
  baseURL: async ({ demo }, use) => use(await demo.listen()),
  context: async ({ context, keepsWhatLeaves }, use) => {
    if (!keepsWhatLeaves) {
      await context.addInitScript(dropWhatLeaves);
    }
    const errors: string[] = [];
    collectErrors(context, errors);
    await use(context);
    expect(errors, 'uncaught errors').toEqual([]);
  },
  openWindow: async ({ browser, demo }, use) => {
    const contexts: BrowserContext[] = [];
    const errors: string[] = [];
    await use(async (username, path) => {
      const context = await browser.newContext();
      contexts.push(context);
      await context.addInitScript(dropWhatLeaves);
      collectErrors(context, errors);
      const page = await context.newPage();
      await openAs(page, demo, username, path);
      return page;
    });
    await Promise.all(contexts.map((context) => context.close()));
    expect(errors, 'uncaught errors').toEqual([]);
  },
});

/** Milliseconds until midnight where the demo company is. */
function timeToNewDay(): number {
  const time = new Date().toLocaleTimeString('en-GB', { timeZone: 'Europe/Zurich' });
  const [hours = 0, minutes = 0, seconds = 0] = time.split(':').map(Number);
  return DAY - hours * HOUR - minutes * MINUTE - seconds * 1000;
}

/**
 * Runs in the page. A page, panel or question that has ended stays as a picture while it slides out. No user
 * would mistake it for what comes next, but a road would find its fields and buttons.
 */
function dropWhatLeaves(): void {
  const leaving =
    '[class$="-leave"], [class*="-leave "], .page-leave-forward, .page-leave-backward';
  new MutationObserver(() =>
    document.querySelectorAll(leaving).forEach((element) => element.remove()),
  ).observe(document, { attributeFilter: ['class'], childList: true, subtree: true });
}

function collectErrors(context: BrowserContext, errors: string[]): void {
  context.on('weberror', (error) => errors.push(String(error.error().stack)));
  // What fails in a template, a listener or a stream ends up with Angular, which only logs it.
  context.on('console', (message) => {
    if (message.type() === 'error' && message.text().startsWith('ERROR')) {
      errors.push(message.text());
    }
  });
}

export { expect };
export { look } from './look.ts';

/** The button of exactly that name. */
export function button(within: Page | Locator, name: string | RegExp): Locator {
  return within.getByRole('button', { name, exact: true });
}

/** Answers the question that is shown. */
export function answer(page: Page, name: string): Promise<void> {
  return button(page.getByRole('alertdialog'), name).click();
}

/** The button of a page's own bar that turns back; the header's cross has the same name. */
export function backButton(page: Page): Locator {
  return button(page.locator('zen-base-navigation'), 'Back');
}

/** Waits until the tab is the open one: the lists of the others stay in the page. */
export async function chooseTab(page: Page, name: string | RegExp): Promise<void> {
  const tab = button(page.locator('zen-base-channel-bar-item'), name);
  await tab.click();
  await expect(tab).toHaveAttribute('aria-current', 'true');
}

/** Signs in on the login page, as a user would. */
export async function signIn(page: Page, username = 'carla', password = DEMO_PASSWORD) {
  await page.goto('/');
  await page.getByLabel('Enter your user name').fill(username);
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Enter password').fill(password);
  await page.getByRole('button', { name: 'Login' }).click();
}

export function personOf(demo: DemoServer, username: string): Person {
  const person = demo.installation().people.find((other) => other.username === username);
  if (!person) {
    throw new Error(`nobody is called ${username}`);
  }
  return person;
}

/** Lets these people use the app in English. */
export function speakEnglish(demo: DemoServer, ...usernames: readonly string[]): void {
  usernames.forEach((username) => (personOf(demo, username).language = 'en'));
}

/** Opens a page of the app with a login that exists already. */
export async function openAs(page: Page, demo: DemoServer, username: string, path = '/') {
  const token = demo.installation().logIn(personOf(demo, username));
  await page.addInitScript((record) => {
    // Once only: a later page of the same test may have logged out.
    if (location.protocol === 'http:' && !sessionStorage.getItem('login')) {
      sessionStorage.setItem('login', 'done');
      localStorage.setItem('zentory_app_oauth_token', JSON.stringify(record));
      const expiry = Date.now() / 1000 + record.expires_in;
      localStorage.setItem('zentory_app_oauth_token_refresh_dt', String(expiry));
    }
  }, token);
  // Not until all pictures are there: a message may have come and gone by then.
  await page.goto(`/#${path}`, { waitUntil: 'domcontentloaded' });
}

/** The same in English, whichever language the person has chosen. */
export function openInEnglish(page: Page, demo: DemoServer, username: string, path?: string) {
  speakEnglish(demo, username);
  return openAs(page, demo, username, path);
}

/** The posts that the person finds in the feed. */
export function feedOf(demo: DemoServer, username: string): readonly Post[] {
  return newsOf(demo.installation()).tab('all', personOf(demo, username));
}

interface Point {
  readonly x: number;
  readonly y: number;
}

/** Taps as a thumb does: at once, whatever lies there, and without waiting for what comes of it. */
export async function tap(spot: Locator): Promise<void> {
  const { x, y, width, height } = await spot.evaluate((element) => element.getBoundingClientRect());
  await spot.page().touchscreen.tap(x + width / 2, y + height / 2);
}

/** Taps twice at one place, once it stands still. The browser is told the time, so a busy machine makes no slow taps of it. */
export async function doubleTap(
  spot: Locator,
  between: () => Promise<unknown> = () => Promise.resolve(),
): Promise<void> {
  const page = spot.page();
  await spot.click({ trial: true });
  const { x, y, width, height } = await spot.evaluate((element) => element.getBoundingClientRect());
  const cdp = await page.context().newCDPSession(page);
  const start = Date.now() / 1000;
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }];
  for (const timestamp of [start, start + 0.25]) {
    await cdp.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp });
    const type = 'touchEnd';
    await cdp.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: [],
      timestamp: timestamp + 0.05,
    });
    if (timestamp === start) {
      await between();
    }
  }
}

/**
 * Sweeps a finger over the page. The browser is told the time, and everything at once: on a busy machine,
 * a finger that waited between two moves would press for long.
 */
export async function sweep(page: Page, from: Point, to: Point): Promise<void> {
  const cdp = await page.context().newCDPSession(page);
  const start = Date.now() / 1000;
  const between = (first: number, last: number, step: number) =>
    first + ((last - first) * step) / 5;
  const moves = [0, 1, 2, 3, 4, 5].map((step) =>
    cdp.send('Input.dispatchTouchEvent', {
      type: step ? 'touchMove' : 'touchStart',
      touchPoints: [{ x: between(from.x, to.x, step), y: between(from.y, to.y, step) }],
      timestamp: start + step * 0.02,
    }),
  );
  const timestamp = start + 0.12;
  const end = cdp.send('Input.dispatchTouchEvent', {
    type: 'touchEnd',
    touchPoints: [],
    timestamp,
  });
  await Promise.all([...moves, end]);
}

/** Sweeps a thumb sideways, as one turns pages. */
export function swipe(page: Page, from: number, to: number): Promise<void> {
  return sweep(page, { x: from, y: 450 }, { x: to, y: 450 });
}
