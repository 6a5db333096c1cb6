/*
 * Checks that hasty input does no more than was meant: double taps on touch screens, and Android's
 * back button. The double taps go to the browser as raw touch events at one fixed spot, so the
 * second may hit whatever has moved there. The tests then compare the page with the demo's own
 * posts, comments and likes, which `postOf` and `numberOfPosts` read directly. The tests of the
 * back button build up a history first, then check which step a press leads to.
 */
import type { Locator, Page } from '@playwright/test';

import type { Post } from '../../demo/news/post.ts';
import { newsOf } from '../../demo/news/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { pressBack, useAndroid } from '../android.ts';
import { answer, button, expect, feedOf, openInEnglish, personOf, test } from '../road.ts';

const TITLE = 'Not yet ready';

/**
 * Picks from Carla's feed the first post in "Kantine" that isn't shared. The object belongs to the
 * demo, so its `comments` and `likedBy` show later changes without being fetched again.
 */
const postOf = (demo: DemoServer) =>
  feedOf(demo, 'carla').find(
    ({ content, shared }) => content.channel.name === 'Kantine' && !shared,
  ) as Post;
/**
 * Looks through the unpublished posts as well as the published ones, so a post that was saved by
 * accident would be counted too.
 */
const numberOfPosts = (demo: DemoServer) =>
  (['all', 'unpublished'] as const).flatMap((tab) =>
    newsOf(demo.installation())
      .tab(tab, personOf(demo, 'anna'))
      .filter(({ content }) => content.title === TITLE),
  ).length;

/**
 * Leaves the editor open with a channel and a title, ready to be published but not yet sent.
 */
async function begin(page: Page, demo: DemoServer): Promise<void> {
  await openInEnglish(page, demo, 'anna');
  await button(page, 'Create').click();
  await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
  await page.getByLabel('Create title here').fill(TITLE);
}

const openSettings = (page: Page) =>
  page.getByRole('main').getByRole('button', { name: 'Settings' }).click();

/**
 * Taps twice on the same spot, whatever has come there meanwhile. The browser is told the time, so a busy
 * machine doesn't stretch the pause.
 */
async function doubleTap(spot: Locator, pause: number): Promise<void> {
  const page = spot.page();
  // Measured once, before the first tap: the second goes to the same coordinates even if the
  // element has moved or gone.
  const { x, y, width, height } = await spot.evaluate((element) => element.getBoundingClientRect());
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }];
  const cdp = await page.context().newCDPSession(page);
  // The protocol counts in seconds, so a pause of 350 ms is added as 0.35.
  const start = Date.now() / 1000;
  for (const timestamp of [start, start + pause / 1000]) {
    await cdp.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp });
    await cdp.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp });
    // Also runs after the second tap, which gives the page a moment to react before the checks.
    await page.waitForTimeout(pause);
  }
}

