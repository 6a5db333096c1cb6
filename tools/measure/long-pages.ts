/*
 * Scrolls long lists and types into long pages on a slowed phone, and reports frames a second and
 * the time a key takes. Each list gets a fresh phone: it is loaded to its end at full speed, then
 * the processor is slowed and the scrolling is timed. The chat goes on from there with its keys
 * and its polls, on the same page. Functions handed to the page are sent as source, so they can
 * use just their arguments and what a browser offers.
 */
import type { JSHandle, Page } from '@playwright/test';

import { chatStateOf } from '../../demo/chat/state.ts';
import { ARCHIVE_ID } from '../../demo/docs/story.ts';
import { personOf } from '../../e2e/road.ts';
import { median, type Phone, report, type Workshop } from './phone.ts';

const RUNS = 3;
/** Pixels a millisecond: more than two screens a second. */
const SPEED = 2;
const SCROLL_TIME = 4000;
/** The pages that are fetched ahead have come by then. */
const SETTLING_TIME = 10_000;
const TYPED = 'See you at the gate at seven';

interface LongList {
  readonly name: string;
  readonly path: string;
  /**
   * Selector of a row. The scrolling element is looked for from the first one, and the list needs
   * at least four.
   */
  readonly row: string;
  /** More rows come at the top. */
  readonly growsUpwards?: boolean;
  /** What else is measured once the list is whole. */
  readonly then?: (phone: Phone) => Promise<void>;
}

/** How smoothly the long lists scroll, and how quickly the long pages take a key. */
export async function measureLongPages(workshop: Workshop, only = ''): Promise<void> {
  const { demo } = workshop;
  const chats = chatStateOf(demo.installation()).chatsOf(personOf(demo, 'anna'));
  const chat = chats.find(({ entries }) => entries.length > 2000);
  const lists: readonly LongList[] = [
    { name: '1,000 posts', path: '/', row: 'zen-base-list-post' },
    { name: '5,000 people', path: '/contacts', row: 'zen-base-contact-list-item' },
    {
      name: '2,000 messages',
      path: `/chat/chat/${chat?.id}`,
      row: 'zen-chat-message',
      growsUpwards: true,
      then: measureChat,
    },
    { name: '2,000 timeslots', path: '/timeline', row: 'zen-timeline-overview-timeslot' },
    { name: '300 forms', path: '/forms', row: 'zen-forms-overview-list-item' },
    { name: '2,000 files', path: `/documents/${ARCHIVE_ID}`, row: 'zen-docs-list-file' },
  ];
  for (const list of lists.filter(({ name }) => name.includes(only))) {
    await workshop.withPhone((phone) => measureList(phone, list));
  }
  // An empty filter is part of every name, so without one the form is measured, too.
  if ('100 fields'.includes(only)) {
    await workshop.withPhone(measureForm);
  }
}

async function measureList(phone: Phone, list: LongList): Promise<void> {
  await phone.open(list.path);
  const scroller = await scrollerOf(phone.page, list.row);
  await phone.page.waitForTimeout(SETTLING_TIME);
  // Before the slowdown, as loading isn't what is measured. The height must be final here, because
  // the starting points are computed from it.
  const height = await scroller.evaluate(loadAll, !!list.growsUpwards);
  await phone.slowDown();
  // A list that grows upwards counts its positions from the end.
  const top = list.growsUpwards ? -height : 0;
  // A run covers 8,000 px. In a list of 100,000 px the three start at 23,000, 46,000 and 69,000,
  // or at -77,000, -54,000 and -31,000 if it grows upwards.
  const runs = [];
  for (let run = 0; run < RUNS; run++) {
    // Each run through rows that weren't drawn yet.
    const from = top + ((height - SPEED * SCROLL_TIME) * (run + 1)) / (RUNS + 1);
    runs.push(await scroller.evaluate(countFrames, { from, speed: SPEED, time: SCROLL_TIME }));
  }
  const frames = Math.round(median(runs));
  report(
    `Frames a second in ${list.name} (${Math.round(height / 1000)},000 px)`,
    String(frames),
    '55 or more',
    frames >= 55,
  );
  await list.then?.(phone);
}

