/*
 * Checks what users see, and what the demo server holds, when an answer is lost, makes no sense,
 * or the request never arrives. A table describes four kinds of writing: how to fill them in,
 * which button sends them, where the text stays and how to find what was saved. A loop runs the
 * same three tests over its rows, and the tests after it go through edits and deletions step by
 * step. A mishap is set up before the click it is meant for, and the saved state is read from the
 * demo only after the page has reacted.
 */
import type { Page } from '@playwright/test';

import { createComment } from '../../demo/comments/comments.ts';
import type { Post } from '../../demo/news/post.ts';
import { newsOf } from '../../demo/news/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { chooseFiles, picture } from '../files.ts';
import { holdBack, loseReply } from '../line.ts';
import { answer, button, expect, feedOf, openInEnglish, personOf, test } from '../road.ts';

/**
 * Serves as the mark of these tests, as title of a post or as text of a comment. Both the fields
 * on the page and the saved entries are searched for it.
 */
const TITLE = 'Who has seen my ladder?';

interface Writing {
  readonly what: string;
  /** Leads to the page and fills it in. */
  readonly write: (page: Page, demo: DemoServer) => Promise<void>;
  readonly send: string;
  /** How the text can be found again as long as it isn't sent. */
  readonly field: string;
  /** What the server has of it. */
  readonly sent: (demo: DemoServer) => readonly unknown[];
}

/**
 * Looks in carla's feed whoever is signed in, and anew at each call. New posts from the table go
 * to "Freizeit", so they can't take the place of this one from "Kantine".
 */
const postOf = (demo: DemoServer) =>
  feedOf(demo, 'carla').find(
    ({ content, shared }) => content.channel.name === 'Kantine' && !shared,
  ) as Post;
/**
 * Reads anna's feed even when carla is the writer, and goes by the title alone.
 */
const ownPosts = (demo: DemoServer) =>
  feedOf(demo, 'anna').filter(({ content }) => content.title === TITLE);

/**
 * The way through the empty favorites leaves an entry in the history before the post, so that
 * `history.back()` has somewhere to go. Only the part after the # changes then, which doesn't load
 * the app again.
 */
async function openPost(page: Page, demo: DemoServer, username = 'carla'): Promise<void> {
  await openInEnglish(page, demo, username, '/favorites');
  await expect(page.getByText("You don't have favorites")).toBeVisible();
  await page.goto(`/#/news/detail/${postOf(demo).id}`);
}

async function fillIn(page: Page): Promise<void> {
  await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
  await page.getByLabel('Create title here').fill(TITLE);
}

/** The same in an editor that a button of a post opens. */
async function fillInOver(
  page: Page,
  demo: DemoServer,
  username: string,
  opener: string | RegExp,
): Promise<void> {
  await openPost(page, demo, username);
  await button(page, opener).click();
  await fillIn(page);
}

const WRITINGS: readonly Writing[] = [
  {
    what: 'a post',
    write: async (page, demo) => {
      await openInEnglish(page, demo, 'carla');
      await button(page, 'Create').click();
      await fillIn(page);
      // The ampersand and the blank line are things that HTML writes differently from what was
      // typed. Together with the photo they make this the fullest of the four writings.
      await page.getByLabel('Create post here').fill('R & D needs it.\n\nCarla');
      await chooseFiles(button(page, 'Photos'), await picture(page, 'ladder.png'));
    },
    send: 'Publish post',
    field: 'Create title here',
    sent: ownPosts,
  },
  {
    what: 'a share',
    // The pattern fits a button whose name begins with "Share", whatever follows.
    write: (page, demo) => fillInOver(page, demo, 'carla', /^Share/),
    send: 'Share post',
    field: 'Create title here',
    sent: ownPosts,
  },
  {
    what: 'a copy',
    write: (page, demo) => fillInOver(page, demo, 'anna', 'copy'),
    send: 'Publish post',
    field: 'Create title here',
    sent: ownPosts,
  },
  {
    what: 'a comment',
    write: async (page, demo) => {
      await openPost(page, demo);
      await page.getByPlaceholder('Create comment').fill(TITLE);
    },
    send: 'Send',
    field: 'Create comment',
    // Finds the post again at the time of the call, so it counts the comments as they are then,
    // not as they were when the table was built.
    sent: (demo) => postOf(demo).comments.filter(({ content }) => content === TITLE),
  },
];

/**
 * The title has a label, the comment only a placeholder; `or` lets one name from the table find
 * either.
 */
const fieldOf = (page: Page, name: string) =>
  page.getByLabel(name).or(page.getByPlaceholder(name)).first();

/**
 * Runs inside the browser through `page.evaluate`, so it can't use anything from this module, not
 * even `TITLE`.
 */
function valuesOfFields(): string[] {
  const fields = document.querySelectorAll<HTMLInputElement>('input, textarea');
  return [...fields].map(({ value }) => value);
}

