/*
 * Writes posts in the editor as a user would and then checks what the demo server stored, covering
 * attachments, editing, copying, sharing, scheduling and the ways a post can be refused or
 * abandoned. Most tests start with `begin`, which opens the editor with a channel and a title, and
 * continue from there. Failures are arranged on the server before the click that should meet them.
 * Server state is read directly and without waiting, so a test first waits for a sign on the page
 * that the request is done, and only then looks at `newest`.
 */
import { readFileSync } from 'node:fs';

import type { Page } from '@playwright/test';

import type { Post } from '../../demo/news/post.ts';
import { newsOf } from '../../demo/news/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { chooseFiles, picture, textFile } from '../files.ts';
import { button, expect, feedOf, look, openAs, openInEnglish, personOf, test } from '../road.ts';

/**
 * The file is read once, when the module loads. Its path is relative, so the tests have to be
 * started from the directory that contains `demo`.
 */
const VIDEO = {
  name: 'lager.mp4',
  mimeType: 'video/mp4',
  buffer: readFileSync('demo/news/story/videos/lager.mp4'),
};

/**
 * Relies on the feed putting the latest post first, and on Anna seeing the channels that the other
 * users write in. It doesn't wait, so call it after the page has shown that the server is done.
 */
const newest = (demo: DemoServer) => feedOf(demo, 'anna')[0] as Post;
/**
 * Keeps the order of the pictures, so comparing the result checks their order as well. A URL that
 * ends in `/b.png` gives 'b.png'.
 */
const imageNames = ({ content }: Post) => content.images.map(({ url }) => url.split('/').at(-1));

/**
 * Carla writes unless a test names somebody else; the tests that schedule a post or choose a push
 * message pass 'anna'.
 */
async function begin(
  page: Page,
  demo: DemoServer,
  title: string,
  username = 'carla',
): Promise<void> {
  await openInEnglish(page, demo, username);
  await button(page, 'Create').click();
  await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
  await page.getByLabel('Create title here').fill(title);
}

/**
 * `number` is the picture's present place in the editor, counted from 1, and not the order in
 * which the files were chosen. After a move or a removal the same number means another picture.
 */
async function crop(page: Page, number: number): Promise<void> {
  await button(page, `Crop: Photo ${number}`).click();
  await expect(button(page, 'Apply')).toBeEnabled();
  await button(page, 'Apply').click();
}

