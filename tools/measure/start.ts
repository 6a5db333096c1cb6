/*
 * Weighs the scripts of the sign-in page, then times the first post in the app, in a bare list and
 * in the app on a slow line. Each timing has a phone of its own, so nothing cached by one helps
 * the next. The bare list shows what the machine needs for the least page, and the app is judged
 * by its ratio to that.
 */
import type { Request } from '@playwright/test';

import { serveBareList } from './bare-list.ts';
import { median, type Phone, report, type Workshop } from './phone.ts';

const RUNS = 5;
/**
 * Throughput is given in bytes a second, hence the division: 1.6 Mbit are 200,000 bytes.
 */
const SLOW_LINE = {
  offline: false,
  latency: 150,
  downloadThroughput: 1_600_000 / 8,
  uploadThroughput: 750_000 / 8,
};
const TITLE = 'zen-base-list-post .title';

/** How much the app fetches at its start, and how soon it shows a post. */
export async function measureStart(workshop: Workshop): Promise<void> {
  const script = await workshop.withPhone(measureScript);
  report(
    'Script up to the sign-in page, in gzip',
    `${script.toFixed()} kB`,
    'under 200 kB',
    script < 200,
  );

  const bare = await serveBareList(workshop.demo, await workshop.address);
  const runs: { app: number; bare: number; slow: number }[] = [];
  // In turn, so that all are measured while the machine is equally busy.
  for (let run = 0; run < RUNS; run++) {
    runs.push({
      app: await workshop.withPhone((phone) => timeUntil(phone, TITLE, phone.open)),
      bare: await workshop.withPhone((phone) =>
        timeUntil(phone, 'h2', () => phone.page.goto(bare.address)),
      ),
      slow: await workshop.withPhone(async (phone) => {
        // The line has to be slow before the app is opened, or its first files would come at full
        // speed.
        await phone.session.send('Network.enable');
        await phone.session.send('Network.emulateNetworkConditions', SLOW_LINE);
        return timeUntil(phone, TITLE, phone.open);
      }),
    });
  }
  bare.server.close();
  const middle = (kind: keyof (typeof runs)[number]) =>
    Math.round(median(runs.map((run) => run[kind])));
  const ratio = middle('app') / middle('bare');
  report(
    `First post: ${middle('app')} ms, a bare list ${middle('bare')} ms`,
    `${ratio.toFixed(1)} times`,
    '2.5 times',
    ratio <= 2.5,
  );
  report(
    'First post at 150 ms and 1.6 Mbit/s',
    `${middle('slow')} ms`,
    'under 2500 ms',
    middle('slow') < 2500,
  );
}

/** In kB, as they cross the wire. */
async function measureScript({ page }: Phone): Promise<number> {
  const scripts: Request[] = [];
  // Listens before the page is opened, so that the first scripts count as well.
  page.on('request', (request) => request.resourceType() === 'script' && scripts.push(request));
  await page.goto('/');
  await page.getByRole('textbox').first().waitFor();
  // The sizes are those of the bodies as transferred, still compressed.
  const sizes = await Promise.all(scripts.map((request) => request.sizes()));
  return sizes.reduce((sum, { responseBodySize }) => sum + responseBodySize, 0) / 1000;
}

/** In milliseconds from the first request to the frame that shows the element. */
async function timeUntil(
  { page, slowDown }: Phone,
  selector: string,
  open: () => Promise<unknown>,
): Promise<number> {
  await slowDown();
  // Runs in the new document before the page's own scripts. The observer is called before the
  // browser paints the change, so the element has its mark in time for its first frame; marked
  // later, that frame would give no entry.
  await page.addInitScript((wanted) => {
    new MutationObserver((_, observer) => {
      const element = document.querySelector(wanted);
      if (element) {
        observer.disconnect();
        element.setAttribute('elementtiming', 'first');
      }
    }).observe(document, { childList: true, subtree: true });
  }, selector);
  await open();
  return page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        // The element may have been painted before this runs. With "buffered" the earlier entry is
        // still delivered; without it the promise could wait forever.
        new PerformanceObserver((list) =>
          resolve((list.getEntries()[0] as PerformanceEntry & { renderTime: number }).renderTime),
        ).observe({ type: 'element', buffered: true });
      }),
  );
}
