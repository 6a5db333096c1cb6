/*
 * Walks the open app through its pages for a simulated day and compares the heap before and after.
 * The clock is replaced before the app opens, so that its timers follow the jumps, and a step ends
 * when no request is under way. The heap is first read after a whole round, so what the first
 * visits load doesn't count as growth.
 */
import { type Phone, report } from './phone.ts';

const PAGES = [
  '/chat',
  '/timeline',
  '/contacts',
  '/forms',
  '/polls',
  '/documents',
  '/settings',
  '/',
];
const ROUNDS = 200 / PAGES.length;
const DAY = 86_400_000;
/** The clock jumps by this much, and every timer that is due runs once. */
const STEP = 5 * 60_000;

/** Whether the app grows while it stays open. */
export async function measureHeap({ open, page, session }: Phone): Promise<void> {
  let running = 0;
  page.on('request', () => running++);
  page.on('requestfinished', () => running--);
  page.on('requestfailed', () => running--);
  const settle = async (time: number) => {
    do {
      await page.waitForTimeout(time);
    } while (running > 0);
  };
  const walkRound = async () => {
    for (const path of PAGES) {
      await page.evaluate((hash) => (location.hash = hash), path);
      await settle(400);
    }
    // Each of the 25 rounds has to cover 57.6 minutes, which takes twelve steps of five.
    for (let time = 0; time < DAY / ROUNDS; time += STEP) {
      await page.clock.fastForward(STEP);
      await settle(50);
    }
  };
  const heap = async () => {
    await session.send('HeapProfiler.collectGarbage');
    return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6;
  };

  await page.clock.install();
  await open();
  await walkRound();
  const first = await heap();
  for (let round = 0; round < ROUNDS; round++) {
    await walkRound();
  }
  const growth = Math.round(((await heap()) / first - 1) * 100);
  report(
    `Heap after a day and 200 pages, from ${first.toFixed(1)} MB`,
    `${growth} % more`,
    'within 10 %',
    growth <= 10,
  );
}
