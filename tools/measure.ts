// Measures how quick the built app is on a slow phone, beside a bare list of the same posts: times
// drift with the machine, so only figures of one run compare.
import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { brotliCompressSync } from 'node:zlib';

import { type CDPSession, chromium, type Page } from '@playwright/test';

import { newsOf } from '../demo/news/state.ts';
import { DemoServer } from '../demo/server.ts';
import { openAs } from '../e2e/road.ts';

const POSTS = 1000;
/**
 * Has to be what a feed holds before `loadAll` runs, because the heap is divided by the posts that
 * came after these. The bare list also answers in steps of this size.
 */
const PAGE_SIZE = 20;
/**
 * Odd, as is the number below, so that the median is a value that was really measured.
 */
const RUNS = 5;
const SCROLL_RUNS = 3;
/**
 * How many times slower the processor is made.
 */
const SLOWNESS = 4;
const PHONE = { viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, hasTouch: true };
/** Pixels a millisecond: more than two screens a second. */
const SPEED = 2;
/**
 * Milliseconds. At the speed above, this covers 4000 × 2 = 8000 pixels, so a list must be longer
 * than that to keep moving until the end.
 */
const SCROLL_TIME = 4000;

/**
 * What the measurements need to know of a page, so that the same code can measure both: the
 * selector of the element that scrolls, the selector of a post's title, and how to get there.
 */
interface Feed {
  readonly list: string;
  readonly title: string;
  open(page: Page): Promise<unknown>;
}

/**
 * Frames are those of one second, and the heap is in kB for each post loaded later.
 */
interface Scrolling {
  readonly frames: number;
  readonly heap: number;
}

const demo = new DemoServer({ posts: POSTS });
/**
 * Must be known before the bare list is opened, since `answerBare` builds the addresses of the
 * pictures from it.
 */
const baseURL = await demo.listen();
const bareServer = createServer(({ url }, response) => response.end(answerBare(url ?? '')));
// Port 0 lets the system choose a free one, which can be read only once the server listens.
await new Promise<void>((resolve) => bareServer.listen(0, '127.0.0.1', resolve));
const bareAddress = `http://127.0.0.1:${(bareServer.address() as AddressInfo).port}/`;
const browser = await chromium.launch({
  executablePath: readFileSync('node_modules/.chromium-path', 'utf8'),
});

const APP: Feed = {
  list: 'zen-base-channel-item-list',
  title: 'zen-base-list-post .title',
  open: (page) => openAs(page, demo, 'anna'),
};
const BARE: Feed = { list: 'main', title: 'h2', open: (page) => page.goto(bareAddress) };

// One measurement after the other, since two at once would share the processor and slow each
// other. The servers and the browser are closed even after a failure; left open, they would keep
// the process from ending.
try {
  const script = await measureScript();
  const firstPosts = await alternate(RUNS, measureFirstPost);
  const scrollings = await alternate(SCROLL_RUNS, measureScrolling);
  // The pairs from `alternate` hold the app first and the bare list second, which is the order of
  // these columns.
  const rows = [
    ['', 'Zentory', 'Bare list'],
    ['First post on the screen', ...firstPosts.map((times) => `${median(times).toFixed()} ms`)],
    [
      `Frames a second while scrolling ${POSTS} posts`,
      ...scrollings.map((runs) => median(runs.map(({ frames }) => frames)).toFixed()),
    ],
    [
      'Heap for each loaded post',
      ...scrollings.map((runs) => `${median(runs.map(({ heap }) => heap)).toFixed(1)} kB`),
    ],
    ['Script up to the sign-in page, compressed', `${script.toFixed()} kB`, ''],
  ];
  for (const [name = '', ...figures] of rows) {
    console.log(name.padEnd(44) + figures.map((figure) => figure.padStart(12)).join(''));
  }
} finally {
  await browser.close();
  await demo.close();
  bareServer.close();
}

/** Measures the app and the bare list in turn, so that both have the same weather. */
async function alternate<T>(
  runs: number,
  measure: (feed: Feed) => Promise<T>,
): Promise<[T[], T[]]> {
  // The app's results come first, then those of the bare list.
  const results: [T[], T[]] = [[], []];
  for (let run = 0; run < runs; run++) {
    results[0].push(await measure(APP));
    results[1].push(await measure(BARE));
  }
  return results;
}

/**
 * Sorts a copy by number: 30, 10, 20 becomes 10, 20, 30, and index 1 gives 20. An even count gives
 * the upper of the two in the middle, and no values give NaN.
 */
function median(values: readonly number[]): number {
  return values.toSorted((left, right) => left - right)[Math.floor(values.length / 2)] ?? NaN;
}

/** Each phone begins with an empty cache. */
async function withPhone<T>(use: (page: Page, session: CDPSession) => Promise<T>): Promise<T> {
  // A new context shares neither cache nor storage with the one before. If the measurement throws,
  // closing the browser at the end closes this one too.
  const context = await browser.newContext({ ...PHONE, baseURL });
  const page = await context.newPage();
  const result = await use(page, await context.newCDPSession(page));
  await context.close();
  return result;
}

/** In kB. */
function measureScript(): Promise<number> {
  return withPhone(async (page) => {
    const bodies: Promise<Buffer>[] = [];
    // Listens before the page is opened, or the first scripts would be missed. The bodies are
    // gathered as promises, and awaited once the sign-in page is there.
    page.on('response', (response) => {
      if (response.request().resourceType() === 'script') {
        bodies.push(response.body());
      }
    });
    await page.goto('/');
    await page.getByRole('textbox').first().waitFor();
    // Compressed here, so that the figure does not depend on how the demo server sends the
    // scripts.
    const sizes = (await Promise.all(bodies)).map((body) => brotliCompressSync(body).length);
    return sizes.reduce((sum, size) => sum + size, 0) / 1000;
  });
}

