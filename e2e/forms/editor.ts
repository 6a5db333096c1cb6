import type { Page } from '@playwright/test';

import { formsOf } from '../../demo/forms/state.ts';
import type { Template } from '../../demo/forms/template.ts';
import type { DemoServer } from '../../demo/server.ts';
import { button, expect, openInEnglish, personOf } from '../road.ts';

/** An unpublished template of Anna's, with a field for each label on its one page. */
export function addTemplate(demo: DemoServer, labels: readonly string[] = []): Template {
  const installation = demo.installation();
  const items = labels.map((label) => ({
    id: installation.nextId(),
    label,
    is_required: true,
    content_type: 'formtext' as const,
    content_values: { max_length: 0 },
  }));
  const pages = [{ id: installation.nextId(), items }];
  return formsOf(installation).addTemplate(personOf(demo, 'anna'), { title: 'Keys' }, { pages });
}

/** The same, and opens its pages. */
export async function openNewTemplate(
  page: Page,
  demo: DemoServer,
  labels?: readonly string[],
): Promise<Template> {
  const template = addTemplate(demo, labels);
  await openInEnglish(page, demo, 'anna', `/forms/edit_pages/${template.id}`);
  return template;
}

export async function addContent(page: Page, kind: string): Promise<void> {
  await button(page, 'Click here to add a content block.').click();
  await button(page, kind).click();
}

/** Saves the open panel, and waits until it has gone. */
export async function savePanel(page: Page): Promise<void> {
  await button(page, 'Save').click();
  await expect(page.locator('zen-base-pages-panel')).toHaveCount(0);
}

/** Ticks people in the open picker. */
export async function tick(page: Page, ...names: string[]): Promise<void> {
  for (const name of names) {
    await page.getByRole('checkbox', { name }).click();
  }
}

export async function chooseInMenu(page: Page, entry: string): Promise<void> {
  await expect(page.locator('zen-base-pages-panel')).toHaveCount(0);
  await page.locator('zen-base-header-menu-button').click();
  await button(page, entry).click();
}
