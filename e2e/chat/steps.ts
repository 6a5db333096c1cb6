import type { Locator, Page } from '@playwright/test';

import { type Chat, chatStateOf } from '../../demo/chat/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { button, expect, look, openAs, personOf, speakEnglish } from '../road.ts';

/** One red pixel. */
const PNG =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP4z8DwHwAFAAH/VscvDQAAAABJRU5ErkJggg==';

export function picture(name: string) {
  return { name, mimeType: 'image/png', buffer: Buffer.from(PNG, 'base64') };
}

export function groupOf(demo: DemoServer, title: string): Chat {
  return [...chatStateOf(demo.installation()).chats].find((chat) => chat.title === title) as Chat;
}

export function directChatOf(demo: DemoServer, one: string, other: string): Chat {
  return chatStateOf(demo.installation()).directChat(personOf(demo, one), personOf(demo, other));
}

/** Somebody writes from a phone of their own. */
export function say(demo: DemoServer, chat: Chat, username: string, text: string) {
  return chatStateOf(demo.installation()).write(chat, personOf(demo, username), { text });
}

/** Opens a page in English, with a clock that a road can put forward. */
export async function start(page: Page, demo: DemoServer, username: string, at: Chat | string) {
  speakEnglish(demo, username);
  await page.clock.install();
  await openAs(page, demo, username, typeof at === 'string' ? at : `/chat/chat/${at.id}`);
}

/** For a second window. The app starts anew, since it can't stop a timer of the real clock after that. */
export async function withClock(page: Page): Promise<Page> {
  const address = page.url();
  await page.goto('/media/logo.svg');
  await page.clock.install();
  await page.goto(address);
  return page;
}

/** Lets the page's timers fire until it shows the text. */
export async function pollFor(page: Page, shown: Locator, time = 5000): Promise<void> {
  await expect(async () => {
    await page.clock.fastForward(time);
    await expect(shown).toBeVisible({ timeout: 2000 });
  }).toPass();
}

export function row(page: Page, text: string): Locator {
  return page.locator('zen-chat-list-item', { hasText: text });
}

export function bubble(page: Page, text: string | RegExp): Locator {
  return page.locator('[data-id] > zen-chat-message', { hasText: text });
}

export function field(page: Page): Locator {
  return page.getByPlaceholder('Answer');
}

/** Not that of the chat list, which still stands there a moment after the tap. */
export function pickerSearch(page: Page): Locator {
  return page.locator('zen-base-search-input:not(zen-chat-search-bar *)').getByRole('searchbox');
}

export function chatBadge(page: Page): Locator {
  return page.locator('zen-base-navigation-item', { hasText: 'Chat' }).getByText(/^\d+$/);
}

export async function write(page: Page, text: string): Promise<void> {
  await field(page).fill(text);
  await button(page, 'Send').click();
}

export async function choose(page: Page, text: string, option: string | RegExp): Promise<void> {
  await bubble(page, text).last().getByRole('button', { name: 'Message options' }).click();
  await page.locator('zen-chat-message-options').getByRole('button', { name: option }).click();
}

/** The colours of the names follow from the chat's time, and the grey of a highlight is given, too. */
export function lookAt(page: Page, name: string): Promise<void> {
  return look(page, `chat-${name}`, { givenColors: ['.author', '.highlighted'] });
}
