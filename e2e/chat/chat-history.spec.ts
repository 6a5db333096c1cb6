/*
 * Checks where the message list stands while its content changes: older messages load above, new
 * ones arrive below, the screen turns, or a search or an address leads far up. The tests measure
 * inside the page, by the positions of the rows that carry a data-id, and compare these ids with
 * the entries held by the demo. Messages are added directly in the demo and reach the page by a
 * poll.
 */
import type { Page } from '@playwright/test';

import { formatTime } from '../../demo/chat/time.ts';
import { DAY, MINUTE } from '../../demo/frame/time.ts';
import { button, expect, openInEnglish, sweep, tap, test } from '../road.ts';
import { bubble, groupOf, lookAt, pollFor, row, say, start } from './steps.ts';

const TITLE = 'Werkstatt & Laden';

/**
 * Gives the ids in document order, so a comparison with the demo's entries uncovers holes, doubles
 * and a wrong order alike.
 */
function shownIds(page: Page): Promise<number[]> {
  return page
    .locator('[data-id]')
    .evaluateAll((rows) => rows.map(({ dataset }) => Number(dataset.id)));
}

/** Scrolls up, and gives by how much the row in the middle has moved by itself some frames later. */
function scrollUp(page: Page, distance: number): Promise<number> {
  return page.getByRole('log').evaluate(async (box, distance) => {
    // Follows the first row that begins more than 300 pixels below the top of the window.
    const row = [...box.querySelectorAll('[data-id]')].find(
      (one) => one.getBoundingClientRect().top > 300,
    );
    box.scrollTop -= distance;
    // Measured after the scrolling, so the wanted distance does not count, only what shifts during
    // the next eight frames. A row at 350 that ends up at 353 gives 3. Without a row the result is
    // NaN, which fails any "less than" check.
    const top = row?.getBoundingClientRect().top ?? NaN;
    for (let frame = 0; frame < 8; frame++) {
      await new Promise(requestAnimationFrame);
    }
    return Math.abs((row?.getBoundingClientRect().top ?? NaN) - top);
  }, distance);
}

test('leads up through the whole history without a jump, also past a failure', async ({
  page,
  demo,
}) => {
  const chat = groupOf(demo, TITLE);
  // Makes a request for older messages fail, so the way up has to pass the "Refresh" button.
  demo.addMishap({ path: 'until=', status: 500 });
  await start(page, demo, 'carla', chat);
  await expect(page.locator('[data-id]').last()).toBeInViewport();

  const retry = page.getByRole('button', { name: 'Refresh' });
  let hasFailed = false;
  // The creation of the group is its first entry, so the loop goes on until the top is loaded,
  // however many steps that takes.
  while (!(await page.getByText('has created the group').isVisible())) {
    expect(await scrollUp(page, 700)).toBeLessThan(2);
    if (await retry.isVisible()) {
      hasFailed = true;
      await retry.click();
    }
  }
  // Without this the test could pass although the failure never came up on the page.
  expect(hasFailed).toBe(true);
  const emptiness = await page.getByRole('log').evaluate((box) => {
    // The value lies beyond the limit, so the browser stops at the topmost position. The first row
    // must then begin within 20 pixels of the upper edge, with no empty space left above it.
    box.scrollTop = -box.scrollHeight;
    const first = box.querySelector('[data-id]');
    return (first?.getBoundingClientRect().top ?? NaN) - box.getBoundingClientRect().top;
  });
  expect(emptiness).toBeLessThan(20);
  expect(await shownIds(page)).toEqual(chat.entries.map(({ id }) => id));
});

test('a finger pulls older messages into sight on an iPhone', async ({ page, demo }) => {
  // Init scripts run before those of the page, so the app finds the changed platform from the
  // start.
  await page.addInitScript(() => Object.defineProperty(navigator, 'platform', { value: 'iPhone' }));
  await start(page, demo, 'carla', groupOf(demo, TITLE));
  const newest = page.locator('[data-id]').last();
  await expect(newest).toBeInViewport();

  // The finger moves down by 500 pixels and takes the content with it, which brings older messages
  // in from above.
  await sweep(page, { x: 200, y: 200 }, { x: 200, y: 700 });

  await expect(newest).not.toBeInViewport();
});

