/*
 * Checks that a reply which comes late touches only the edit, copy or comment it belongs to, and
 * not what the user has begun since. The tests put their posts into the demo server's state, open
 * the app in English and hold a request back with a helper that returns the function to let it go.
 * Meanwhile they leave what they had sent and begin something else, and judge the screen only
 * after the release. A hold has to stand before the click that sends, or the reply could get
 * through first.
 */
import type { Page } from '@playwright/test';

import { createComment } from '../../demo/comments/comments.ts';
import { EMPTY_CONTENT, type Post } from '../../demo/news/post.ts';
import { newsOf } from '../../demo/news/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { holdBack, holdReply } from '../line.ts';
import { answer, button, expect, openInEnglish, personOf, test } from '../road.ts';

/**
 * Writes straight into the demo state, so it belongs before the page is opened if the post is to
 * be in the first feed. The stored post is returned because callers need its id for route patterns
 * or push comments into it.
 */
function addPost(demo: DemoServer, title: string): Post {
  const news = newsOf(demo.installation());
  const channel = news.channels.find(({ name }) => name === 'Kantine')!;
  return news.add({ ...EMPTY_CONTENT, channel, title, language: 'en' }, personOf(demo, 'anna'));
}

/**
 * Waits for the heading inside the article, since the same title also stands on the card in the
 * list and would prove nothing.
 */
async function openPost(page: Page, title: string): Promise<void> {
  await button(page, title).first().click();
  await expect(page.getByRole('article').getByRole('heading', { name: title })).toBeVisible();
}

const closePost = (page: Page) =>
  page.locator('zen-base-header-close-button').getByRole('button').click();

// Registers one test for each case. The cases differ only in what is begun after the first edit
// was left, and `what` makes the test titles differ, as Playwright demands.
for (const { what, begin } of [
  { what: 'a second edit', begin: (page: Page) => button(page, 'Edit').click() },
  {
    what: 'the copy of another post',
    // After the cancelled edit "Soup" is still open, so it has to be closed before "Bread" can be
    // reached in the list.
    begin: async (page: Page) => {
      await closePost(page);
      await openPost(page, 'Bread');
      await button(page, 'copy').click();
    },
  },
]) {
  test(`${what} stays when an earlier edit is saved at last`, async ({ page, demo }) => {
    addPost(demo, 'Soup');
    addPost(demo, 'Bread');
    await openInEnglish(page, demo, 'anna');
    await openPost(page, 'Soup');
    await button(page, 'Edit').click();
    // A locator looks anew at each use: here it finds the field of the first edit, and after
    // `begin` the field of the editor that is open then.
    const title = page.getByLabel('Create title here');
    await title.fill('Hot soup');
    // The pattern ends after the number, so it fits /news/posts/12/ but not
    // /news/posts/12/comments/.
    const release = await holdReply(page, /\/news\/posts\/\d+\/$/);
    await button(page, 'Save changes').click();
    await button(page, 'Cancel').click();
    // Leaving a changed post brings up a question; "Yes" closes the editor while its save is still
    // held.
    await answer(page, 'Yes');
    await begin(page);
    await title.fill('With cheese');

    release();

    // This message shows that the late reply has been dealt with. Without waiting for it, the
    // check of the title could pass before anything had happened.
    await expect(page.getByRole('status')).toContainText('The adjustments have been saved.');
    await expect(title).toHaveValue('With cheese');
  });
}

test('a late edit leaves alone the copy of another post that is on its way', async ({
  page,
  demo,
}) => {
  addPost(demo, 'Soup');
  addPost(demo, 'Bread');
  await openInEnglish(page, demo, 'anna');
  await openPost(page, 'Soup');
  await button(page, 'Edit').click();
  const releaseEdit = await holdReply(page, /\/news\/posts\/\d+\/$/);
  await button(page, 'Save changes').click();
  await button(page, 'Cancel').click();
  await answer(page, 'Yes');
  await closePost(page);
  await openPost(page, 'Bread');
  await button(page, 'copy').click();
  await page.getByLabel('Create title here').fill('Fresh bread');
  const releaseCopy = await holdReply(page, /\/copy\/$/);
  await button(page, 'Publish post').click();

  // The edit is answered while the copy is still held, and the message is awaited before the copy
  // goes on. That fixes the order in which the app hears of the two.
  releaseEdit();
  await expect(page.getByRole('status')).toContainText('have been saved');
  releaseCopy();

  const article = page.getByRole('article');
  await expect(article.getByRole('heading', { name: 'Fresh bread' })).toBeVisible();
  await closePost(page);
  // One close has to be enough: neither "Soup" nor the old "Bread" may lie beneath the new post.
  await expect(article).toHaveCount(0);
});

test('a comment that is edited again stays when the first edit is saved at last', async ({
  page,
  demo,
}) => {
  addPost(demo, 'Soup').comments.push(createComment(1, personOf(demo, 'anna'), 'A mistake'));
  await openInEnglish(page, demo, 'anna');
  await openPost(page, 'Soup');
  // Found by its old text, which also serves the second edit: the first one is still held, so the
  // page goes on showing "A mistake".
  const comment = page.locator('zen-base-comment', { hasText: 'A mistake' });
  const editor = page.locator('zen-base-comment-create-edit.editor');
  const edit = async (text: string) => {
    await button(comment, 'More').click();
    await button(comment, 'Edit').click();
    await editor.locator('textarea').fill(text);
  };
  await edit('Put right');
  const release = await holdReply(page, /\/comments\/\d+\/$/);
  await button(editor, 'Save').click();
  await page.keyboard.press('Escape');
  await answer(page, 'Yes');
  await edit('Put right, with a reason');

  release();

  await expect(page.getByRole('status')).toContainText('The comment has been edited');
  await expect(editor.locator('textarea')).toHaveValue('Put right, with a reason');
});

test('a comment stays on its way when one on another post fails', async ({ page, demo }) => {
  // Both ids are needed, as the two routes below differ only in the post's number.
  const [soup, bread] = [addPost(demo, 'Soup'), addPost(demo, 'Bread')];
  await openInEnglish(page, demo, 'carla');
  const comment = async (title: string) => {
    await openPost(page, title);
    await page.getByPlaceholder('Create comment').fill('Too salty');
    await button(page, 'Send').first().click();
  };
  // The handler decides how the held request ends once `fail` is called, here with status 500.
  const fail = await holdBack(page, `**/posts/${soup.id}/comments/`, (route) =>
    route.fulfill({ status: 500 }),
  );
  await comment('Soup');
  await closePost(page);
  await answer(page, 'Yes');
  const release = await holdBack(page, `**/posts/${bread.id}/comments/`);
  await comment('Bread');
  const busy = page.locator('zen-base-comment-create-edit[aria-busy=true]');
  // Exactly one comment is on its way on the open page. The same count is asked for after the
  // failure, so the error for "Soup" must not end the waiting for "Bread".
  await expect(busy).toHaveCount(1);

  fail();

  await expect(page.getByRole('alert')).toContainText('something went wrong');
  // Else a second tap on "Send" would send it twice.
  await expect(busy).toHaveCount(1);
  release();
  await expect(busy).toHaveCount(0);
});
