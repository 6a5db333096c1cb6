/*
 * Opens the documents area of the demo and gives the locators and actions that tests share there.
 * The locators are looked up again at each use, so a test can hold one while the page changes. The
 * actions build on them: entering a folder clicks its row and then waits for the title.
 */
import type { Locator, Page } from '@playwright/test';

import { docsOf } from '../../demo/docs/story.ts';
import type { Folder } from '../../demo/docs/tree.ts';
import type { DemoServer } from '../../demo/server.ts';
import { expect, openInEnglish } from '../road.ts';

export const TOP = [
  'Dienstpläne',
  'Handbuch',
  'Vorlagen',
  'Hausordnung.pdf',
  'Telefonliste.txt',
  'anfahrt.txt',
];

/** Opens a page in English. */
export async function start(page: Page, demo: DemoServer, username: string, path = '/documents') {
  await openInEnglish(page, demo, username, path);
}

export function folderOf(demo: DemoServer, name: string): Folder {
  // The name must exist in the demo: the cast hides an undefined result. If two folders share a
  // name, the first in the map is taken.
  return [...docsOf(demo.installation()).folders.values()].find(
    (one) => one.name === name,
  ) as Folder;
}

/** The names in the open folder. */
export function names(page: Page): Locator {
  return page.locator('zen-docs-overview .name');
}

export function row(within: Page | Locator, name: string): Locator {
  // hasText also matches part of a longer name, whatever its case; the second condition applies to
  // the same element, not to a child.
  return within.locator('.content', { hasText: name }).and(within.getByRole('button'));
}

export function tick(within: Page | Locator, name: string | RegExp): Locator {
  return within.getByRole('checkbox', { name });
}

export function title(page: Page): Locator {
  return page.locator('zen-docs-folder-header .name');
}

export async function enter(page: Page, name: string): Promise<void> {
  await row(page, name).click();
  // Waits for the new title, so that the next step does not act on the folder being left.
  await expect(title(page)).toHaveText(name);
}

export async function search(page: Page, text: string): Promise<Locator> {
  await page.getByPlaceholder('Documents').fill(text);
  await page.getByPlaceholder('Documents').press('Enter');
  return page.locator('zen-docs-search-result');
}

/** Taps what opens a file in a new page, and gives the bytes at that page's address. */
export async function download(link: Locator): Promise<Buffer> {
  const context = link.page().context();
  // Listening starts before the click, or a quick request could be missed.
  const request = context.waitForEvent('request', (one) => one.url().includes('/media/uploads/'));
  await link.click();
  return (await context.request.get((await request).url())).body();
}
