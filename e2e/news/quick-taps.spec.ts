/*
 * Drives the news pages in a browser against a demo server, for cases where timing or the order of
 * visited pages decides the outcome: repeated taps on sending, a search answered late, and
 * Android's back button. The tests act through the page and take posts straight from the demo
 * server's state, so a check can compare what is shown with what is stored. The back-button tests
 * first open the favorites, which puts a recognisable page into the history beneath whatever
 * follows.
 */
import type { Page } from '@playwright/test';

import type { Post } from '../../demo/news/post.ts';
import type { DemoServer } from '../../demo/server.ts';
import { pressBack, tapMessage, useAndroid } from '../android.ts';
import { holdBack } from '../line.ts';
import { answer, button, doubleTap, expect, feedOf, openInEnglish, test } from '../road.ts';

const TITLE = 'Not yet ready';

/**
 * Carla's feed must hold an unshared post in 'Kantine'; `find` gives undefined otherwise, and the
 * cast keeps the type checker from noticing.
 */
const postOf = (demo: DemoServer) =>
  feedOf(demo, 'carla').find(
    ({ content, shared }) => content.channel.name === 'Kantine' && !shared,
  ) as Post;

/**
 * Waits for the text of the empty list, so that the favorites are really in the history before a
 * caller moves on.
 */
async function openFavorites(page: Page, demo: DemoServer): Promise<void> {
  await openInEnglish(page, demo, 'anna', '/favorites');
  await expect(page.getByText("You don't have favorites")).toBeVisible();
}

/**
 * Leaves the post unpublished, with channel and title filled in; one caller goes on to its
 * settings, the other publishes it.
 */
async function begin(page: Page): Promise<void> {
  await page.goto('/#/');
  await button(page, 'Create').click();
  await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
  await page.getByLabel('Create title here').fill(TITLE);
}

test.describe('a comment', () => {
  test.use({ keepsWhatLeaves: true });

  test('goes once, and never empty, however often one taps', async ({ page, demo }) => {
    const { comments, id } = postOf(demo);
    // `comments` is the server's own array and grows when a comment arrives, so the length has to
    // be taken as a number before sending.
    const before = comments.length;
    await openInEnglish(page, demo, 'carla', `/news/detail/${id}`);
    const field = page.getByPlaceholder('Create comment');
    await field.fill('Enjoy your meal');
    const sent: string[] = [];
    // Counts what leaves the page, not what the server stores, so a second request shows up even
    // if it adds no comment. The listener must be in place before the first tap.
    page.on('request', (request) => {
      if (request.method() === 'POST' && request.url().includes('/comments/')) {
        sent.push(request.url());
      }
    });

    await doubleTap(button(page, 'Send').first(), () => expect(field).toHaveValue(''));
    // The field is empty by now, so this click tries to send an empty comment. It must change
    // neither of the two counts below.
    await button(page, 'Send').first().click();

    await expect(page.getByText('Enjoy your meal')).toBeVisible();
    expect(comments).toHaveLength(before + 1);
    expect(sent).toHaveLength(1);
  });
});

test('a search that ends late closes no panel that was opened meanwhile', async ({
  page,
  demo,
}) => {
  await openInEnglish(page, demo, 'carla');
  await button(page.getByRole('banner'), 'More').click();
  // The search has to be intercepted before Enter is pressed. It then stays unanswered until
  // `find()` is called, which leaves time to open the settings.
  const find = await holdBack(page, /\/news\/posts\/search/);
  await page.getByRole('searchbox').fill('fondue');
  await page.keyboard.press('Enter');
  await button(page, 'Settings').click();
  const settings = page.locator('zen-base-channel-settings');
  await settings.getByRole('radio', { name: 'Hide' }).first().click();

  // The wait is set up before the search is let go, as the response could otherwise pass unseen.
  // `finished()` then waits for its whole body.
  const found = page.waitForResponse(/\/news\/posts\/search/);
  find();
  await (await found).finished();

  // What was found is told once the panel is closed.
  const message = page.locator('zen-base-channel-search-result-message');
  // This check passes at once if nothing is shown, so it means something only after the response
  // has arrived.
  await expect(message).toBeHidden();
  await button(settings, 'Save Changes').click();
  await expect(message).toBeVisible();
});

test.describe("Android's back button", () => {
  useAndroid();

  test('closes the settings of a begun post, and then asks for the post', async ({
    page,
    demo,
  }) => {
    await openFavorites(page, demo);
    await begin(page);
    await page.getByRole('main').getByRole('button', { name: 'Settings' }).click();
    await expect(button(page, /^Back Without/)).toBeVisible();
    await pressBack(page);
    await expect(button(page, 'Publish post')).toBeVisible();
    // The first press may only close the settings; the question about the post belongs to the
    // second.
    await expect(page.getByRole('alertdialog')).toBeHidden();

    await pressBack(page);
    await answer(page, 'No');
    await expect(page.getByLabel('Create title here')).toHaveValue(TITLE);
  });

  test('does not lead back to the editor of a published post', async ({ page, demo }) => {
    await openFavorites(page, demo);
    await begin(page);
    await button(page, 'Publish post').click();
    // Publishing must be over before going back, or the press would still meet the editor.
    await expect(page.getByText(TITLE).first()).toBeVisible();

    // One press must reach the favorites, though the start page and the editor were opened in
    // between.
    await pressBack(page);

    await expect(page.getByText("You don't have favorites")).toBeVisible();
  });

  test('does not lead back to a deleted post', async ({ page, demo }) => {
    await openFavorites(page, demo);
    await page.goto(`/#/news/detail/${postOf(demo).id}`);
    await button(page, 'Delete').click();
    await answer(page, 'Yes');
    await expect(button(page, 'Create')).toBeVisible();
    await expect(page.getByText('The post has been deleted.')).toBeVisible();

    await pressBack(page);

    await expect(page.getByText("You don't have favorites")).toBeVisible();
  });

  test('leads from the tabs back to the post of a push message, and on to the page before', async ({
    page,
    demo,
  }) => {
    const { content, id } = postOf(demo);
    // A locator is looked up anew at each check, so this one serves for both visits to the post.
    const post = page.getByRole('article').getByText(content.title).first();
    await openFavorites(page, demo);
    await tapMessage(page, { context: 'zentory_news.post', id });
    await expect(post).toBeVisible();
    await page.locator('zen-base-header-close-button').click();
    await expect(button(page, 'Create')).toBeVisible();

    // The way back runs from the tabs to the post, to the tabs again and then to the favorites.
    // The tabs come up in the middle although the test went from the favorites straight to the
    // post.
    await pressBack(page);
    await expect(post).toBeVisible();
    await pressBack(page);
    await expect(button(page, 'Create')).toBeVisible();
    await pressBack(page);
    await expect(page.getByText("You don't have favorites")).toBeVisible();
  });
});