test('follows new messages at the end, and stands still further up', async ({ page, demo }) => {
  const chat = groupOf(demo, TITLE);
  await start(page, demo, 'carla', chat);
  await expect(page.locator('[data-id]').last()).toBeInViewport();
  say(demo, chat, 'anna', 'Erste Neuigkeit');
  await pollFor(page, bubble(page, 'Erste Neuigkeit'));
  await expect(bubble(page, 'Erste Neuigkeit')).toBeInViewport({ ratio: 1 });

  await scrollUp(page, 500);
  // The seventh entry from the end is the mark: its place on the screen may move by less than 2
  // pixels when the next message arrives. It is picked before that message is added, which would
  // shift the count.
  const read = page.locator(`[data-id="${chat.entries.at(-7)?.id}"]`);
  const before = (await read.boundingBox())?.y ?? NaN;
  say(demo, chat, 'anna', 'Zweite Neuigkeit');
  await pollFor(page, bubble(page, 'Zweite Neuigkeit'));
  await expect
    .poll(async () => Math.abs(((await read.boundingBox())?.y ?? NaN) - before))
    .toBeLessThan(2);

  await button(page, 'To the newest message').click();
  await expect(bubble(page, 'Zweite Neuigkeit')).toBeInViewport({ ratio: 1 });
  await expect(button(page, 'To the newest message')).toBeHidden();
});

test('stands still when the phone is turned', async ({ page, demo }) => {
  await start(page, demo, 'carla', groupOf(demo, TITLE));
  await expect(page.locator('[data-id]').last()).toBeInViewport();
  // Not so far that older messages would come in above the first row.
  for (let step = 0; step < 8; step++) {
    await scrollUp(page, 700);
  }
  // Gives the id of the topmost row that reaches more than a pixel into the box, so a row that
  // just touches the edge from above does not count as read.
  const firstRow = () =>
    page.getByRole('log').evaluate((box) => {
      const { top } = box.getBoundingClientRect();
      const rows = [...box.querySelectorAll<HTMLElement>('[data-id]')];
      return rows.find((row) => row.getBoundingClientRect().bottom > top + 1)?.dataset.id;
    });
  const read = await firstRow();

  // A turn changes the width and with it how texts wrap and how high rows are. The same row must
  // stay first on the way there and on the way back.
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(firstRow).toBe(read);
  await page.setViewportSize({ width: 390, height: 844 });
  await expect.poll(firstRow).toBe(read);
});

test('leads to the end, whatever has come meanwhile', async ({ page, demo }) => {
  const chat = groupOf(demo, TITLE);
  await start(page, demo, 'carla', chat);
  await expect(page.locator('[data-id]').last()).toBeInViewport();
  for (let step = 0; step < 12; step++) {
    await scrollUp(page, 700);
  }
  // Nine texts of 5 to 45 repeats give rows of very different heights, which the way to the end
  // has to cope with.
  for (let length = 1; length < 10; length++) {
    say(demo, chat, 'anna', 'Viel zu lesen. '.repeat(length * 5));
  }
  say(demo, chat, 'anna', 'Das wars.');
  await pollFor(page, bubble(page, 'Das wars.'));

  await button(page, 'To the newest message').click();

  await expect(bubble(page, 'Das wars.')).toBeInViewport({ ratio: 1 });
});

test('finds an old message, and reads on from it to the end without a hole', async ({
  page,
  demo,
}) => {
  const chat = groupOf(demo, TITLE);
  await start(page, demo, 'carla', chat);
  await page.locator('zen-base-top-menu-icon').click();
  await lookAt(page, 'menu');
  await page.getByRole('searchbox').fill('Ersatzschlüssel');
  await page.getByRole('searchbox').press('Enter');
  await page.locator('zen-chat-list-item', { hasText: 'Bruno Favre' }).click();

  // The list must grow to the whole history, with the old hit and the newest messages joined
  // without a hole.
  await expect.poll(() => shownIds(page)).toEqual(chat.entries.map(({ id }) => id));
  // Checked after all has loaded, so the hit must have kept its place while messages were added
  // around it.
  await expect(bubble(page, 'Ersatzschlüssel')).toBeInViewport({ ratio: 1 });
});

