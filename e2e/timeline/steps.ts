import type { Locator, Page } from '@playwright/test';

import type { DemoServer } from '../../demo/server.ts';
import { dayOf, fromToday, toWall } from '../../demo/timeline/clock.ts';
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

/**
 * The other end of the range may move this one when it loses the focus. A user sees that before
 * they type, so this waits for a frame.
 */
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

export const ROOM = 'Sitzungszimmer Rigi';

/** Days from today. Carla has the room from 14 to 15 o'clock on this and the following Wednesdays. */
export function wednesday(weeks = 0): number {
  return ((9 - toWall(Date.now()).getUTCDay()) % 7) + 1 + 7 * weeks;
}

export function tileOf(page: Page, name: string): Locator {
  return page.locator('#booking-calendar-view').getByRole('button', { name });
}

export async function setRange(page: Page, day: number, start: string, end: string): Promise<void> {
  await setDate(page, 'Start', dayOf(fromToday(day)), start);
  await setDate(page, 'End', dayOf(fromToday(day)), end);
}

export async function choose(page: Page, name: string): Promise<void> {
  await button(page, name).click();
  await tileOf(page, name).filter({ hasText: '+ select' }).click();
}

/** Books five Wednesdays in the form that is open; the room is taken on the second and the third. */
export async function bookWednesdays(page: Page, demo: DemoServer): Promise<void> {
  const state = timelineOf(demo.installation());
  state.deleteTimeslots(timeslotsNamed(demo, ROOM).filter((_, week) => week !== 1 && week !== 2));
  await setRange(page, wednesday(), '13:30', '14:30');
  await page.getByLabel('Yes').check();
  await choose(page, ROOM);
  await page
    .getByLabel('Ends on')
    .locator('input')
    .fill(dayOf(fromToday(wednesday(4))));
  await button(page, 'booking').click();
}
