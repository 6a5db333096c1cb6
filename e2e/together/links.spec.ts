/*
 * Attaches folders, forms and polls to a post, a chat message and an event, and then follows each
 * link from the place where it is shown. A table says how each of them is begun, sent and found
 * again, and one test body does the attaching and the following. A second test opens addresses
 * that lead to nothing or that the user may not see, and expects words instead of a blank page.
 */
import type { Page } from '@playwright/test';

import type { DemoServer } from '../../demo/server.ts';
import { templateOf } from '../forms/steps.ts';
import { pollOf } from '../polls/steps.ts';
import { button, chooseTab, expect, test } from '../road.ts';
import { goTo, objectsOf, openUntranslated, shown } from './steps.ts';

/**
 * The entry names the button in the attachment bar, the title is what one picks and later taps,
 * and the last is a text that shows only when the link has led to its target.
 */
const FOLDER = { entry: 'Documents', title: 'Vorlagen', opened: 'Briefpapier.pdf' };
const FORM = {
  entry: 'Forms',
  title: 'Schadenmeldung',
  opened: 'Fill in template',
};
const POLL = {
  entry: 'Poll',
  title: 'Was soll die Kantine',
  opened: 'Was isst du gern?',
};

/** Each `send` ends with the new object in sight. */
const CARRIERS = [
  {
    name: 'a post',
    links: [FORM, POLL],
    begin: async (page: Page) => {
      await goTo(page, '/news/create-post');
      await page.getByLabel('Select topic channel').selectOption({ label: 'Freizeit' });
      await page.getByLabel('Create title here').fill('See these');
    },
    // Publishing leaves the post in a list, so it is opened by its title to bring its links into
    // sight.
    send: async (page: Page) => {
      await button(page, 'Publish post').click();
      await button(page, 'See these').click();
    },
    holder: 'zen-base-post-links',
  },
  {
    name: 'a chat message',
    links: [FORM],
    begin: (page: Page, demo: DemoServer) => goTo(page, objectsOf(demo).chat.path),
    // The message keeps its attachment bar behind this button, so it is pressed again before each
    // link. The other carriers have no such step and skip it.
    unfold: (page: Page) => page.getByRole('button', { name: /Attachments/ }).click(),
    send: (page: Page) => button(page, 'Send').click(),
    holder: 'zen-chat-message-links',
  },
  {
    name: 'an event',
    links: [FOLDER, FORM, POLL],
    begin: async (page: Page) => {
      await goTo(page, '/timeline');
      await chooseTab(page, 'Team Büro');
      await button(page, 'Create').click();
      await page.getByLabel('Title*').fill('See these');
    },
    send: (page: Page) => page.locator('zen-timeline-event-create .foot button').click(),
    holder: 'zen-timeline-event-attachments',
  },
];

for (const { name, links, begin, unfold, send, holder } of CARRIERS) {
  test(`what is attached to ${name} opens from there`, async ({ page, demo }) => {
    // Looks only inside the element that holds the links, as the same title may also stand
    // elsewhere on the page.
    const link = (title: string) => page.locator(holder).getByText(title);
    await openUntranslated(page, demo, 'carla', '/favorites');
    await begin(page, demo);
    // One kind is picked and applied before the next begins, since the bar's button opens a picker
    // for that kind alone.
    for (const { entry, title } of links) {
      await unfold?.(page);
      await page.locator('zen-base-attachment-bar').getByRole('button', { name: entry }).click();
      const picker = page.locator('zen-base-attachment-picker');
      // A tap on a folder would open it.
      await (
        entry === FOLDER.entry
          ? picker.getByRole('checkbox', { name: title })
          : picker.getByText(title)
      ).click();
      await picker.locator('.apply').click();
    }
    await send(page);

    // Going back has to show the carrier again with its links, or the next title would not be
    // found. This also covers the way back from each target.
    for (const { title, opened } of links) {
      await link(title).click();
      await expect(shown(page, opened)).toBeVisible();
      await page.goBack();
    }
  });
}

test('a link to what is gone or forbidden says so', async ({ page, demo }) => {
  const wentWrong = 'something went wrong';
  await openUntranslated(page, demo, 'carla', '/favorites');
  // The constant keeps each pair as a path and a text or pattern. Without it both would merge into
  // one type, and a pattern could not be told from a path.
  for (const [path, text] of [
    ['/forms/menu/999', 'Template not found'],
    [`/forms/menu/${templateOf(demo, 'Schlüssel bestellen').id}`, 'you do not have permission'],
    ['/forms/fills/1/999', /not found|went wrong/],
    ['/polls/detail/999', 'does not exist any more'],
    [`/polls/detail/${pollOf(demo, 'Ideen').id}`, 'you may not open it'],
    ['/timeline/detail/999', 'Nothing was found'],
    ['/chat/chat/999', wentWrong],
    ['/news/detail/999', wentWrong],
    ['/documents/999', 'This folder does not exist'],
    ['/documents/2', 'you may not open it'],
  ] as const) {
    await test.step(path, async () => {
      // Each address starts from the favourites once they can be used again, and the text must not
      // be there yet. Two neighbours in the list expect the same words, so a message left over
      // from the chat could otherwise pass for the one of the news.
      await expect(page.locator('zen-base-favorites:not([inert])')).toBeAttached();
      await expect(page.getByText(text)).toHaveCount(0);
      await goTo(page, path);
      // The words may stand in more than one place, and one that can be seen is enough.
      await expect(page.getByText(text).first()).toBeVisible();
      await goTo(page, '/favorites');
    });
  }
});