for (const { what, write, send, field, sent } of WRITINGS) {
  test(`${what} whose reply was lost does not come twice`, async ({ page, demo }) => {
    await write(page, demo);
    // The first sending reaches the demo, but the page sees an error and keeps the text. The
    // second click then sends the same again, and the demo must end up with one entry, not two.
    await loseReply(page, /\/news\/posts\//);
    await button(page, send).first().click();
    await expect(page.getByRole('alert')).toBeVisible();
    await expect(fieldOf(page, field)).toHaveValue(TITLE);

    await button(page, send).first().click();

    // Polls until no field holds the text any more, which shows that the second answer has
    // arrived. Only then is it worth counting what was saved.
    await expect.poll(() => page.evaluate(valuesOfFields)).not.toContain(TITLE);
    await expect(page.getByRole('alert')).toBeHidden();
    expect(sent(demo)).toHaveLength(1);
  });

  test(`${what} stays while nobody knows whether it will be saved`, async ({ page, demo }) => {
    await write(page, demo);
    // Here the request is aborted instead of answered, so the demo never gets it and holds nothing
    // at the end.
    const fail = await holdBack(page, /\/news\/posts\//, (route) => route.abort());
    await button(page, send).first().click();

    // Going back while the sending is undecided raises a question. "No" keeps the page, so the
    // failure that follows still finds the text in its field.
    await page.evaluate(() => history.back());
    await answer(page, 'No');
    fail();

    await expect(page.getByRole('alert')).toBeVisible();
    await expect(fieldOf(page, field)).toHaveValue(TITLE);
    expect(sent(demo)).toHaveLength(0);
  });

  test(`${what} is not sent for a reply that only looks like one`, async ({ page, demo }) => {
    await write(page, demo);
    // Status 200 with a body that isn't a post, as the login page of a public network might send.
    // The status alone must not pass for success, or the text would be lost.
    demo.addMishap({
      path: '/news/posts/',
      method: 'POST',
      status: 200,
      body: { welcome: 'WiFi' },
    });
    await button(page, send).first().click();

    await expect(page.getByRole('alert')).toBeVisible();
    await expect(fieldOf(page, field)).toHaveValue(TITLE);
  });
}

test('the photo of an edited post that has arrived without an answer is shown', async ({
  page,
  demo,
}) => {
  await openPost(page, demo, 'anna');
  // Kept from before the edit, because the numbers below are reckoned from the old count of
  // photos.
  const { images } = postOf(demo).content;
  await button(page, 'Edit').click();
  await chooseFiles(button(page, 'Photos'), await picture(page, 'ladder.png'));
  await loseReply(page, /\/news\/posts\//);
  await button(page, 'Save changes').click();
  await expect(page.getByRole('alert')).toContainText('It may have been saved');

  // After the lost reply the editor lists the old photos, the one that arrived and the one still
  // waiting to be sent. With two old ones that makes four, so "Photo 4" is removed and three are
  // left to save.
  await button(page, `Remove: Photo ${images.length + 2}`).click();
  await button(page, 'Save changes').click();

  await expect(page.getByRole('status')).toContainText('The adjustments have been saved.');
  // Looks the post up again, since `images` stands for the state before the edit.
  expect(newsOf(demo.installation()).find(postOf(demo).id)?.content.images).toHaveLength(
    images.length + 1,
  );
});

test('edits that were saved without an answer show once their editors are closed', async ({
  page,
  demo,
}) => {
  postOf(demo).comments.push(createComment(1, personOf(demo, 'anna'), 'A mistake'));
  await openPost(page, demo, 'anna');
  const comment = page.locator('zen-base-comment', { hasText: 'A mistake' });
  await button(comment, 'More').click();
  await button(comment, 'Edit').click();
  const editor = page.locator('zen-base-comment-create-edit.editor');
  await editor.locator('textarea').fill('Put right');
  // The comment was created with the id 1, hence the fixed number in the pattern.
  await loseReply(page, /\/comments\/1\/$/);
  await editor.getByRole('button').last().click();
  await expect(page.getByRole('alert')).toContainText('It may have been saved');
  await page.keyboard.press('Escape');
  // Closing the editor gives up the text in it, so "Put right" on the page afterwards has to be
  // the saved comment.
  await answer(page, 'Yes');
  await expect(page.getByText('Put right')).toBeVisible();

  await button(page, 'Edit').first().click();
  await page.getByLabel('Create title here').fill(TITLE);
  // Names the method, because the same path also serves requests that only read the post.
  await loseReply(page, /\/news\/posts\//, 'PUT');
  await button(page, 'Save changes').click();
  await expect(page.getByRole('alert')).toContainText('It may have been saved');
  await button(page, 'Cancel').first().click();
  await answer(page, 'Yes');
  await expect(page.getByRole('heading', { name: TITLE })).toBeVisible();
});

test('a post and a comment whose deletion nobody heard of are known to be gone', async ({
  page,
  demo,
}) => {
  const post = postOf(demo);
  post.comments.push(createComment(1, personOf(demo, 'anna'), 'A mistake'));
  await openPost(page, demo, 'anna');
  // The pattern has no end, so it fits the address of a comment under a post as well as that of
  // the post. One call loses one reply, which is why it is called again before the post is
  // deleted.
  await loseReply(page, /\/news\/posts\//);
  const comment = page.locator('zen-base-comment', { hasText: 'A mistake' });
  await button(comment, 'More').click();
  await button(comment, 'Delete').click();
  await answer(page, 'Yes');
  // For the comment one try is enough: the page shows it as deleted although the reply was lost.
  await expect(page.getByText(/^This comment was deleted on/)).toBeVisible();

  await loseReply(page, /\/news\/posts\//);
  await button(page, 'Delete').click();
  await answer(page, 'Yes');
  await expect(page.getByRole('alert')).toBeVisible();
  // For the post the first try ends in an alert. The second meets a post that is already gone, and
  // that has to count as deleted, not as another failure.
  await button(page, 'Delete').click();
  await answer(page, 'Yes');
  await expect(page.getByRole('status')).toContainText('has been deleted');
});
