/*
 * Tests the scrolling list of posts: reaching its end, pulling for newer ones, keeping the place
 * after a visit or a turn of the phone, the unread tab, a feed that fails and large letters. The
 * tests scroll the list element itself and compare what it shows with the demo's feed, which runs
 * from new to old. Before they scroll or measure, they wait until something is drawn, as an empty
 * list has no place to keep.
 */
import type { Page } from '@playwright/test';

import { newsOf } from '../../demo/news/state.ts';
import { expect, feedOf, look, openAs, personOf, sweep, test } from '../road.ts';

/**
 * Lists of several tabs can be in the page at once, so this takes the first visible one. It is
 * looked up at each use and can mean another list after a change of tab.
 */
function listOf(page: Page) {
  return page.locator('zen-base-channel-item-list').filter({ visible: true }).first();
}

test('leads through the feed to its oldest post, and brings newer ones when pulled down', async ({
  page,
  demo,
}) => {
  const oldest = feedOf(demo, 'carla').at(-1)?.content.title ?? '';
  await openAs(page, demo, 'carla');
  const list = listOf(page);
  await expect(list.locator('li').first()).toBeVisible();
  // Reaching the bottom loads more posts, which moves the bottom further down. So it scrolls again
  // until the last item's position equals the size of the feed; the short timeout and the missing
  // pause keep the rounds quick.
  await expect(async () => {
    await list.evaluate((element) => element.scrollTo(0, element.scrollHeight));
    const last = list.locator('li').last();
    const size = String(feedOf(demo, 'carla').length);
    await expect(last).toHaveAttribute('aria-posinset', size, { timeout: 300 });
  }).toPass({ intervals: [0] });
  await expect(list.locator('li').last()).toContainText(oldest);

  await list.evaluate((element) => element.scrollTo(0, 0));
  // Added only after the list was loaded, so the pull has to fetch it. The sweep goes 320 pixels
  // straight down, and the list must be at its top for that.
  const { content } = newsOf(demo.installation()).addColleaguePost();
  await sweep(page, { x: 195, y: 250 }, { x: 195, y: 570 });
  await expect(list.locator('li').first()).toContainText(content.title);
});

test('comes back from a post to the place where it was opened', async ({ page, demo }) => {
  await openAs(page, demo, 'carla');
  const list = listOf(page);
  await expect(list.locator('li').first()).toBeVisible();
  await list.evaluate((element) => element.scrollTo(0, 500));

  // The seventh post has to lie in sight at 500. Otherwise Playwright would scroll to it before
  // the click, and the exact comparison below would fail.
  const card = list.getByRole('button', { name: feedOf(demo, 'carla')[6]?.content.title });
  await card.click();
  await expect(page.locator('article h2.title')).toBeVisible();
  await page.locator('zen-base-header-close-button').click();

  await expect(page.locator('article')).toBeHidden();
  expect(await list.evaluate((element) => element.scrollTop)).toBe(500);
  // The focus returns to the card that was opened, so the keyboard goes on from there as well.
  await expect(card).toBeFocused();
});

test('keeps what one reads in sight when the phone is turned, also under a post', async ({
  page,
  demo,
}) => {
  const title = feedOf(demo, 'carla')[14]?.content.title;
  await openAs(page, demo, 'carla');
  const list = listOf(page);
  await expect(list.locator('li').first()).toBeVisible();
  await list.evaluate((element) => element.scrollTo(0, 1500));
  const card = list.getByRole('button', { name: title });
  await expect(card).toBeInViewport({ ratio: 1 });
  // Without a box the result is NaN, which is not less than 2, so the poll goes on trying and
  // doesn't pass by mistake. `before` is set on the next line, ahead of the first call.
  const distance = async () => Math.abs(((await card.boundingBox())?.y ?? NaN) - before);
  const before = (await card.boundingBox())?.y ?? NaN;

  await page.setViewportSize({ width: 844, height: 390 });
  // Lying on its side the screen is only 390 high, so a part of the card is enough here. Back
  // upright, it has to stand within 2 pixels of where it was.
  await expect(card).toBeInViewport({ ratio: 0.3 });
  await page.setViewportSize({ width: 390, height: 844 });
  await expect.poll(distance).toBeLessThan(2);

  await card.click();
  await expect(page.locator('article h2.title')).toBeVisible();
  // This time the phone turns while the post covers the list, which must still bring the card into
  // sight once it shows again.
  await page.setViewportSize({ width: 844, height: 390 });
  await page.locator('zen-base-header-close-button').click();
  await expect(page.locator('article')).toBeHidden();
  await expect(card).toBeInViewport({ ratio: 0.3 });
});

