import type { Page } from '@playwright/test';

import { test } from './road.ts';

/** Lets the tests of the group run in the native shell of an Android phone. */
export function useAndroid(): void {
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/140.0 Mobile' });
  test.beforeEach(({ page }) =>
    page.addInitScript(() => {
      window.nativeBridge = { platformId: 'android', device: { uuid: '1', platform: 'Android' } };
      document.addEventListener('DOMContentLoaded', () =>
        document.dispatchEvent(new Event('deviceready')),
      );
    }),
  );
}

export async function pressBack(page: Page): Promise<void> {
  await page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
}