async function measureChat({ page }: Phone): Promise<void> {
  await measureKeys(page, 'zen-chat-message-input textarea', 'a chat of 2,000 messages');
  const changes = await page.evaluateHandle(() => {
    const records: MutationRecord[] = [];
    const all = { attributes: true, characterData: true, childList: true, subtree: true };
    new MutationObserver((more) => records.push(...more)).observe(
      document.querySelector('main') as Node,
      all,
    );
    return records;
  });
  // The count begins after one poll's answer and ends a second after the next one's, so it spans a
  // whole poll. Emptying the array in place keeps it the one that the observer fills.
  await page.waitForResponse(/\/messages\//);
  await changes.evaluate((records) => records.splice(0));
  await page.waitForResponse(/\/messages\//);
  await page.waitForTimeout(1000);
  const count = await changes.evaluate(({ length }) => length);
  report('Changes to the page by a poll that brings nothing', String(count), '0', count === 0);
}

async function measureForm({ open, page, slowDown }: Phone): Promise<void> {
  await open('/forms/fills/100/100');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.waitForTimeout(SETTLING_TIME);
  await slowDown();
  await measureKeys(page, 'main textarea', 'a form of 100 fields');
}

/** From the key going down until the frame with its letter is drawn. */
async function measureKeys(page: Page, selector: string, where: string): Promise<void> {
  const field = page.locator(selector).first();
  await field.click();
  const times = await page.evaluateHandle(() => {
    const taken: number[] = [];
    // The event's time stamp and performance.now() count from the same origin. An animation
    // callback runs before its frame is painted, so the timeout set in it puts the reading after
    // that work.
    document.addEventListener('keydown', ({ timeStamp }) =>
      requestAnimationFrame(() => setTimeout(() => taken.push(performance.now() - timeStamp))),
    );
    return taken;
  });
  // The delay gives a key's frame time to be drawn before the next key adds work.
  await field.pressSequentially(TYPED, { delay: 200 });
  const time = Math.round(median(await times.jsonValue()));
  report(`From a key to its letter in ${where}`, `${time} ms`, 'under 50 ms', time < 50);
}

async function scrollerOf(page: Page, row: string): Promise<JSHandle<Element>> {
  await page.locator(row).nth(3).waitFor({ state: 'attached' });
  return page
    .locator(row)
    .first()
    .evaluateHandle((element) => {
      let scroller: Element = element;
      // Climbs to the nearest ancestor that can scroll, the row itself included. Without one it
      // ends at the root element.
      while (scroller.parentElement && !/auto|scroll/.test(getComputedStyle(scroller).overflowY)) {
        scroller = scroller.parentElement;
      }
      return scroller;
    });
}

/** Runs in the page: goes to the end until no more rows come, and gives the list's height. */
async function loadAll(list: Element, growsUpwards: boolean): Promise<number> {
  const pause = () => new Promise((resolve) => setTimeout(resolve, 20));
  // Ends when the height has stayed the same for 150 pauses of 20 ms, three seconds at least. If
  // it grows from 2,000 to 5,000 px, the inner loop stops at once and the outer one goes on from
  // 5,000.
  for (let height = 0; height !== list.scrollHeight;) {
    height = list.scrollHeight;
    for (let wait = 0; wait < 150 && height === list.scrollHeight; wait++) {
      // Set anew after each pause, so that the list is kept at its end while rows come. Where it
      // grows upwards, the end has a negative position.
      list.scrollTop = growsUpwards ? -height : height;
      await pause();
    }
  }
  return list.scrollHeight;
}

/** Runs in the page, and gives the frames of a second. */
async function countFrames(
  list: Element,
  scroll: { from: number; speed: number; time: number },
): Promise<number> {
  // The jump itself draws many new rows. The second's wait keeps that work out of the count.
  list.scrollTop = scroll.from;
  await new Promise((resolve) => setTimeout(resolve, 1000));
  const start = performance.now();
  let frames = 0;
  for (let time = 0; time < scroll.time; time = performance.now() - start) {
    // The position follows the time that has passed, not the number of frames: a slow frame is
    // followed by a longer jump, and the speed stays 2 px a millisecond.
    list.scrollTop = scroll.from + time * scroll.speed;
    await new Promise(requestAnimationFrame);
    frames++;
  }
  // 240 frames in 4,000 ms give 60.
  return frames / (scroll.time / 1000);
}
