/*
 * Plays the native side of an Android app inside a Playwright page. An init script puts a fake
 * bridge on window, and the phone's state lives on that same window: the app's message handler, a
 * waiting start message and the badge. The exported functions reach into the page to change or
 * read this state, which begins anew with each page load.
 */
import type { Page } from '@playwright/test';

import type { PushMessage } from '../src/app/core/bridge/native-bridge.ts';
import { test } from './road.ts';

interface Phone {
  /**
   * This is the app's own handler, so it exists only once the app has called onBackgroundMessage.
   */
  tapMessage: (message: PushMessage) => void;
  startMessage?: PushMessage;
  iconBadge?: number;
}

/** Runs the roads of the file or group on an Android phone, whose native side they play. */
export function useAndroid(): void {
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/140.0 Mobile' });
  test.beforeEach(({ page }) => playNativeSide(page));
}

async function playNativeSide(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const phone = window as unknown as Phone;
    // Stays pending for good: a bridge call that gets this neither succeeds nor fails.
    const never = () => new Promise<never>(() => undefined);
    window.nativeBridge = {
      platformId: 'android',
      device: { uuid: 'phone-1', platform: 'Android' },
      badge: {
        // The assignment yields the count, so setting 3 stores 3 as iconBadge and reports 3 as the
        // success.
        set: (count, success) => success((phone.iconBadge = count)),
        increase: never,
        decrease: never,
        get: never,
      },
      push: {
        onBackgroundMessage: (handler) => {
          phone.tapMessage = handler;
          // A start message is handed over during registration, since its tap came before the app
          // could listen.
          if (phone.startMessage) {
            handler(phone.startMessage);
          }
        },
        onMessage: () => undefined,
        requestPermission: never,
        getToken: never,
        onTokenRefresh: never,
        deleteToken: never,
      },
    };
    // Deferred scripts have run by now, so listeners they added for deviceready hear it.
    document.addEventListener('DOMContentLoaded', () =>
      document.dispatchEvent(new Event('deviceready')),
    );
  });
}

export function tapMessage(page: Page, message: PushMessage): Promise<void> {
  return page.evaluate((tapped) => (window as unknown as Phone).tapMessage(tapped), message);
}

/** The app that is opened next was started by a tap on the message. */
export async function startByMessage(page: Page, message: PushMessage): Promise<void> {
  // Init scripts take effect from the next load on, so this has to be called before the app is
  // opened.
  await page.addInitScript((tapped) => {
    (window as unknown as Phone).startMessage = tapped;
  }, message);
}

export async function pressBack(page: Page): Promise<void> {
  await page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
}

/** The number on the app's icon. */
export function iconBadge(page: Page): Promise<number | undefined> {
  return page.evaluate(() => (window as unknown as Phone).iconBadge);
}
