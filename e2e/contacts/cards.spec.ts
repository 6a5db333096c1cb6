/*
 * Follows appreciation cards through the page and the demo server: written, illustrated, sent,
 * read, scheduled, edited and deleted. The steps use the page as a person would, while the state
 * behind it is read directly to prove what was stored, or filled directly to prepare cards.
 * Writing a card ends in the choice of receivers, and sending starts from the editor, so a test
 * that sends has to choose receivers and apply them in between.
 */
import type { Page } from '@playwright/test';

import { cardsOf } from '../../demo/contacts/cards.ts';
import { settle } from '../look.ts';
import { button, expect, look, openAs, personOf, test } from '../road.ts';

const cards = (page: Page) => page.locator('main zen-base-appreciation-list-item');

/**
 * The markup in the text has to come out as typed: the first test looks for the literal tags on
 * the back of the card.
 */
async function writeCard(page: Page, title: string): Promise<void> {
  await button(page, 'Create').click();
  await page.getByLabel('Title').fill(title);
  await page.getByLabel('Text').fill('First <b>line</b>\nSecond line');
  await button(page, 'Add Receivers').click();
}

async function send(page: Page): Promise<void> {
  await button(page, 'Preview').click();
  await button(page, 'Send').click();
}

test('sends a card with a cropped picture, which its receiver turns over', async ({
  page,
  demo,
  openWindow,
}) => {
  await openAs(page, demo, 'carla', '/cards');
  await expect(cards(page)).toHaveCount(2);
  await look(page, 'cards-received');
  // The picture is a square, 320 by 320, so its ratio is 1. The 16 / 9 measured at the receiver
  // can therefore only come from cropping.
  const photo = await page.screenshot({ clip: { x: 0, y: 150, width: 320, height: 320 } });

  await writeCard(page, 'Well done');
  await page.getByRole('checkbox', { name: /Bruno Favre/ }).click();
  await look(page, 'cards-picker');
  await button(page, /Apply/).click();
  await page
    .locator('input[type=file]')
    .setInputFiles({ name: 'team.png', mimeType: 'image/png', buffer: photo });
  await expect(button(page, 'Own picture')).toHaveAttribute('aria-pressed', 'true');
  await button(page, 'Change image section').click();
  await page.locator('.cropper-crop-box').waitFor();
  await page.locator('zen-base-edit-image').getByRole('button').last().click();
  await button(page, 'Change color').click();
  await button(page, 'Color 3').click();
  await look(page, 'cards-editor');

  // The mishap hits one request. The first sending fails and leaves the preview open, so a single
  // further tap on "Send" is enough, and the count of 2 shows that the failed attempt stored
  // nothing.
  demo.addMishap({ path: '/appreciations', method: 'POST', status: 500 });
  await send(page);
  await expect(page.getByRole('alert')).toContainText('something went wrong');
  await look(page, 'cards-preview');
  await button(page, 'Send').click();
  await expect(page.getByText('The card was created')).toBeVisible();
  await expect(button(page, 'Sent (2)')).toBeVisible();

  const state = cardsOf(demo.installation());
  const bruno = personOf(demo, 'bruno');
  // Taken before "Merci" is added, while the first entry is still the card just sent. Theme 3
  // comes from "Color 3", the icon is null because of the own picture, and without a schedule
  // there is no time of publication.
  const [sent] = state.cards;
  expect(sent?.content).toMatchObject({ themeId: 3, iconId: null, publish_from: null });
  const other = state.add(personOf(demo, 'anna'), { title: 'Merci', receivers: [bruno] });

  const window = await openWindow('bruno');
  await expect(window.getByRole('dialog', { name: 'Merci' })).toBeVisible();
  // Two unread cards wait, but just the one on top may count as read. "Well done" has to stay
  // unread until "Merci" is closed.
  await expect.poll(() => other.readBy.has(bruno)).toBe(true);
  expect(sent?.readBy.has(bruno)).toBe(false);
  await button(window, 'Fermer').click();

  const card = window.getByRole('dialog', { name: 'Well done' });
  await expect(card.locator('img')).toHaveAttribute('src', /team\.png$/);
  // Before the image has loaded both sizes are 0 and the quotient is NaN, hence the polling. One
  // digit of precision accepts a difference below 0.05, so roughly 1.73 to 1.83.
  await expect
    .poll(() =>
      card.locator('img').evaluate((img: HTMLImageElement) => img.naturalWidth / img.naturalHeight),
    )
    .toBeCloseTo(16 / 9, 1);
  await look(window, 'cards-front');
  await card.getByText('von Carla Rossi').click();
  await expect(card.getByText('First <b>line</b>')).toBeVisible();
  await look(window, 'cards-back');
  await expect.poll(() => sent?.readBy.has(bruno)).toBe(true);
});

