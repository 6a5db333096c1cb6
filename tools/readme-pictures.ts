// Takes the pictures of the README from the built app, with the demo company, into `docs/pictures/`.
import { mkdirSync, writeFileSync } from 'node:fs';

import { chromium, type Page } from '@playwright/test';

import { DemoServer } from '../demo/server.ts';
import { groupOf } from '../e2e/chat/steps.ts';
import { addDraft, field, goOn, pathOf } from '../e2e/forms/steps.ts';
import { settle, watchLoading } from '../e2e/look.ts';
import { pollOf } from '../e2e/polls/steps.ts';
import { openAs, personOf } from '../e2e/road.ts';
import { LIGHT_BROWSER } from './browsers.ts';

/**
 * Relative to the working directory, so the script has to be run from the root of the repository.
 */
const FOLDER = 'docs/pictures';
const PHONE = {
  viewport: { width: 390, height: 844 },
  hasTouch: true,
  locale: 'en-GB',
  timezoneId: 'Europe/Zurich',
};
/** Sharp on a dense screen at the third of a page that a README gives it. */
const SCALE = 1.5;
/**
 * A larger picture ends the script before it is written. Those taken earlier stay in the folder.
 */
const MOST_BYTES = 60_000;

interface Picture {
  readonly name: string;
  readonly username: string;
  /**
   * Called before the page is opened, and may change the demo: the form's path comes from a draft
   * that is added for it.
   */
  readonly path: (demo: DemoServer) => string;
  /**
   * Brings the opened page into the state to be shown.
   */
  readonly prepare?: (page: Page) => Promise<void>;
}

const PICTURES: readonly Picture[] = [
  { name: 'feed', username: 'carla', path: () => '/' },
  {
    name: 'chat',
    username: 'carla',
    path: (demo) => `/chat/chat/${groupOf(demo, 'Werkstatt & Laden').id}`,
  },
  { name: 'timeline', username: 'carla', path: () => '/timeline' },
  {
    name: 'form',
    username: 'carla',
    path: (demo) => pathOf(addDraft(demo, 'Schadenmeldung')),
    prepare: async (page) => {
      await goOn(page, 1);
      await field(page, 'Was ist passiert?')
        .getByRole('textbox')
        .fill('A pallet tipped over at gate 2. Nobody was hurt.');
      const moment = field(page, 'Zeitpunkt');
      await moment.getByLabel('Date').fill('2026-03-05');
      await moment.getByLabel('Time').fill('14:45');
      // Takes the focus from the last field, so that the picture doesn't show it being edited.
      await moment.getByLabel('Time').blur();
    },
  },
  {
    name: 'poll',
    username: 'bruno',
    path: (demo) => `/polls/analyze/${pollOf(demo, 'Was soll die Kantine').id}`,
    prepare: (page) => page.locator('zen-base-pages-navigator button', { hasText: '1' }).click(),
  },
];

/** Playwright itself writes no WebP. */
async function photograph(page: Page): Promise<Buffer> {
  const session = await page.context().newCDPSession(page);
  // The clip is the phone's screen in CSS pixels. Its scale of 1 adds no enlargement, since the
  // sharpness is set for the whole browser at its launch.
  const { data } = await session.send('Page.captureScreenshot', {
    format: 'webp',
    quality: 75,
    clip: { x: 0, y: 0, ...PHONE.viewport, scale: 1 },
  });
  return Buffer.from(data, 'base64');
}

const demo = new DemoServer();
const baseURL = await demo.listen();
const browser = await chromium.launch({
  executablePath: LIGHT_BROWSER,
  args: [`--force-device-scale-factor=${SCALE}`],
});
mkdirSync(FOLDER, { recursive: true });
try {
  for (const { name, username, path, prepare } of PICTURES) {
    // Set before the page is opened, so that the app starts in English.
    personOf(demo, username).language = 'en';
    // A page made by the browser itself has its own context, so carla's session doesn't carry over
    // to bruno's picture.
    const page = await browser.newPage({ ...PHONE, baseURL });
    // Begins to watch before there is anything to load. The function it gives is awaited twice,
    // because the preparation can make the page load more.
    const loaded = watchLoading(page);
    await openAs(page, demo, username, path(demo));
    await loaded();
    await prepare?.(page);
    await loaded();
    await page.evaluate(settle);
    const picture = await photograph(page);
    if (picture.length > MOST_BYTES) {
      throw new Error(`the picture "${name}" has ${picture.length} bytes`);
    }
    writeFileSync(`${FOLDER}/${name}.webp`, picture);
    console.log(`${FOLDER}/${name}.webp: ${Math.round(picture.length / 1000)} kB`);
    await page.close();
  }
} finally {
  // Reached after a failure, too, so that neither the browser nor the server keeps running.
  await browser.close();
  await demo.close();
}
