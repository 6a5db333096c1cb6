import type { Locator, Page } from '@playwright/test';

/** The list that is in sight. */
export function listOf(page: Page): Locator {
  return page.locator('zen-timeline-overview-timeline:not([inert])');
}

export function rowsOf(page: Page, text?: string | RegExp): Locator {
  return listOf(page).locator('zen-timeline-overview-timeslot').filter({ hasText: text });
}

export async function chooseTab(page: Page, name: string): Promise<void> {
  await page.locator('zen-timeline-tabs').getByRole('button', { name, exact: true }).click();
}
