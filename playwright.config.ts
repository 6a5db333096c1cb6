import { defineConfig } from '@playwright/test';

import { LIGHT_BROWSER } from './tools/browsers.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  // A road that works only now and then has a fault; it is not tried again.
  retries: 0,
  reporter: 'list',
  // Time for a busy machine; what is there sooner is not waited for.
  timeout: 60_000,
  expect: { timeout: 15_000 },
  use: {
    launchOptions: {
      executablePath: LIGHT_BROWSER,
      // A microphone that beeps, and needs nobody's consent.
      args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
    },
    locale: 'en-GB',
    timezoneId: 'Europe/Zurich',
    viewport: { width: 390, height: 844 },
    // Lays pages out as a phone does. A road on a desktop's screen switches it off.
    isMobile: true,
    hasTouch: true,
    // A trace doubles the work of every road; `--trace on` records one when it is needed.
    screenshot: 'only-on-failure',
  },
});
