/*
 * Checks where the back button of an Android phone leads from the timeline and the booking form:
 * first it closes what lies on top, then it leaves the page. Each test starts on the favorites, so
 * that page is the known ground beneath whatever is opened next. Two neighbours of the back button
 * are covered as well, the browser's own back and a tapped push message, because they too can take
 * a user away from a begun booking.
 */
import type { Page } from '@playwright/test';

import { dayOf, fromToday } from '../../demo/timeline/clock.ts';
import { pressBack, tapMessage, useAndroid } from '../android.ts';
import { holdBack } from '../line.ts';
import { answer, button, expect, openInEnglish, test } from '../road.ts';
import {
  bookWednesdays,
  openMenu,
  ROOM,
  rowsOf,
  setRange,
  showCategory,
  timeslotsNamed,
} from './steps.ts';

const PARTY = 'Sommerfest am See';

useAndroid();
// Waiting for the favorites makes sure that they are in the history before a test moves on;
// several tests expect to land there at the end.
test.beforeEach(async ({ page, demo }) => {
  await openInEnglish(page, demo, 'anna', '/favorites');
  await expect(page.locator('zen-base-favorites')).toBeAttached();
});

test('the back button closes what lies over the timeline, the topmost first', async ({ page }) => {
  const panel = page.locator('.panel');
  const detail = page.locator('zen-timeline-timeslot-detail');
  await page.goto('/#/timeline');
  await expect(rowsOf(page, PARTY)).toBeVisible();
  await openMenu(page);
  await expect(panel).toBeVisible();
  await pressBack(page);
  await expect(panel).toBeHidden();

  await rowsOf(page, PARTY).click();
  await button(page, /^Confirmed participation/).click();
  await expect(panel).toBeVisible();
  await pressBack(page);
  await expect(panel).toBeHidden();

  // Two layers now lie over the list: the event and, above it, the question. The first press may
  // close only the question.
  await button(page, 'Delete').click();
  await expect(page.getByRole('alertdialog')).toBeVisible();
  await pressBack(page);
  await expect(page.getByRole('alertdialog')).toBeHidden();
  await expect(detail).toBeVisible();

  // The event opened from the list lies over it, so this press closes it and the address is that
  // of the timeline. Only the next press leaves the page.
  await pressBack(page);
  await expect(detail).toBeHidden();
  await expect(page).toHaveURL(/#\/timeline$/);

  await pressBack(page);
  await expect(page).toHaveURL(/#\/favorites$/);
});

test('the back button closes a choice and a picker before their page', async ({ page }) => {
  await page.goto('/#/timeline');
  // The meeting is a series with several rows, hence `first`. Its Delete opens a choice instead of
  // deleting at once, and the back button has to close that choice and leave the event open.
  await rowsOf(page, 'Teamsitzung').first().click();
  await button(page, 'Delete').click();
  await expect(button(page, 'Delete Series')).toBeVisible();
  await pressBack(page);
  await expect(button(page, 'Delete Series')).toBeHidden();
  await expect(button(page, 'Delete')).toBeVisible();

  await page.goto('/#/timeline-create');
  await page.getByRole('radio', { name: 'Set permissions individually' }).click();
  await button(page, 'Add contacts').click();
  await expect(page.locator('zen-base-attachment-picker')).toBeVisible();
  await pressBack(page);
  await expect(page.locator('zen-base-attachment-picker')).toBeHidden();
  await expect(page).toHaveURL(/#\/timeline-create$/);
});

test('the back button leads from the editor of an event to the list', async ({ page }) => {
  const editor = page.locator('zen-timeline-event-create');
  await page.goto('/#/timeline');
  await page.locator('zen-base-create-button button').click();
  // A typed title makes the form count as changed, so the back button asks before it gives the
  // text up.
  await editor.getByLabel('Title*').fill('Apéro');

  await pressBack(page);
  await answer(page, 'Yes');

  await expect(editor).toBeHidden();
  await expect(rowsOf(page, PARTY)).toBeVisible();
});

test('the back button leads from a linked event to the page with the link', async ({ page }) => {
  // Opened by its address, the event does not lie over the list. Back therefore leads to the page
  // before it and not to the timeline.
  await page.goto('/#/timeline/detail/1');
  await expect(button(page, /^Confirmed participation/)).toBeVisible();

  await pressBack(page);

  await expect(page).toHaveURL(/#\/favorites$/);
});

test('the back button leads to no event that was deleted', async ({ page }) => {
  await page.goto('/#/timeline/detail/1');
  await button(page, 'Delete').click();
  await answer(page, 'Yes');
  await expect(page).toHaveURL(/#\/timeline$/);
  await page.goto('/#/contacts');
  await expect(page.locator('zen-base-contact-overview')).toBeVisible();

  // A single press from the contacts reaches the favorites: neither the list nor the deleted event
  // may turn up in between.
  await pressBack(page);

  await expect(page).toHaveURL(/#\/favorites$/);
});

/**
 * Points to event 1; tapping the message opens `/timeline/detail/1`.
 */
const MESSAGE = { context: 'zentory_timeline.timeslot', id: 1 };

// The three ways out end at different addresses: the back button only closes the question and
// stays on the form, the browser's back reaches the favorites, and the message opens its event.
// The bookings must be gone in each case.
for (const { way, leave, address } of [
  { way: 'the back button', leave: pressBack, address: /#\/booking-create$/ },
  {
    way: "the browser's back",
    leave: (page: Page) => page.evaluate(() => history.back()),
    address: /#\/favorites$/,
  },
  {
    way: 'a push message',
    leave: (page: Page) => tapMessage(page, MESSAGE),
    address: /#\/timeline\/detail\/1$/,
  },
]) {
  test(`nothing of a series stays booked unasked after ${way}`, async ({ page, demo }) => {
    const own = () => timeslotsNamed(demo, ROOM).filter(({ owner }) => owner?.username === 'anna');
    await page.goto('/#/booking-create');
    await bookWednesdays(page, demo);
    await expect(page.getByRole('alertdialog', { name: ROOM })).toBeVisible();
    // The free dates are already booked while the question is still open, so leaving it unanswered
    // has to undo them.
    expect(own()).toHaveLength(3);

    await leave(page);

    await expect(page).toHaveURL(address);
    await expect(page.getByRole('alertdialog', { name: ROOM })).toBeHidden();
    // Checked once and without polling: as soon as the question is gone, the bookings must be gone
    // too.
    expect(own()).toEqual([]);
  });
}

test('a push message asks before it takes the place of a begun booking', async ({ page }) => {
  const start = page.getByRole('group', { name: 'Start', exact: true }).locator('input').first();
  const day = dayOf(fromToday(20));
  await page.goto('/#/booking-create');
  await expect(start).toBeVisible();
  // The form is still untouched, so the message may take its place without asking.
  await tapMessage(page, MESSAGE);
  await expect(page).toHaveURL(/#\/timeline\/detail\/1$/);

  await page.goto('/#/booking-create');
  await setRange(page, 20, '22:15', '23:00');
  // Now a range has been entered. The message has to ask, and No keeps the form with its date.
  await tapMessage(page, MESSAGE);
  await answer(page, 'No');
  await expect(start).toHaveValue(day);

  await button(page, 'Details: Lieferwagen').click();
  await expect(page.locator('#availability')).toBeVisible();
  // From the resource's own page the message opens its event without a question. That is only
  // right because back leads to the form with its input intact.
  await tapMessage(page, MESSAGE);
  await expect(page).toHaveURL(/#\/timeline\/detail\/1$/);
  await pressBack(page);
  await expect(start).toHaveValue(day);

  await button(page, 'Back').click();
  await answer(page, 'Yes');
  // After the input was given up with Yes, a new form starts with today and not with the day 20
  // days ahead.
  await button(page, 'Create').click();
  await expect(start).toHaveValue(dayOf(fromToday(0)));
});

test('a series that is booked after its page was left is taken back', async ({ page, demo }) => {
  await page.goto('/#/booking-create');
  // Holds the booking's traffic back until `release` is called, so that the user is gone before
  // the app learns how it ended.
  const release = await holdBack(page, /\/book\//);
  await bookWednesdays(page, demo);
  await pressBack(page);
  await answer(page, 'Yes');
  await expect(page.locator('zen-base-favorites')).toBeAttached();
  release();

  await expect(page.getByText('The resource is not available')).toBeVisible();
  // The form is gone and nothing on the screen tells when the dates are taken back, so the state
  // is asked repeatedly.
  await expect
    .poll(() => timeslotsNamed(demo, ROOM).filter(({ owner }) => owner?.username === 'anna'))
    .toEqual([]);
});

test('the back button leads to no form that is finished', async ({ page }) => {
  await page.goto('/#/timeline');
  await showCategory(page, 'Resources');
  await button(page, 'Create').click();
  await button(page, 'Details: Lieferwagen').click();
  await expect(page.locator('#availability')).toBeVisible();
  await pressBack(page);
  await button(page, 'Lieferwagen').click();
  await page.locator('#booking-calendar-view').getByRole('button').click();
  await button(page, 'booking').click();
  await expect(page.getByRole('heading', { name: 'Lieferwagen', level: 2 })).toBeVisible();

  // The booked event has taken the place of the form: back leads to the timeline and then to the
  // favorites, never into the finished form.
  await pressBack(page);
  await expect(page).toHaveURL(/#\/timeline$/);
  await pressBack(page);
  await expect(page).toHaveURL(/#\/favorites$/);
});
