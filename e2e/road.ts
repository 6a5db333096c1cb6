import { expect, type Page, test as base } from '@playwright/test';

import type { Post } from '../demo/news/post.ts';
import { newsOf } from '../demo/news/state.ts';
import { DEMO_PASSWORD } from '../demo/people.ts';
import { DemoServer } from '../demo/server.ts';

interface Road {
  /** The installation that the app talks to, fresh for each test. */
  readonly demo: DemoServer;
  /** A central login for two companies instead of one company's own. */
  readonly isHub: boolean;
}

/** A test with a demo installation of its own; the page's addresses are relative to it. */
export const test = base.extend<Road>({
  isHub: [false, { option: true }],
  demo: async ({ isHub }, use) => {
    const demo = new DemoServer({ isHub });
    await use(demo);
    await demo.close();
  },
  baseURL: async ({ demo }, use) => use(await demo.listen()),
});

export { expect };

/** Signs in on the login page, as a user would. */
export async function signIn(page: Page, username = 'carla', password = DEMO_PASSWORD) {
  await page.goto('/');
  await page.getByLabel('Enter your user name').fill(username);
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Enter password').fill(password);
  await page.getByRole('button', { name: 'Login' }).click();
}

/** Opens a page of the app with a login that exists already. */
export async function openAs(page: Page, demo: DemoServer, username: string, path = '/') {
  const installation = demo.installation();
  const person = installation.people.find((other) => other.username === username);
  if (!person) {
    throw new Error(`nobody is called ${username}`);
  }
  const token = installation.logIn(person);
  await page.addInitScript((record) => {
    // Once only: a later page of the same test may have logged out.
    if (!sessionStorage.getItem('login')) {
      sessionStorage.setItem('login', 'done');
      localStorage.setItem('zentory_app_oauth_token', JSON.stringify(record));
      const expiry = Date.now() / 1000 + record.expires_in;
      localStorage.setItem('zentory_app_oauth_token_refresh_dt', String(expiry));
    }
  }, token);
  await page.goto(`/#${path}`);
}

/** The posts that the person finds in the feed. */
export function feedOf(demo: DemoServer, username: string): readonly Post[] {
  const installation = demo.installation();
  const person = installation.people.find((other) => other.username === username);
  return newsOf(installation).tab('all', person as NonNullable<typeof person>);
}
