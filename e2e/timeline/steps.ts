import type { Locator, Page } from '@playwright/test';

import type { DemoServer } from '../../demo/server.ts';
import { nameOf, type Resource, type Timeslot } from '../../demo/timeline/model.ts';
import { byStart, timelineOf } from '../../demo/timeline/state.ts';
import { button, expect } from '../road.ts';

/** For `look`: these are pale all over the app. */
export const PALE = { givenColors: ['zen-base-channel-bar-item', 'zen-base-no-content'] };

/** The list that is in sight. */
export function listOf(page: Page): Locator {
  return page.locator('zen-timeline-overview-timeline:not([inert])');
}

export function rowsOf(page: Page, text?: string | RegExp): Locator {
  return listOf(page).locator('zen-timeline-overview-timeslot').filter({ hasText: text });
}

export async function showCategory(page: Page, name: 'Events' | 'Resources'): Promise<void> {
  const choice = button(page.locator('zen-timeline-tabs'), name);
  await choice.click();
  await expect(choice).toHaveAttribute('aria-pressed', 'true');
}

export async function openMenu(page: Page): Promise<void> {
  await page.locator('zen-base-top-menu-icon button').click();
}

/** What the server holds under that name, earliest first. */
export function timeslotsNamed(demo: DemoServer, name: string): Timeslot[] {
  const { timeslots } = timelineOf(demo.installation());
  return timeslots.filter((timeslot) => nameOf(timeslot) === name).sort(byStart);
}

export function resourceNamed(demo: DemoServer, name: string): Resource {
  const { resources } = timelineOf(demo.installation());
  const resource = resources.find(({ timeline }) => timeline.name === name);
  if (!resource) {
    throw new Error(`no resource is called ${name}`);
  }
  return resource;
}

/** Leaving the other end of a range may move this one; a person sees that before they type. */
export async function fillRangeField(field: Locator, text: string): Promise<void> {
  await field.focus();
  await field.page().evaluate(() => new Promise(requestAnimationFrame));
  await field.fill(text);
}

export async function setDate(
  page: Page,
  label: string,
  day: string,
  time?: string,
): Promise<void> {
  const field = page.getByRole('group', { name: label, exact: true });
  // The time first: the new day at the present hour could push the other end, if a pause came between.
  if (time) {
    await fillRangeField(field.locator('input[type=time]'), time);
  }
  await fillRangeField(field.locator('input[type=date]'), day);
}
