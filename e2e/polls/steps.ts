/*
 * Steps for the poll tests: one looks a poll up in the demo server's own state, the others find or
 * press controls in the open page.
 */
import type { Page } from '@playwright/test';

import type { Poll } from '../../demo/polls/poll.ts';
import { pollsOf } from '../../demo/polls/state.ts';
import type { DemoServer } from '../../demo/server.ts';

export const OUTING = 'Wohin geht der nächste Ausflug?';

/** The poll whose title begins so. */
export function pollOf(demo: DemoServer, title: string): Poll {
  const { polls } = pollsOf(demo.installation());
  const poll = polls.find(({ settings }) => settings.title.startsWith(title));
  if (!poll) {
    throw new Error(`no poll is called ${title}`);
  }
  return poll;
}

export function closeButton(page: Page) {
  return page.getByRole('banner').getByRole('button', { name: 'Back' });
}

export async function chooseInMenu(page: Page, entry: string): Promise<void> {
  await page.getByRole('banner').getByRole('button', { name: 'More' }).click();
  await page.getByRole('dialog').getByRole('button', { name: entry }).click();
}

/**
 * The text is matched as a part and without regard to case, so a title contained in another one
 * finds both rows.
 */
export function rowOf(page: Page, title: string) {
  return page.getByRole('listitem').filter({ hasText: title });
}