test.describe('a double tap', () => {
  test.use({ keepsWhatLeaves: true });

  for (const pause of [120, 350]) {
    for (const name of ['Back', 'Save']) {
      test(`on "${name}" of the settings publishes nothing, ${pause} ms apart`, async ({
        page,
        demo,
      }) => {
        await begin(page, demo);
        await openSettings(page);
        const control = page
          .locator('zen-base-navigation')
          .getByRole('button', { name: new RegExp(`^${name}`) });
        // Waits until the whole button is on screen. `doubleTap` measures its place just once, and
        // a button still sliding in would be missed.
        await expect(control).toBeInViewport({ ratio: 1 });

        await doubleTap(control, pause);

        // The second tap must not have gone through to what the settings covered. The editor is
        // still open and nothing is stored; a deliberate click then publishes exactly one post, so
        // the button hasn't been left dead.
        await expect(button(page, 'Publish post')).toBeVisible();
        expect(numberOfPosts(demo)).toBe(0);
        await button(page, 'Publish post').click();
        await expect.poll(() => numberOfPosts(demo)).toBe(1);
      });
    }

    test(`on "Send" sends one comment, ${pause} ms apart`, async ({ page, demo }) => {
      const { comments, id } = postOf(demo);
      const before = comments.length;
      await openInEnglish(page, demo, 'carla', `/news/detail/${id}`);
      await page.getByPlaceholder('Create comment').fill('Enjoy your meal');
      const sent: string[] = [];
      // Listens before the taps, so that no request is missed.
      page.on('request', (request) => {
        if (request.method() === 'POST') {
          sent.push(request.url());
        }
      });

      await doubleTap(button(page, 'Send').first(), pause);

      await expect(page.getByPlaceholder('Create comment')).toHaveValue('');
      // One more Send, now with an empty field, must neither send anything nor raise an alert.
      await button(page, 'Send').first().click();
      await expect(page.getByRole('alert')).toBeHidden();
      expect(comments).toHaveLength(before + 1);
      expect(sent).toHaveLength(1);
    });

    test(`on the heart changes a like and changes it back, ${pause} ms apart`, async ({
      page,
      demo,
    }) => {
      const { likedBy, id } = postOf(demo);
      const likes = likedBy.size;
      await openInEnglish(page, demo, 'carla', `/news/detail/${id}`);
      // The name holds the number of likes, so this finds the heart again only once the count is
      // back where it began.
      const heart = page.getByRole('button', { name: `Like (${likes})` });
      const isPressed = (await heart.getAttribute('aria-pressed')) ?? '';
      const replies: string[] = [];
      page.on('response', (response) => {
        if (response.url().includes('/like/')) {
          replies.push(response.url());
        }
      });

      await doubleTap(heart, pause);

      // Waits for both replies first. The heart looks the same before the first tap as after the
      // second, so the checks below would otherwise pass too early.
      await expect.poll(() => replies.length).toBe(2);
      await expect(heart).toHaveAttribute('aria-pressed', isPressed);
      expect(likedBy.size).toBe(likes);
    });
  }
});

test.describe("Android's back button", () => {
  useAndroid();

  test('closes what lies over a begun post, and asks only for the post itself', async ({
    page,
    demo,
  }) => {
    await begin(page, demo);
    await openSettings(page);
    // The first press closes the settings and the second the picker, both without a question; the
    // begun post stays underneath.
    await pressBack(page);
    await expect(button(page, 'Publish post')).toBeVisible();
    await button(page, 'Documents').click();
    const picker = page.getByRole('dialog');
    await expect(picker).toBeVisible();
    await pressBack(page);
    await expect(picker).toBeHidden();
    await expect(page.getByRole('alertdialog')).toBeHidden();

    // Nothing lies over the post now, so this press concerns the post itself and asks. "No" keeps
    // the title.
    await pressBack(page);
    await answer(page, 'No');
    await expect(page.getByLabel('Create title here')).toHaveValue(TITLE);
  });

  test('does not lead back to the editor of a published post', async ({ page, demo }) => {
    await openInEnglish(page, demo, 'anna', '/favorites');
    await expect(page.getByText("You don't have favorites")).toBeVisible();
    // Changes just the part after `#`, so the app isn't reloaded and the favourites remain the
    // step before.
    await page.goto('/#/');
    await button(page, 'Create').click();
    await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
    await page.getByLabel('Create title here').fill(TITLE);
    await button(page, 'Publish post').click();
    await expect(page.getByText(TITLE).first()).toBeVisible();

    // The editor was opened in between, but Back has to pass over it to the favourites.
    await pressBack(page);

    await expect(page.getByText("You don't have favorites")).toBeVisible();
  });

  test('does not lead back to a deleted post', async ({ page, demo }) => {
    await openInEnglish(page, demo, 'anna', '/favorites');
    await expect(page.getByText("You don't have favorites")).toBeVisible();
    // Reached from the favourites, so that Back has somewhere to go other than the deleted post.
    await page.goto(`/#/news/detail/${postOf(demo).id}`);
    await button(page, 'Delete').click();
    await answer(page, 'Yes');
    await expect(button(page, 'Create')).toBeVisible();

    await pressBack(page);

    await expect(page.getByText("You don't have favorites")).toBeVisible();
  });
});
