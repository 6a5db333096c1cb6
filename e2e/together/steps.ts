/*
 * Moves about in the running app and names what should be seen there. Locators are built from a
 * page when they are needed, while the objects are looked up in the demo's state, so their ids and
 * titles fit the server at hand.
 */
import type { Locator, Page } from '@playwright/test';

import type { DemoServer } from '../../demo/server.ts';
import { directChatOf } from '../chat/steps.ts';
import { pathOf, requestIn } from '../forms/steps.ts';
import { feedOf, openInEnglish, personOf } from '../road.ts';

/** The first place in sight at which the text stands. */
export function shown(page: Page, text: string): Locator {
  return page.getByText(text).filter({ visible: true }).first();
}

/**
 * The label matches any part of the text, whatever its case: "Poll" would find "Polls" as well.
 */
export function navigationItem(page: Page, label: string): Locator {
  return page.locator('zen-base-navigation-item', { hasText: label });
}

/**
 * The person is changed before the app opens, so that it starts with the translation unset.
 */
export function openUntranslated(page: Page, demo: DemoServer, username: string, path = '/') {
  personOf(demo, username).language_automated_translation = null;
  return openInEnglish(page, demo, username, path);
}

/** Follows a link inside the running app. */
export async function goTo(page: Page, path: string): Promise<void> {
  // Returns as soon as the hash is set, without waiting for the new page, so callers must wait for
  // a sign of it. Setting the hash that already stands triggers no navigation.
  await page.evaluate((hash) => (location.hash = hash), path);
}

/** One object of each kind that Carla may open, and what tells that it is open. */
export function objectsOf(demo: DemoServer) {
  // Takes the first post in Carla's feed that is not shared and has comment options, because a
  // comment is begun on it.
  const post = feedOf(demo, 'carla').find(
    ({ shared, content }) => !shared && content.comment_options,
  );
  const chat = directChatOf(demo, 'carla', 'anna');
  const fill = requestIn(demo, 'review');
  return {
    post: {
      message: { context: 'zentory_news.post', id: post?.id },
      title: post?.content.title ?? '',
      path: `/news/detail/${post?.id}`,
      // Searches within an article, so the same title elsewhere does not count, and takes the
      // first match because an assertion on one element fails when several are found.
      sign: (page: Page) =>
        page
          .getByRole('article')
          .getByText(post?.content.title ?? '')
          .first(),
    },
    chat: {
      message: { context: 'zentory_chat.chat', id: chat.id },
      path: `/chat/chat/${chat.id}`,
      sign: (page: Page) => page.locator('zen-chat').getByText('hast du am Montag Zeit'),
    },
    poll: {
      message: { context: 'zentory_poll.poll', id: 1 },
      path: '/polls/detail/1',
      sign: (page: Page) => page.getByText('Wohin möchtest du?'),
    },
    fill: {
      message: { context: 'zentory_forms.formfill', form_id: fill.template.id, id: fill.id },
      path: pathOf(fill),
      sign: (page: Page) => page.getByText('Ist das mit dem Team besprochen?'),
    },
    timeslot: {
      message: { context: 'zentory_timeline.timeslot', id: 1 },
      path: '/timeline/detail/1',
      sign: (page: Page) => page.getByText('Wir feiern bei jedem Wetter.'),
    },
  };
}

/** The pages of the navigation, each with something that the server sends for it. */
export const MAIN_PAGES = [
  { label: 'Chat', path: '/chat', text: 'Werkstatt & Laden' },
  { label: 'Timeline', path: '/timeline', text: 'Inventur' },
  { label: 'Contacts', path: '/contacts', text: 'Bruno Favre' },
  { label: 'Polls', path: '/polls', text: 'Wohin geht der nächste Ausflug?' },
  { label: 'Forms', path: '/forms', text: 'Ferienantrag' },
  { label: 'Documents', path: '/documents', text: 'Vorlagen' },
  { label: 'Start', path: '/', text: 'Kantine' },
] as const;
