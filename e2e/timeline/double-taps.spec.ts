/*
 * Sends two quick touches to the same point and checks that the second does not set off what the
 * first has just brought under the finger. The touches go through the browser's debugging protocol
 * with timestamps of their own, and each test runs once with a short and once with a longer pause.
 * What counts is the state afterwards: a question still open, or exactly one entry gone.
 */
import type { Locator } from '@playwright/test';

import { button, expect, openAs, openInEnglish, test } from '../road.ts';
import { rowsOf, timeslotsNamed } from './steps.ts';

test.use({ keepsWhatLeaves: true });

/** The browser is told when, so a busy machine changes nothing. The pause is in milliseconds. */
async function tapTwice(spot: Locator, pause: number): Promise<void> {
  const cdp = await spot.page().context().newCDPSession(spot.page());
  // The point is measured once, so the second touch hits whatever lies there by then, even if the
  // button has moved or gone.
  const box = await spot.evaluate((element) => element.getBoundingClientRect());
  const point = { x: box.x + box.width / 2, y: box.y + box.height / 2 };
  const start = Date.now() / 1000;
  // With a pause of 120 the touches are stamped at start and start + 0.12 seconds, and each is
  // lifted 0.03 seconds later.
  for (const timestamp of [start, start + pause / 1000]) {
    await cdp.send('Input.dispatchTouchEvent', {
      type: 'touchStart',
      touchPoints: [point],
      timestamp,
    });
    await cdp.send('Input.dispatchTouchEvent', {
      type: 'touchEnd',
      touchPoints: [],
      timestamp: timestamp + 0.03,
    });
    // What the first tap has opened stands by then.
    await spot.page().evaluate(() => new Promise(requestAnimationFrame));
    // A frame callback runs before its frame is painted, so it takes a second one to know that the
    // first frame is through.
    await spot.page().evaluate(() => new Promise(requestAnimationFrame));
  }
}

for (const pause of [120, 350]) {
  test(`a double tap of ${pause} ms deletes nothing`, async ({ page, demo }) => {
    const question = page.getByRole('alertdialog');
    const meetings = timeslotsNamed(demo, 'Teamsitzung').length;
    await openAs(page, demo, 'carla', '/timeline');
    await rowsOf(page, 'Teamsitzung').first().click();
    await button(page, 'Delete').click();
    await tapTwice(button(page, 'Delete Event'), pause);
    await expect(question).toBeVisible();
    await button(question, 'No').click();
    await expect(question).toBeHidden();
    expect(timeslotsNamed(demo, 'Teamsitzung')).toHaveLength(meetings);

    await tapTwice(button(page, 'Delete'), pause);
    await expect(button(page, 'Delete Event')).toBeVisible();
  });

  test(`a double tap of ${pause} ms removes one availability`, async ({ page, demo }) => {
    await openInEnglish(page, demo, 'anna', '/resource-create');
    await page.getByRole('radio', { name: 'Weekly' }).click();
    for (const count of [1, 2, 3]) {
      await button(page, 'Add').click();
      await expect(button(page, 'Remove')).toHaveCount(count);
    }

    // The touches use viewport coordinates and do not scroll by themselves, so the button has to
    // be in view beforehand.
    await button(page, 'Remove').first().scrollIntoViewIfNeeded();
    await tapTwice(button(page, 'Remove').first(), pause);

    await expect(button(page, 'Remove')).toHaveCount(2);
  });
}