/** In milliseconds from the first request to the frame that shows the title. */
function measureFirstPost(feed: Feed): Promise<number> {
  return withPhone(async (page, session) => {
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWNESS });
    // Must be in place before the page opens. The observer is called before the next frame is
    // painted, so the title gets its mark in time for the browser to note when it is first drawn.
    await page.addInitScript((selector) => {
      new MutationObserver((_, observer) => {
        const title = document.querySelector(selector);
        if (title) {
          observer.disconnect();
          title.setAttribute('elementtiming', 'first-post');
        }
      }).observe(document, { childList: true, subtree: true });
    }, feed.title);
    await feed.open(page);
    return page.evaluate(
      () =>
        new Promise<number>((resolve) => {
          // The title may have been painted before this runs; `buffered` hands over the entry
          // noted earlier.
          new PerformanceObserver((list) =>
            resolve((list.getEntries()[0] as PerformanceEntry & { renderTime: number }).renderTime),
          ).observe({ type: 'element', buffered: true });
        }),
    );
  });
}

function measureScrolling(feed: Feed): Promise<Scrolling> {
  return withPhone(async (page, session) => {
    await feed.open(page);
    await page.locator(feed.title).first().waitFor();
    // Lets what the first posts still bring settle, so that it does not count as growth below.
    await page.waitForTimeout(1000);
    const before = await heapOf(session);
    // Only the function's source goes to the page, so `loadAll` and `countFrames` can use nothing
    // of this module but what they are given.
    await page.evaluate(loadAll, feed.list);
    // The first 20 posts are already in `before`, so the growth is shared among 980: 4,900,000
    // bytes would be 5 kB for each.
    const heap = ((await heapOf(session)) - before) / (POSTS - PAGE_SIZE) / 1000;
    // Slowed only now: loading all posts is not what is timed, and the scrolling should meet a
    // list that is already complete.
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWNESS });
    const scroll = { list: feed.list, speed: SPEED, time: SCROLL_TIME };
    return { heap, frames: await page.evaluate(countFrames, scroll) };
  });
}

async function heapOf(session: CDPSession): Promise<number> {
  // Without this, garbage that waits to be collected would count as memory of the posts.
  await session.send('HeapProfiler.collectGarbage');
  return (await session.send('Runtime.getHeapUsage')).usedSize;
}

/** Runs in the page: goes to the end until no more posts come, and back to the top. */
async function loadAll(selector: string): Promise<void> {
  const list = document.querySelector(selector) as Element;
  // Each pass jumps to the end and waits up to 50 × 20 ms, a second, for the list to grow. If it
  // doesn't, the height equals `scrollHeight` and the loop ends.
  for (let height = 0; height < list.scrollHeight;) {
    height = list.scrollHeight;
    list.scrollTop = height;
    for (let wait = 0; wait < 50 && height === list.scrollHeight; wait++) {
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
  }
  list.scrollTop = 0;
  await new Promise((resolve) => setTimeout(resolve, 500));
}

/** Runs in the page, and gives the frames of a second. */
async function countFrames(scroll: { list: string; speed: number; time: number }): Promise<number> {
  const list = document.querySelector(scroll.list) as Element;
  const start = performance.now();
  let frames = 0;
  for (let time = 0; time < scroll.time; time = performance.now() - start) {
    // The position follows the clock and not the count of frames: after 100 ms it is 200 pixels,
    // however few frames were drawn. A slow page thus has the same way to go, in larger jumps.
    list.scrollTop = time * scroll.speed;
    await new Promise(requestAnimationFrame);
    frames++;
  }
  return frames / (scroll.time / 1000);
}

/** A page without a framework that loads the same posts in the same steps. */
function answerBare(url: string): string {
  if (url !== '/') {
    const administrator = demo.installation().people[0];
    const posts = administrator ? newsOf(demo.installation()).tab('all', administrator) : [];
    // `/40` gives the posts 40 to 59. Past the end the answer is an empty list, at which the page
    // stops asking; a path that is no number gives an empty list too.
    const start = Number(url.slice(1));
    return JSON.stringify(
      posts.slice(start, start + PAGE_SIZE).map(({ content, created_at }) => ({
        title: content.title,
        date: created_at.slice(0, 10),
        picture: new URL(content.images[0]?.url ?? '/media/logo.svg', baseURL),
      })),
    );
  }
  // Asks for more within 350 pixels of the end. The fixed height of the items keeps the list from
  // shifting when the lazy pictures arrive.
  return `<!doctype html>
    <meta name="viewport" content="width=device-width">
    <style>
      body { margin: 0 }
      main { height: 100vh; overflow: auto }
      ul { display: grid; grid-template-columns: 1fr 1fr; gap: 10px; padding: 10px; margin: 0 }
      li { height: 237px; list-style: none }
      img { width: 100%; aspect-ratio: 16 / 9 }
      h2 { margin: 0; font-size: 1rem }
    </style>
    <main><ul></ul></main>
    <script>
      const main = document.querySelector('main');
      const posts = [];
      let isLoading = false;
      async function load() {
        if (isLoading || main.scrollTop < main.scrollHeight - main.clientHeight - 350) return;
        isLoading = true;
        const page = await (await fetch('/' + posts.length)).json();
        posts.push(...page);
        document.querySelector('ul').append(...page.map(({ title, date, picture }) => {
          const item = document.createElement('li');
          const image = Object.assign(new Image(), { loading: 'lazy', src: picture });
          const heading = document.createElement('h2');
          heading.textContent = title;
          item.append(image, date, heading);
          return item;
        }));
        isLoading = !page.length;
      }
      main.addEventListener('scroll', load);
      load();
    </script>`;
}
