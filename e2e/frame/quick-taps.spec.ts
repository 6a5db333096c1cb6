/*
 * Checks double taps outside the forms. Each row of CASES prepares a spot and names what is there
 * by the second tap; the shared test taps twice, waiting for that in between, and then lets the
 * row check the result. Results are read both on the screen and in the demo server's data.
 */
import type { Locator, Page } from '@playwright/test';

import { blocksOf } from '../../demo/contacts/blocks.ts';
import { newsOf } from '../../demo/news/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { button, doubleTap, expect, openInEnglish, personOf, test } from '../road.ts';

test.use({ keepsWhatLeaves: true });

interface Case {
  readonly name: string;
  /** Leads to the spot, and gives it with what has come under the finger by the second tap. */
  readonly begin: (page: Page, demo: DemoServer) => Promise<readonly [Locator, Locator]>;
  readonly end: (page: Page, demo: DemoServer) => Promise<void>;
}

const CASES: readonly Case[] = [
  {
    name: '"Back" of a post’s settings does not publish the post',
    begin: async (page, demo) => {
      await openInEnglish(page, demo, 'anna');
      await button(page, 'Create').click();
      await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
      await page.getByLabel('Create title here').fill('Half a thought');
      await page.getByRole('main').getByRole('button', { name: 'Settings' }).click();
      return [button(page, /^Back Without/), button(page, 'Publish post')];
    },
    end: async (page, demo) => {
      await expect(page.getByLabel('Create title here')).toHaveValue('Half a thought');
      // The title still stands in the editor, so the server's posts are searched too, to be sure
      // that nothing was published.
      const titles = newsOf(demo.installation()).posts.map(({ content }) => content.title);
      expect(titles).not.toContain('Half a thought');
    },
  },
  {
    name: '"Unblock" lets one colleague go',
    begin: async (page, demo) => {
      // Carla is the owner; Bruno and Anna are blocked by her, with the ids 1 and 2.
      const [owner, ...blocked] = ['carla', 'bruno', 'anna'].map((name) => personOf(demo, name));
      blocked.forEach((person, id) =>
        blocksOf(demo.installation()).add({
          id: id + 1,
          owner: owner!,
          blocked: person,
          created_at: new Date().toISOString(),
        }),
      );
      await openInEnglish(page, demo, 'carla', '/settings/users-blocked');
      await expect(button(page, 'Unblock')).toHaveCount(2);
      // After the first tap the list moves up, so the second could free the other colleague. The
      // status message tells when the first has been dealt with.
      return [button(page, 'Unblock').first(), page.getByRole('status')];
    },
    end: async (page, demo) => {
      await expect(button(page, 'Unblock')).toHaveCount(1);
      expect(blocksOf(demo.installation()).size).toBe(1);
    },
  },
];

for (const { name, begin, end } of CASES) {
  test(`a double tap on ${name}`, async ({ page, demo }) => {
    const [spot, next] = await begin(page, demo);
    await doubleTap(spot, () => expect(next).toBeVisible());
    await end(page, demo);
  });
}

test('a heart takes quick taps', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'carla');
  await page.locator('button.opener').first().click();
  const heart = page.locator('zen-base-post-actions button[aria-pressed]').first();
  // The heart may be set or not at the start; two taps must bring back whichever it was.
  const before = await heart.getAttribute('aria-pressed');
  const requests: string[] = [];
  page.on('request', (request) => requests.push(request.url()));
  await doubleTap(heart);
  // Checked before the state: the heart would also look unchanged if neither tap had counted. Two
  // requests show that both did.
  await expect.poll(() => requests.filter((url) => url.includes('like')).length).toBe(2);
  await expect(heart).toHaveAttribute('aria-pressed', `${before}`);
});
