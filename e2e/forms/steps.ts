/*
 * Shared steps for the tests of forms. One part looks up or adds templates and fills directly in
 * the demo server's data, the other part moves through the app as a user would. They meet in
 * pathOf, which turns a fill from the data into an address that openFill can visit.
 */
import type { Page } from '@playwright/test';

import type { Fill } from '../../demo/forms/fill.ts';
import { formsOf } from '../../demo/forms/state.ts';
import type { Template } from '../../demo/forms/template.ts';
import type { DemoServer } from '../../demo/server.ts';
import { button, expect, openInEnglish, personOf } from '../road.ts';

export const field = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
/** Those of the open tab. */
export const rows = (page: Page) =>
  page.locator('zen-forms-overview-list:not(.beside) zen-forms-overview-list-item');

/**
 * Gives the first template with exactly this title, and throws if there is none, so that a
 * misspelt title fails here and not later in the browser.
 */
export function templateOf(demo: DemoServer, title: string): Template {
  const { templates } = formsOf(demo.installation());
  const template = templates.find(({ settings }) => settings.title === title);
  if (!template) {
    throw new Error(`no template is called ${title}`);
  }
  return template;
}

/** Carla's holiday request in that state. */
export function requestIn(demo: DemoServer, state: Fill['state']): Fill {
  const { fills } = formsOf(demo.installation());
  // The demo data must hold a request of Carla's in that state: the cast hides that find may give
  // undefined.
  return fills.find((fill) => fill.state === state && fill.owner.username === 'carla') as Fill;
}

export function addDraft(demo: DemoServer, title: string): Fill {
  // The draft belongs to Carla, so a test that fills it in signs in as her.
  return formsOf(demo.installation()).addFill(templateOf(demo, title), personOf(demo, 'carla'));
}

/**
 * Has no "#", so callers that use page.goto put "/#" before it.
 */
export function pathOf({ template, id }: Fill): string {
  return `/forms/fills/${template.id}/${id}`;
}

export async function openRow(page: Page, text: string): Promise<void> {
  await rows(page).filter({ hasText: text }).first().locator('button').first().click();
}

export async function openMenu(page: Page): Promise<void> {
  await button(page.getByRole('banner'), 'More').click();
}

export async function expectPage(page: Page, number: number): Promise<void> {
  // The word "of" ends the number: "Page 1 of" does not match "Page 11 of".
  await expect(page.getByRole('banner')).toContainText(`Page ${number} of`);
  await expect(page.locator('zen-forms-edit-page')).toBeVisible();
}

/** Taps "Continue" from the page before `first` until `last` is shown. */
export async function goOn(page: Page, first: number, last = first): Promise<void> {
  // Each page is awaited before the next tap, so no tap is spent on the old one. From the start of
  // a form, goOn(page, 1, 2) taps twice and ends on page 2.
  for (let number = first; number <= last; number++) {
    await button(page, 'Continue').click();
    await expectPage(page, number);
  }
}

/** Opens a form that somebody fills in or has filled in, at one of its pages. */
export async function openFill(
  page: Page,
  demo: DemoServer,
  username: string,
  fill: Fill,
  number = 1,
): Promise<void> {
  await openInEnglish(page, demo, username, pathOf(fill));
  await goOn(page, 1, number);
}

/** The cross of the header. */
export async function close(page: Page): Promise<void> {
  await page.getByRole('banner').getByRole('button', { name: 'Back' }).click();
}