test('leads to all posts when the last unread one is read', async ({ page, demo }) => {
  const { id } = personOf(demo, 'carla');
  // `last` is the newest post, and the last one unread: carla is entered as a reader of the others
  // and taken out of this one.
  const [last, ...others] = feedOf(demo, 'carla');
  others.forEach(({ readBy }) => readBy.add(id));
  last?.readBy.delete(id);
  await openAs(page, demo, 'carla');
  const tab = (name: string) => page.locator('zen-base-channel-bar').getByRole('button', { name });
  await tab('Unread').click();

  // The second list belongs to the tab "Unread". A fixed place is used here, as `listOf` goes by
  // what is visible.
  const unreadPosts = page.locator('zen-base-channel-item-list').nth(1);
  // It counts as read once the server has given it.
  const given = page.waitForResponse(new RegExp(`/posts/${last?.id}/$`));
  await unreadPosts.getByRole('button', { name: last?.content.title }).click();
  // Waits for the whole body, not just the headers, before the post is closed.
  await (await given).finished();
  await expect(page.locator('article h2.title')).toBeVisible();
  await page.locator('zen-base-header-close-button').click();

  await expect(tab('All')).toHaveAttribute('aria-current', 'true');
  await expect(tab('Unread')).toBeHidden();
});

test('gives up a feed that never comes, and offers another try', async ({ page, demo }) => {
  await page.clock.install();
  // A handler that does nothing leaves the request open: it neither fails nor gets an answer.
  await page.route('**/api/news/posts/', () => undefined);
  const asked = page.waitForRequest('**/api/news/posts/');
  await openAs(page, demo, 'carla');
  // The clock may jump only after the request has gone out, or the time limit for it would not
  // have begun to run.
  await asked;
  await expect(page.getByRole('button', { name: /Unread/ })).toBeVisible();

  await page.clock.fastForward(30_000);

  await expect(listOf(page).getByText('Oops, something went wrong')).toBeVisible();
  await look(page, 'news-feed-failed');
  // Takes the silent handler away, so that "Refresh" reaches the demo.
  await page.unrouteAll();
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(listOf(page).locator('li').first()).toBeVisible();
});

test('keeps the lines of a title whole at twice the text size, and lets fingers zoom', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla');
  const title = listOf(page).locator('.title').first();
  // As a phone's setting does it: letters grow, lengths don't.
  await title.evaluate((element) => (element.style.fontSize = '27px'));

  const { height, y } = (await title.boundingBox())!;
  const counts = await listOf(page).locator('.counts').first().boundingBox();
  // Three lines of 1.35 times 27 pixels make 109.35. A precision of 0 allows less than half a
  // pixel of difference, so a line that is cut off would show.
  expect(height).toBeCloseTo(3 * 1.35 * 27, 0);
  // The counts have to begin below the title instead of overlapping it; one pixel is left for
  // rounding.
  expect(counts?.y).toBeGreaterThanOrEqual(y + height - 1);
  for (const area of [page.locator('#content'), listOf(page)]) {
    await expect(area).toHaveCSS('touch-action', /pinch-zoom/);
  }
});
