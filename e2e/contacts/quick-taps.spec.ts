/*
 * Checks both sides of a fast second tap: it must not answer a question that has just opened under
 * the finger, yet it must still untick a box.
 */
import type { Locator } from '@playwright/test';

import { cardsOf } from '../../demo/contacts/cards.ts';
import { answer, button, doubleTap, expect, openInEnglish, personOf, test } from '../road.ts';

test('the second tap on a mark does not answer its question', async ({ page, demo }) => {
  const state = cardsOf(demo.installation());
  const publish_from = '2099-01-01T08:00:00Z';
  const [carla, bruno] = [personOf(demo, 'carla'), personOf(demo, 'bruno')];
  for (const title of ['First', 'Second', 'Third']) {
    // Three cards give the list a middle mark, which is the one used below.
    state.add(carla, { title, publish_from, receivers: [bruno] });
  }
  const count = state.cards.length;
  await openInEnglish(page, demo, 'carla', '/cards');
  await button(page, 'Unpublished (3)').click();
  const question = page.getByRole('alertdialog');
  const mark = button(page, 'Delete').nth(1);
  // Opened once just to measure where "Yes" appears.
  await mark.click();
  const heightOf = (spot: Locator) => spot.evaluate((one) => one.getBoundingClientRect().top);
  const height = await heightOf(button(question, 'Yes'));
  await answer(page, 'Cancel');
  await page.mouse.move(200, 500);
  // Scrolls the mark to the height of "Yes". With the mark at 700 and "Yes" at 450 the wheel turns
  // by 250, and the second tap then falls at that height.
  await page.mouse.wheel(0, (await heightOf(mark)) - height);
  // The wheel call does not wait for the scrolling to end, so the position is polled until it is
  // within 5 pixels.
  await expect.poll(async () => Math.abs((await heightOf(mark)) - height)).toBeLessThan(5);

  await doubleTap(mark, () => expect(question).toBeVisible());

  await answer(page, 'Cancel');
  expect(state.cards).toHaveLength(count);
});

/** Ticks it and takes the tick back, as quickly as a double tap. */
async function changeMind(box: Locator): Promise<void> {
  await doubleTap(box, () => expect(box).toBeChecked());
  await expect(box).not.toBeChecked();
}

test('a tick can be taken back at once', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'anna', '/documents');
  await changeMind(page.getByRole('checkbox', { name: 'anfahrt.txt' }));

  await page.goto('/#/cards');
  await expect(button(page, /^Received/)).toBeVisible();
  await button(page, 'Create').click();
  await button(page, 'Add Receivers').click();
  await changeMind(page.getByRole('checkbox', { name: /Bruno Favre/ }));
});
