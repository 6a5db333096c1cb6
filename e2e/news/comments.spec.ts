/*
 * Plays through comments on a news post in the browser: writing, answering, editing, deleting,
 * blocking, notifying, and leaving a comment half written. Most tests put a fresh post into the
 * demo with `addPost`, open it as Carla and then compare the page with the same `post` object,
 * which the demo goes on changing. Failures are ordered beforehand with `addMishap`, and slow
 * previews with `holdPreviews`, so both have to come before the click that they are meant for.
 */
import type { Page } from '@playwright/test';

import { createComment } from '../../demo/comments/comments.ts';
import { blocksOf } from '../../demo/contacts/blocks.ts';
import { EMPTY_CONTENT, type Post } from '../../demo/news/post.ts';
import { newsOf } from '../../demo/news/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { pressBack, useAndroid } from '../android.ts';
import { chooseFiles, holdPreviews, picture } from '../files.ts';
import { answer, button, expect, look, openAs, personOf, test } from '../road.ts';

/** A post of Anna's that nobody has commented on yet. */
function addPost(demo: DemoServer): Post {
  const news = newsOf(demo.installation());
  // `Object.assign` changes the object that `personOf` returns and hands on that same object, so
  // the author of the post is Anna herself and not a copy.
  const anna = Object.assign(personOf(demo, 'anna'), { language: 'en' });
  const channel = news.channels.find(
    ({ name }) => name === 'Kantine',
  ) as Post['content']['channel'];
  // The `&` and the `<bread>` must reach the screen as plain text: tests look for the title in
  // exactly this spelling.
  return news.add({ ...EMPTY_CONTENT, channel, title: 'Soup & <bread>', language: 'en' }, anna);
}

/**
 * `hasText` matches a part of the text, so "if a<b" finds "Danke, if a<b". Pass a text that
 * singles out the comment. The option is sought inside the same comment, after its menu has been
 * opened.
 */
async function chooseOption(page: Page, text: string, option: string): Promise<void> {
  const comment = page.locator('zen-base-comment', { hasText: text });
  await button(comment, 'More').click();
  await comment.getByRole('button', { name: option }).first().click();
}

test('a comment with a picture survives a failure, and is answered, edited, liked, translated and deleted', async ({
  page,
  demo,
}) => {
  const post = addPost(demo);
  await openAs(page, demo, 'carla', `/news/detail/${post.id}`);
  // Put into the page as markup, `<b` would begin a tag and vanish from the text; the later search
  // for "if a<b" would then find nothing.
  await page.getByPlaceholder('Create comment').fill('Danke, if a<b');
  await button(page, 'Add attachment').click();
  await chooseFiles(button(page, 'Photos'), await picture(page, 'soup.png', 'orange'));
  await expect(page.getByRole('img', { name: 'Photo: Remove' })).toBeVisible();
  await look(page, 'comment-composer');
  // Makes the first Send fail with a 500. The second Send succeeds without anything being filled
  // in or picked again, so the text and the picture must both have survived the failure.
  demo.addMishap({ path: '/comments/', method: 'POST', status: 500 });
  await button(page, 'Send').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await button(page, 'Send').click();
  await expect(page.getByRole('heading', { name: '1 Comments' })).toBeVisible();
  await expect(page.getByPlaceholder('Create comment')).toHaveValue('');
  // Reads the demo's own post, not the page, to see that the picture was stored along with the
  // text.
  expect(post.comments[0]).toMatchObject({
    content: 'Danke, if a<b',
    image: expect.stringContaining('soup.png'),
  });

  await page.getByPlaceholder('Answer').fill('See you');
  // The composer for new comments has a Send too; the one that belongs to the answer comes last.
  await button(page, 'Send').last().click();
  await chooseOption(page, 'See you', 'Edit');
  await page.locator('zen-base-header').getByRole('textbox').fill('See you at noon');
  await look(page, 'comment-edit');
  await button(page, 'Save').click();
  await expect(page.getByText(/^Edited on .* by Carla Rossi$/)).toBeVisible();

  const first = page.locator('zen-base-comment').first();
  await first.getByRole('button', { name: 'Like' }).click();
  await expect(first.getByRole('button', { name: 'Like' })).toHaveAttribute('aria-pressed', 'true');
  await chooseOption(page, 'if a<b', 'Translate');
  await expect(first.getByText('Machine translated (DE)')).toBeVisible();
  await look(page, 'comments');

  await chooseOption(page, 'See you at noon', 'Delete');
  // Has to be set before "Yes", which sends the request. The dialog stays open with the error, so
  // a second "Yes" tries again.
  demo.addMishap({ path: '/comments/', method: 'DELETE', status: 500 });
  await button(page, 'Yes').click();
  await expect(page.getByRole('alertdialog')).toContainText('wrong');
  await button(page, 'Yes').click();
  await expect(page.getByText(/^This reply was deleted on/)).toBeVisible();
});

test('a comment does not go without the photo that was just picked', async ({ page, demo }) => {
  const post = addPost(demo);
  await openAs(page, demo, 'carla', `/news/detail/${post.id}`);
  await page.getByPlaceholder('Create comment').fill('Look');
  await button(page, 'Add attachment').click();
  // Holds the previews back before the photo is picked, so that Enter comes while the photo is
  // still being prepared. `finishPreviews` lets them go on.
  const finishPreviews = await holdPreviews(page);
  await chooseFiles(button(page, 'Photos'), await picture(page, 'soup.png'));

  await page.getByPlaceholder('Create comment').press('Enter');
  await expect(button(page, 'Send')).toBeDisabled();
  await finishPreviews();
  await button(page, 'Send').click();

  await expect(page.getByRole('heading', { name: '1 Comments' })).toBeVisible();
  // Matching against an array also checks its length: a comment sent early by Enter would make
  // two, or one without an image.
  expect(post.comments).toMatchObject([{ image: expect.stringContaining('soup.png') }]);
});