test('one tap leads from a search hit to the end, though a day above it grows on the way', async ({
  page,
  demo,
}) => {
  const chat = groupOf(demo, TITLE);
  // Yesterday at noon UTC. Counting back a few minutes from noon stays within the same UTC day, so
  // the groups of entries below don't spill over midnight.
  const noon = new Date().setUTCHours(12, 0, 0, 0) - DAY;
  // The first messages that are drawn begin amid a day.
  chat.entries.toReversed().forEach((entry, index) => {
    // Counts from the newest entry back, with 14 entries to a day and a minute between them. Index
    // 13 lies 13 minutes before noon, index 14 at noon one day earlier, and index 17 one day and 3
    // minutes back.
    const time = noon - Math.floor(index / 14) * DAY - (index % 14) * MINUTE;
    // The reversed list is a copy, but its entries are the demo's own, so the new times reach the
    // demo while the order there stays as it was.
    Object.assign(entry, { created_at: formatTime(time) });
  });
  await openInEnglish(page, demo, 'carla', `/chat/chat/${chat.id}`);
  await expect(page.locator('.day.measured').last()).toBeAttached();
  await page.locator('zen-base-top-menu-icon').click();
  await page.getByRole('searchbox').fill('Ersatzschlüssel');
  await page.getByRole('searchbox').press('Enter');
  await row(page, 'Bruno Favre').click();
  // The tap must start from a settled list: the whole history is there, and the highlight of the
  // hit has faded.
  await expect(page.locator('[data-id]')).toHaveCount(chat.entries.length);
  await expect(page.locator('.highlighted')).toBeHidden();

  await button(page, 'To the newest message').click();

  await expect(page.locator('[data-id]').last()).toBeInViewport();
});

test('opens at the message of the address', async ({ page, demo }) => {
  const chat = groupOf(demo, TITLE);
  const id = chat.entries[60]?.id;
  await start(page, demo, 'carla', `/chat/chat/${chat.id}?scrollToMessage=${id}`);
  // The newest entry has to be there as well before the position is judged, since messages loaded
  // around the addressed one could push it out of sight.
  await expect(page.locator(`[data-id="${chat.entries.at(-1)?.id}"]`)).toBeAttached();
  await expect(page.locator(`[data-id="${id}"]`)).toBeInViewport({ ratio: 0.9 });
});

test('draws nothing for a poll that brings nothing', async ({ page, demo }) => {
  await start(page, demo, 'carla', groupOf(demo, TITLE));
  // Waits for what is drawn late, so that the observer below sees only changes that come from the
  // polls.
  await expect(page.locator('.day.measured').last()).toBeAttached();
  await expect(page.locator('zen-base-report-option button').last()).toBeVisible();
  // The handle keeps the array in the page, where the observer goes on filling it; its length is
  // read through the same handle at the end.
  const changes = await page.getByRole('log').evaluateHandle((box) => {
    const seen: MutationRecord[] = [];
    const options = { subtree: true, childList: true, attributes: true, characterData: true };
    new MutationObserver((records) => seen.push(...records)).observe(box, options);
    return seen;
  });
  for (let poll = 0; poll < 2; poll++) {
    // The wait for the response starts together with the jump of the clock, so a quick reply can't
    // be missed.
    await Promise.all([page.waitForResponse(/since=/), page.clock.fastForward(5000)]);
  }
  // Counts changed attributes and texts too, so even rewriting a row with the same content would
  // show.
  expect(await changes.evaluate(({ length }) => length)).toBe(0);
});

test.describe('with what leaves', () => {
  test.use({ keepsWhatLeaves: true });

  for (const opener of ['Message options', 'Report contact']) {
    test(`takes a tap on a text after "${opener}"`, async ({ page, demo }) => {
      await start(page, demo, 'carla', groupOf(demo, TITLE));
      const text = page.locator('[data-id] .text').last();
      await expect(text).toBeInViewport();
      // From here on, the browser leaves out the days that are off the screen.
      await expect(page.locator('.day.measured').last()).toBeAttached();

      await tap(button(page, opener).last());
      // The two openers bring up different menus, so the locator names both. The check fails if
      // both are open at once, as it expects a single match.
      const menu = page.locator('zen-chat-message-options, zen-base-options-menu');
      await expect(menu).toBeVisible();
      // Beside the messages, where nothing else takes it.
      await page.touchscreen.tap(387, 400);
      // Runs the timers of one second, so that delayed work after the closing tap is done before
      // the text is tapped.
      await page.clock.runFor(1000);
      await expect(menu).toBeHidden();
      await tap(text);
      await tap(text);

      // The taps must leave the list where it was, with the last text still on the screen.
      await expect(text).toBeInViewport();
    });
  }
});
