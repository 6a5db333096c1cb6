/*
 * Attaches documents to news posts and chat messages in the browser and follows the resulting
 * links back into the documents area. The two tests that send something new share one walk through
 * the picker, which chooses the folder "Handbuch" and the file "Protokoll.txt"; each then
 * downloads the file and opens the folder. The other two start from a demo post that already has
 * documents, and change or copy it in the demo's state before the page opens.
 */
import type { Page } from '@playwright/test';

import { docsOf, HOUSE_RULES_ID, WAGES_ID } from '../../demo/docs/story.ts';
import type { Post } from '../../demo/news/post.ts';
import { newsOf } from '../../demo/news/state.ts';
import { bubble, directChatOf } from '../chat/steps.ts';
import { button, expect, feedOf, look, personOf, test } from '../road.ts';
import { download, row, start, tick, title } from './steps.ts';

/** Picks a folder at the top, and a file inside another. */
async function pickDocuments(page: Page, picture: string): Promise<void> {
  const picker = page.locator('zen-base-attachment-picker');
  await button(page.locator('zen-base-attachment-bar'), 'Documents').click();
  await tick(picker, 'Handbuch').click();
  await row(picker, 'Vorlagen').click();
  await row(picker, 'Protokoll.txt').click();
  await look(page, picture, { givenColors: ['.author'] });
  // The folder was ticked before the walk into "Vorlagen", so coming back checks that the picker
  // keeps a choice made on another level.
  await button(picker, 'Back to "Documents"').click();
  await expect(tick(picker, 'Handbuch')).toBeChecked();
  // The label sums up the choice, so this match needs both the file from the lower level and the
  // folder from the top one.
  await button(picker, /A document, A folder/).click();
  await expect(picker).toBeHidden();
}

test('a post carries a file and a folder, which open from it', async ({ demo, page }) => {
  await start(page, demo, 'anna', '/news/create-post');
  await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
  await page.getByLabel('Create title here').fill('Zum Nachlesen');
  await page.getByLabel('Create post here').fill('Bitte anschauen.');
  await pickDocuments(page, 'docs-picker-post');
  await button(page, 'Publish post').click();
  // A function, because the poll has to search the feed anew until the post has arrived.
  const find = () => feedOf(demo, 'anna').find(({ content }) => content.title === 'Zum Nachlesen');
  await expect.poll(find).toBeDefined();
  await expect(page).not.toHaveURL(/create-post/);

  await page.goto(`/#/news/detail/${find()?.id}`);
  const links = page.locator('zen-base-post-links');
  expect(String(await download(links.getByRole('link', { name: 'Protokoll.txt' })))).toContain(
    'Traktandum',
  );
  await links.getByRole('link', { name: 'Handbuch' }).click();
  await expect(title(page)).toHaveText('Handbuch');
});

test('a post shows each reader what has become of its documents', async ({ demo, page }) => {
  const post = feedOf(demo, 'carla').find(({ content }) => content.links.documents.length);
  // The file is renamed behind the post's back, so the new name can only come from the documents
  // themselves. Without such a file the change would go into a throwaway object, and the box below
  // would not be found.
  Object.assign(docsOf(demo.installation()).files.get(HOUSE_RULES_ID) ?? {}, {
    name: 'Regeln.pdf',
  });
  await start(page, demo, 'carla', `/news/detail/${post?.id}`);

  const documents = page.locator('zen-base-link-box', { hasText: 'Regeln.pdf' }).first();
  // A list demands exactly these four entries in this order. The last two are only told about,
  // which leaves two links.
  await expect(documents.getByRole('listitem')).toHaveText([
    /Regeln/,
    /Vorlagen/,
    /permission/,
    /exist/,
  ]);
  await expect(documents.getByRole('link')).toHaveCount(2);
});

test('an edit keeps the links that its author cannot open, and drops those she takes out', async ({
  demo,
  page,
}) => {
  const news = newsOf(demo.installation());
  const { content } = feedOf(demo, 'carla').find(
    (one) => one.content.links.documents.length,
  ) as Post;
  const channel = news.channels.find(({ name }) => name === 'Freizeit') ?? content.channel;
  const post = news.add({ ...content, channel }, personOf(demo, 'carla'));
  await start(page, demo, 'carla', `/news/detail/${post.id}`);
  await button(page, 'Edit').click();
  await button(page, /Remove.*Vorlagen/).click();
  await button(page, /Remove.*Ausflug/).click();
  await button(page, /^Save/).click();

  // "Löhne" is closed to Carla, yet her edit must not lose it. Of the four documents, only this
  // folder and the house rules remain.
  const documents = [
    { type: 'file', id: HOUSE_RULES_ID },
    { type: 'folder', id: WAGES_ID },
  ];
  // The poll reads the very object that `add` returned, so it relies on the demo saving the edit
  // into it.
  await expect.poll(() => post.content.links).toEqual({ ...content.links, documents, polls: [] });
});

test('a chat message carries a file and a folder, which open from it', async ({ demo, page }) => {
  await start(page, demo, 'carla', `/chat/chat/${directChatOf(demo, 'carla', 'bruno').id}`);
  await page.getByRole('button', { name: 'Attachments' }).click();
  await pickDocuments(page, 'docs-picker-chat');
  await button(page, 'Send').click();

  const sent = bubble(page, 'Protokoll.txt');
  expect(String(await download(sent.getByText('Protokoll.txt')))).toContain('Traktandum');
  await sent.getByRole('link', { name: 'Handbuch' }).click();
  await expect(title(page)).toHaveText('Handbuch');
});