test('a begun comment keeps the post open when its author is blocked', async ({ page, demo }) => {
  const post = addPost(demo);
  await openAs(page, demo, 'carla');
  await page.getByRole('button', { name: post.content.title }).first().click();
  const field = page.getByPlaceholder('Create comment');
  await field.fill('One moment');

  await page.getByRole('button', { name: 'Report contact' }).click();
  await page.getByRole('button', { name: 'Block contact' }).click();
  await button(page, 'Yes').click();

  await expect(page.getByText('Anna Berger is now blocked.')).toBeVisible();
  // Blocking the author must neither leave the post nor empty the field.
  await expect(page).toHaveURL(/news\/detail/);
  await expect(field).toHaveValue('One moment');
  // Closing by hand does leave the post, but asks first because of the begun comment.
  await page.locator('zen-base-header-close-button button').click();
  await answer(page, 'Yes');
  await expect(field).toBeHidden();
});

test('a begun comment is not lost by a step back in the browser', async ({ page, demo }) => {
  const post = addPost(demo);
  await openAs(page, demo, 'carla', '/contacts');
  // Waits until the contacts are really shown, so that there is a page to go back to. The `goto`
  // below changes just the part after `#`, which doesn't reload the app and adds a step to the
  // history.
  await expect(page.locator('zen-base-contact-overview')).toBeAttached();
  await page.goto(`/#/news/detail/${post.id}`);
  await page.getByPlaceholder('Create comment').fill('One moment');

  await page.evaluate(() => history.back());
  // "No" declines to leave, so the post and the text have to be there still.
  await button(page, 'No').click();

  await expect(page.getByPlaceholder('Create comment')).toHaveValue('One moment');
});

test.describe("a begun comment and Android's back button", () => {
  useAndroid();

  // Needs an open post. It presses Back twice with the same begun comment: "No" keeps post and
  // text, "Yes" gives them up. Where one ends up afterwards is for the caller to check.
  async function stayThenLeave(page: Page): Promise<void> {
    const field = page.getByPlaceholder('Create comment');
    await field.fill('One moment');
    await pressBack(page);
    await button(page, 'No').click();
    // The dialog must be gone before Back is pressed again, or that press could be taken as meant
    // for the dialog.
    await expect(page.getByRole('alertdialog')).toBeHidden();
    await expect(field).toHaveValue('One moment');

    await pressBack(page);
    await button(page, 'Yes').click();
    await expect(field).toBeHidden();
  }

  test('in a post of the feed', async ({ page, demo }) => {
    addPost(demo);
    await openAs(page, demo, 'carla');
    await page.getByRole('button', { name: 'Soup & <bread>' }).first().click();

    await stayThenLeave(page);

    await expect(page).toHaveURL(/#\/$/);
  });

  test('in a post that was opened from another page', async ({ page, demo }) => {
    const post = addPost(demo);
    await openAs(page, demo, 'carla', '/favorites');
    await expect(page.getByText("You don't have favorites")).toBeVisible();
    await page.goto(`/#/news/detail/${post.id}`);

    await stayThenLeave(page);

    // Ends at the feed, although the favourites were open before the post.
    await expect(page).toHaveURL(/#\/$/);
  });
});

test('the comment of a blocked colleague is only a notice', async ({ page, demo }) => {
  const post = addPost(demo);
  const [owner, blocked] = [personOf(demo, 'carla'), personOf(demo, 'bruno')];
  // Writes the comment and the block straight into the demo. Both must be there before Carla opens
  // the post, as the page is not reloaded afterwards.
  post.comments.push(createComment(1, blocked, 'Too salty'));
  blocksOf(demo.installation()).add({ id: 2, owner, blocked, created_at: post.created_at });

  await openAs(page, demo, 'carla', `/news/detail/${post.id}`);

  await expect(page.locator('zen-base-comment')).toContainText(/blocked|hidden/);
  await expect(page.getByText('Too salty')).toBeHidden();
});

test('the author hears of a comment, and lands on the post', async ({ page, demo, openWindow }) => {
  const post = addPost(demo);
  const carla = await openWindow('carla', `/news/detail/${post.id}`);
  await carla.getByPlaceholder('Create comment').fill('Delicious');
  await button(carla, 'Send').click();
  // Waits until the comment has been accepted; Anna opens the app after that, so her notifications
  // can already include it.
  await expect(carla.getByRole('heading', { name: '1 Comments' })).toBeVisible();

  await openAs(page, demo, 'anna');
  await page.getByRole('banner').getByRole('button', { name: 'More 1' }).click();
  await page.getByRole('button', { name: 'Notifications' }).click();
  const entry = page.getByRole('button', { name: 'A new comment on your post Soup & <bread>' });
  await expect(entry).toBeVisible();
  await look(page, 'notifications');
  await entry.click();

  await expect(page.getByText('Delicious')).toBeVisible();
});

test('a favourite is kept, found again and removed', async ({ page, demo }) => {
  const post = addPost(demo);
  await openAs(page, demo, 'carla', `/news/detail/${post.id}`);
  await page.getByRole('article').getByRole('button', { name: 'favorites' }).click();
  await expect(page.getByRole('status')).toContainText('added to your favourites');

  await page.goto('/#/favorites');
  await expect(page.getByRole('link', { name: 'Soup & <bread>' })).toBeVisible();
  await look(page, 'favorites');
  // Unlike adding a favourite, removing one has to be confirmed.
  await page.getByRole('button', { name: 'favorites' }).click();
  await button(page, 'Yes').click();

  await expect(page.getByText("You don't have favorites")).toBeVisible();
});