test('a post with pictures, a file and a video goes out at the second try, and is read', async ({
  page,
  demo,
  openWindow,
}) => {
  newsOf(demo.installation()).videoConversion = 0;
  await begin(page, demo, 'Walk <on> Sunday');
  await page.getByLabel('Create post here').fill('Who comes along?');
  await chooseFiles(
    button(page, 'Photos'),
    await picture(page, 'a.png'),
    await picture(page, 'b.png', 'orange'),
  );
  const firstPhoto = page.getByRole('img', { name: 'Photo 1' });
  // The address of the first preview is remembered so that the test can see the move take effect.
  // Without the wait for a different `src`, the crop could still hit a.png instead of b.png.
  const before = await firstPhoto.getAttribute('src');
  await button(page, 'Move before: Photo 2').click();
  await expect(firstPhoto).not.toHaveAttribute('src', before ?? '');
  await crop(page, 1);
  await chooseFiles(button(page, 'Files'), textFile('route.txt'));
  await chooseFiles(button(page, 'Video'), VIDEO);
  await look(page, 'post-editor');

  // The mishap serves for one request: the first POST gets 413, the second click goes through.
  // Since nothing is entered again in between, the checks below also prove that the editor kept
  // text and attachments after the refusal.
  demo.addMishap({ path: '/news/posts/', method: 'POST', status: 413 });
  await button(page, 'Publish post').click();
  await expect(page.getByRole('alert')).toContainText('too big');
  await button(page, 'Publish post').click();

  // The return to the start page tells that publishing is over; the server's state is read only
  // after that.
  await expect(page).toHaveURL(/#\/$/);
  const post = newest(demo);
  expect(imageNames(post)).toEqual(['b.png', 'a.png']);
  // The first picture is still called b.png, yet it is delivered as JPEG. That shows that the
  // result of the crop was stored and not the chosen file.
  const cropped = await page.request.get(post.content.images[0]?.url ?? '');
  expect(cropped.headers()['content-type']).toBe('image/jpeg');
  // Bruno reads the post in a window of his own, so nothing here can come from the state of
  // Carla's editor. The title's angle brackets must appear as text.
  const colleague = await openWindow('bruno', `/news/detail/${post.id}`);
  await expect(colleague.getByRole('heading', { name: 'Walk <on> Sunday' })).toBeVisible();
  await expect(colleague.getByText('Who comes along?')).toBeVisible();
  await expect(colleague.getByText('route.txt')).toBeVisible();
  await expect(colleague.locator('video')).toBeVisible();
});

test('a post is edited, moved and duplicated', async ({ page, demo }) => {
  await begin(page, demo, 'Bike for sale');
  await chooseFiles(
    button(page, 'Photos'),
    await picture(page, 'a.png'),
    await picture(page, 'b.png'),
  );
  // At once: the button waits for the previews.
  await button(page, 'Publish post').click();
  await button(page, 'Bike for sale').click();

  await button(page, 'Edit').click();
  // The pictures go from a, b to b alone, which thereby becomes Photo 1 and is the one cropped.
  // Then c.png is added as Photo 2, hence the expected order b, c.
  await button(page, 'Remove: Photo 1').click();
  await crop(page, 1);
  await chooseFiles(button(page, 'Photos'), await picture(page, 'c.png'));
  // The crop button of the second picture shows that c.png has arrived in the editor, so saving
  // can't overtake it.
  await expect(button(page, 'Crop: Photo 2')).toBeVisible();
  await page.getByLabel('Select topic channel').selectOption({ label: 'Marktplatz' });
  await look(page, 'post-editor-edit');
  await button(page, 'Save changes').click();
  await expect(page.getByRole('status')).toContainText('The adjustments have been saved.');
  // This reference is kept on purpose: after the copy is published, its title is checked again to
  // show that the original was left alone.
  const edited = newest(demo);
  expect([edited.content.channel.name, ...imageNames(edited)]).toEqual([
    'Marktplatz',
    'b.png',
    'c.png',
  ]);

  await button(page, 'copy').click();
  await page.getByLabel('Create title here').fill('Second bike');
  await button(page, 'Publish post').click();
  await expect(page.getByRole('heading', { name: 'Second bike' })).toBeVisible();
  // `newest` now finds the copy, which must have taken over the pictures without their being
  // chosen again.
  expect(imageNames(newest(demo))).toEqual(['b.png', 'c.png']);
  expect(edited.content.title).toBe('Bike for sale');
  await expect(page.getByPlaceholder('Create comment')).toBeVisible();
});

test('a scheduled post waits among the unpublished ones', async ({ page, demo }) => {
  await begin(page, demo, 'Next year', 'anna');
  await page.getByRole('main').getByRole('button', { name: 'Settings' }).click();
  // The user empties a date and then does without it: that must not keep them from saving.
  await page.getByRole('radio', { name: 'scheduled', exact: true }).click();
  await page.getByRole('group', { name: 'Important from' }).getByText('Yes').click();
  // Waits for the suggested date before emptying the field; a suggestion that came later would
  // fill it again.
  await expect(page.getByLabel('Date')).not.toHaveValue('');
  await page.getByLabel('Date').fill('');
  await page.getByRole('radio', { name: 'No', exact: true }).first().click();
  // This date is emptied too, but stays switched on. So saving must be refused here, while the
  // emptied date that was switched off above must not matter.
  await page.getByRole('group', { name: 'Scheduled from' }).getByText('Yes').click();
  await expect(page.getByLabel('Date')).not.toHaveValue('');
  await page.getByLabel('Date').fill('');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('alert')).toContainText('valid date');
  // Next year's date lies in the future whenever the test runs, so the post stays unpublished.
  const year = new Date().getFullYear() + 1;
  await page.getByLabel('Date').fill(`${year}-07-01`);
  await page.getByLabel('Time').fill('08:30');
  await look(page, 'post-settings');
  await page.getByRole('button', { name: 'Save' }).click();
  await button(page, 'Publish post').click();

  await expect(page.getByText('Next year')).toBeVisible();
  const waiting = newsOf(demo.installation()).tab('unpublished', personOf(demo, 'anna'));
  const post = waiting.find(({ content }) => content.title === 'Next year');
  // 08:30 was entered and 06:30 UTC is expected, so the test needs a time zone that is two hours
  // ahead of UTC in July.
  expect(post?.content.publish_from).toBe(`${year}-07-01T06:30:00.000Z`);
});

