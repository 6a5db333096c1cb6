import type { Page } from '@playwright/test';

import { newsOf } from '../../demo/news/state.ts';
import { expect, feedOf, openAs, personOf, sweep, test } from '../road.ts';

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
  await expect(async () => {
    await list.evaluate((element) => element.scrollTo(0, element.scrollHeight));
    const last = list.locator('li').last();
    const size = String(feedOf(demo, 'carla').length);
    await expect(last).toHaveAttribute('aria-posinset', size, { timeout: 300 });
  }).toPass({ intervals: [0] });
  await expect(list.locator('li').last()).toContainText(oldest);

  await list.evaluate((element) => element.scrollTo(0, 0));
  const { content } = newsOf(demo.installation()).addColleaguePost();
  await sweep(page, { x: 195, y: 250 }, { x: 195, y: 570 });
  await expect(list.locator('li').first()).toContainText(content.title);
});

test('comes back from a post to the place where it was opened', async ({ page, demo }) => {
  await openAs(page, demo, 'carla');
  const list = listOf(page);
  await expect(list.locator('li').first()).toBeVisible();
  await list.evaluate((element) => element.scrollTo(0, 500));

  const card = list.getByRole('button', { name: feedOf(demo, 'carla')[6]?.content.title });
  await card.click();
  await expect(page.locator('article').getByRole('heading', { level: 2 })).toBeVisible();
  await page.locator('zen-base-header-close-button').click();

  await expect(page.locator('article')).toBeHidden();
  expect(await list.evaluate((element) => element.scrollTop)).toBe(500);
  await expect(card).toBeFocused();
});

test('leads to all posts when the last unread one is read', async ({ page, demo }) => {
  const { id } = personOf(demo, 'carla');
  const [last, ...others] = feedOf(demo, 'carla');
  others.forEach(({ readBy }) => readBy.add(id));
  last?.readBy.delete(id);
  await openAs(page, demo, 'carla');
  const tab = (name: string) => page.locator('zen-base-channel-bar').getByRole('button', { name });
  await tab('Unread').click();

  const unreadPosts = page.locator('zen-base-channel-item-list').nth(1);
  await unreadPosts.getByRole('button', { name: last?.content.title }).click();
  await expect(page.locator('article').getByRole('heading', { level: 2 })).toBeVisible();
  await page.locator('zen-base-header-close-button').click();

  await expect(tab('All')).toHaveAttribute('aria-current', 'true');
  await expect(tab('Unread')).toBeHidden();
});