test('schedules a card for a department, edits it and deletes it', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/cards');
  await writeCard(page, 'Later');
  await page.getByLabel('Choice').selectOption({ label: 'Department' });
  const departments = page.locator('zen-base-select-field').nth(1);
  await departments.getByLabel('Choice').first().click();
  await page.getByRole('option', { name: 'Büro' }).click();
  await page.keyboard.press('Escape');
  const { people } = demo.installation();
  // The expected number comes from the demo's own people, without carla, since the writer is not
  // among the receivers.
  const office = people.filter(
    ({ department, username }) => department === 4 && username !== 'carla',
  );
  await expect(button(page, /Apply/)).toContainText(`${office.length} Empfänger`);
  await look(page, 'cards-picker-filter');
  await button(page, /Apply/).click();
  await page.evaluate(settle);
  await page.getByRole('radio', { name: 'Yes' }).check();
  // Two years ahead the day lies in the future whenever the test runs. In 2030 it would type
  // 2032-03-04 and expect 04.03.2032 in the list.
  const year = new Date().getFullYear() + 2;
  const date = page.locator('input[type=date]');
  // The form fills in a day of its own. Typing before that could be overwritten.
  await expect(date).not.toHaveValue('');
  await date.fill(`${year}-03-04`);
  await date.blur();
  await send(page);

  await button(page, 'Unpublished (1)').click();
  await expect(cards(page)).toHaveCount(1);
  await expect(cards(page)).toContainText(`Card will be published on 04.03.${year}`);
  await expect(page.getByText('The card was created')).toBeHidden();
  await look(page, 'cards-unpublished');
  await button(page, 'multiple Receivers').click();
  await expect(page.locator('zen-base-contact-list-item').first()).toBeVisible();
  await look(page, 'cards-receivers');
  await page.keyboard.press('Escape');

  await button(page, 'Edit').click();
  // Takes one receiver away, which is why the stored card is expected to have one fewer than the
  // department.
  await button(page, /^Remove/)
    .first()
    .click();
  await page.getByLabel('Title').fill('Much later');
  await send(page);
  await expect(cards(page)).toContainText('Much later');
  const { content } = cardsOf(demo.installation()).cards[0] ?? {};
  expect(content?.receivers).toHaveLength(office.length - 1);
  // The last digit of the day is left open, because a local time on the 4th can fall on the 3rd in
  // UTC.
  expect(content?.publish_from).toContain(`${year}-03-0`);

  await button(page, 'Delete').click();
  // "Cancel" must leave the card in place, or the second "Delete" would find nothing.
  await button(page, 'Cancel').click();
  await button(page, 'Delete').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('The card has been deleted.')).toBeVisible();
  await expect(cards(page)).toHaveCount(0);
});

test('asks before a step back takes a begun card away', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/favorites');
  await expect(page.getByText("You don't have favorites")).toBeVisible();
  // Changes only the part after the hash, so the favorites stay in the history as the page to go
  // back to.
  await page.goto('/#/cards');
  await writeCard(page, 'Half done');

  await page.evaluate(() => history.back());
  await button(page, 'No').click();

  // This closes the choice of receivers, which writeCard left open. The title behind it shows that
  // the draft outlived the step back.
  await button(page, 'Cancel').click();
  await expect(page.getByLabel('Title')).toHaveValue('Half done');
});

test('tells how many cards wait, also beside a long word', async ({ page, demo }) => {
  // Ten minutes ahead, so the card still waits while the test runs.
  cardsOf(demo.installation()).add(personOf(demo, 'bruno'), {
    publish_from: new Date(Date.now() + 600_000).toISOString(),
    receivers: [personOf(demo, 'carla')],
  });
  personOf(demo, 'bruno').language = 'de';
  await page.setViewportSize({ width: 360, height: 740 });
  await openAs(page, demo, 'bruno', '/cards');

  const tab = button(page, 'Unveröffentlicht (1)');
  // A ratio of 1 demands that the whole count is visible at a width of 360 pixels, not just its
  // edge beside the long German word.
  await expect(tab.getByText('(1)', { exact: true })).toBeInViewport({ ratio: 1 });
});

test('moves a card to the sent ones when its time has come', async ({ page, demo }) => {
  // The clock has to be replaced before the app starts, or its timers would run on the real one
  // and could not be put forward.
  await page.clock.install();
  cardsOf(demo.installation()).add(personOf(demo, 'carla'), {
    title: 'Soon',
    publish_from: new Date(Date.now() + 600_000).toISOString(),
    receivers: [personOf(demo, 'bruno')],
  });
  await openAs(page, demo, 'carla', '/cards');
  await expect(button(page, 'Unpublished (1)')).toBeVisible();
  // One second more than the 600,000 milliseconds until publication, so the card is due without a
  // reload.
  await page.clock.fastForward(601_000);

  await button(page, 'Sent (2)').click();
  await button(page, 'to Bruno Favre').click();
  await expect(page.getByRole('dialog', { name: 'Bruno Favre' })).toBeVisible();
});