test('a post is shared in another channel', async ({ page, demo }) => {
  const post = feedOf(demo, 'carla').find(
    ({ content, shared }) => content.channel.name === 'Kantine' && !shared,
  ) as Post;
  await openAs(page, demo, 'carla', `/news/detail/${post.id}`);
  await page.getByRole('button', { name: /^Share/ }).click();
  await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
  await page.getByLabel('Create title here').fill('Worth a look');
  await look(page, 'post-share');
  await button(page, 'Share post').click();

  await expect(page.getByRole('status')).toContainText('The post has been shared.');
  // `toBe` compares identity: the new post must refer to the very post that was shared, not to a
  // copy with equal content.
  expect(newest(demo).shared).toBe(post);
  await expect(page.getByRole('heading', { name: post.content.title, level: 2 })).toBeVisible();
});

test('a refused post says what is wrong with each field, however the server puts it', async ({
  page,
  demo,
}) => {
  await begin(page, demo, 'Half a thought');
  // The two fields report their errors in different forms, a list and a bare string. The list must
  // come out joined by a space, as 'Too short. Too dull.'
  const errors = { title: ['Too short.', 'Too dull.'], content: 'Missing.' };
  demo.addMishap({ path: '/news/posts/', method: 'POST', status: 400, body: { errors } });
  await button(page, 'Publish post').click();

  await expect(page.getByText('Too short. Too dull.')).toBeVisible();
  await expect(page.getByText('Missing.')).toBeVisible();
});

test('no way back loses a begun post without a question', async ({ page, demo }) => {
  await begin(page, demo, 'Half a thought');
  const question = page.getByRole('alertdialog');

  // `history.back()` in the page returns without waiting for a navigation, so the test can go on
  // to answer the question that holds the page.
  await page.evaluate(() => history.back());
  await question.getByRole('button', { name: 'No' }).click();
  await expect(page.getByLabel('Create title here')).toHaveValue('Half a thought');

  // The second way out is the editor's own button, this time answered with 'Yes', which must
  // really leave.
  await button(page, 'Cancel').click();
  await question.getByRole('button', { name: 'Yes' }).click();
  await expect(button(page, 'Create')).toBeVisible();
});

test('a push message that was chosen for one channel is not sent in another without any', async ({
  page,
  demo,
}) => {
  // Passes on the server's real list of channels but takes the additional permissions from
  // 'Freizeit'. It must be set up before `begin` opens the page, which may load the list at once.
  await page.route(/\/news\/channels\/$/, async (route) => {
    const response = await route.fetch();
    const channels = (await response.json()) as { name: string }[];
    const json = channels.map((channel) =>
      channel.name === 'Freizeit' ? { ...channel, additional_permissions: {} } : channel,
    );
    await route.fulfill({ response, json });
  });
  await begin(page, demo, 'Sledging', 'anna');
  await page.getByLabel('Select topic channel').selectOption({ label: 'Aktuell' });
  await page.getByRole('main').getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('group', { name: 'Push' }).getByRole('radio', { name: 'Yes' }).click();
  await button(page, /^Save/).click();

  // The push message was allowed and saved for 'Aktuell'. Going back to 'Freizeit', which has no
  // such permission here, must drop it, so the stored post has `push_messages: false`.
  await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
  await button(page, 'Publish post').click();

  await expect(page).toHaveURL(/#\/$/);
  expect(newest(demo).content).toMatchObject({ title: 'Sledging', push_messages: false });
});

test('a post that went out by e-mail is copied by somebody who may send none', async ({
  page,
  demo,
}) => {
  const post = feedOf(demo, 'bruno').find(
    ({ content, shared }) => content.channel.name === 'Kantine' && !shared,
  ) as Post;
  // The flag is set on the server before the page is opened, so Bruno's page loads a post that
  // went out by e-mail. His copy must not inherit it.
  post.content = { ...post.content, email_messages: true };
  await openInEnglish(page, demo, 'bruno', `/news/detail/${post.id}`);
  await button(page, 'copy').click();
  await page.getByLabel('Create title here').fill('Once more');

  await button(page, 'Publish post').click();

  await expect(page.getByRole('status')).toContainText('The adjustments have been saved.');
  expect(newest(demo).content).toMatchObject({ title: 'Once more', email_messages: false });
});
