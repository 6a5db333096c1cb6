/*
 * Reports posts and blocks people as carla, and checks both the message shown and its effect on
 * the list, the button or the stored reports. The posts are picked from her feed in the demo
 * rather than by a fixed title, so the tests depend on at least one suitable post there.
 */
import { reportsOf } from '../../demo/contacts/reports.ts';
import type { Post } from '../../demo/news/post.ts';
import { expect, feedOf, look, openAs, test } from '../road.ts';

/**
 * A post without an owner does not qualify, nor does one of carla's own or a shared one.
 */
const isByColleague = ({ owner, shared }: Post) => owner && owner.username !== 'carla' && !shared;

test('reports a post and withdraws the report', async ({ page, demo }) => {
  const post = feedOf(demo, 'carla').find(isByColleague) as Post;
  await openAs(page, demo, 'carla', `/news/detail/${post.id}`);
  const option = page.getByRole('button', { name: 'Report content' });
  const yes = page.getByRole('button', { name: 'Yes' });

  demo.addMishap({ path: '/reports', method: 'POST', status: 500 });
  await option.click();
  await expect(page.getByRole('alertdialog')).toContainText(post.content.title);
  await yes.click();
  await expect(page.getByRole('alert')).toContainText('something went wrong');

  // The delay keeps the first request open while the second click of the double click arrives.
  demo.addMishap({ path: '/reports', method: 'POST', delay: 300 });
  await option.click();
  await yes.dblclick();
  await expect(page.getByText('The content has been reported')).toBeVisible();
  await expect(option).toHaveAttribute('aria-pressed', 'true');
  // An array has to match in length as well, so a second report from the double click would fail
  // here.
  expect([...reportsOf(demo.installation())]).toMatchObject([{ object_id: post.id }]);

  // After a reload the pressed state can no longer come from the memory of the page.
  await page.reload();
  await expect(option).toHaveAttribute('aria-pressed', 'true');
  await option.click();
  await expect(page.getByRole('alertdialog')).toContainText('withdraw your report');
  await yes.click();
  await expect(page.getByText('Your report has been withdrawn')).toBeVisible();
  await expect(option).toHaveAttribute('aria-pressed', 'false');
});

test('blocks an author, whose posts go', async ({ page, demo }) => {
  const { content, owner } = feedOf(demo, 'carla').find(isByColleague) as Post;
  const name = `${owner?.first_name} ${owner?.last_name}`;
  await openAs(page, demo, 'carla');
  // Title and author have to fit together, so that a post of the same title by somebody else is
  // not taken for this one.
  const card = page.locator('zen-base-list-post', {
    hasText: content.title,
    has: page.getByText(name),
  });
  await page.getByRole('button', { name: content.title }).first().click();

  await page.getByRole('button', { name: 'Report contact' }).click();
  // The whole entry has to be in view, so a menu that is cut off at the edge fails.
  await expect(page.getByRole('button', { name: 'Block contact' })).toBeInViewport({ ratio: 1 });
  await look(page, 'contacts-report-menu');
  await page.getByRole('button', { name: 'Block contact' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();

  await expect(page.getByText(`${name} is now blocked.`)).toBeVisible();
  // An empty list that is still loading would satisfy the next check, too. Waiting for some post
  // first rules that out.
  await expect(page.locator('zen-base-list-post').first()).toBeVisible();
  await expect(card).toHaveCount(0);
});

test('blocks a colleague from the profile, which then closes', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/contacts/2');
  const row = page.locator('zen-base-contact-list-item', { hasText: 'Bruno Favre' });
  // Makes sure that the row was there before the blocking, so that its absence at the end tells
  // something.
  await expect(row).toHaveCount(1);
  await page.getByRole('button', { name: 'Report or block' }).click();
  await page.getByRole('button', { name: 'Block contact' }).click();
  await look(page, 'contacts-block-question');
  await page.getByRole('button', { name: 'Yes' }).click();

  await expect(page.getByText('Bruno Favre is now blocked.')).toBeVisible();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(row).toHaveCount(0);
});
