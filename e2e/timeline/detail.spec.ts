/*
 * Drives the page of a single timeslot in a browser, against a demo server whose state a test can
 * read and change while it runs. A test opens the page as one person, by link or through the list,
 * taps its buttons and compares what the page, a second window, a downloaded file or the demo
 * holds afterwards. Mishaps are planted just before the request they are to hit, and the same step
 * is then repeated, so an error has to leave the page usable. Titles that a test rewrites are
 * changed before the page opens, because the page reads them as it loads.
 */
import { readFile } from 'node:fs/promises';

import ICAL from 'ical.js';

import { timelineOf } from '../../demo/timeline/state.ts';
import { button, expect, look, openAs, openInEnglish, test } from '../road.ts';
import { openMenu, rowsOf, timeslotsNamed } from './steps.ts';

const PARTY = '/timeline/detail/1';

test('a participant accepts, sees who comes, and takes it back', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/timeline');
  await rowsOf(page, 'Sommerfest am See').click();
  await expect(page).toHaveURL(/detail\/1$/);
  const confirmed = button(page, /^Confirmed participation/);
  // The match array turns into a number through its text, so ['3'] gives 3. Without any digit the
  // match is null, which gives 0.
  const before = Number(/\d+/.exec(await confirmed.innerText()));
  await expect(button(page, 'Delete')).toBeHidden();
  await expect(button(page, 'Send reminder')).toBeHidden();
  await look(page, 'timeline-event');

  // The first tap meets the error and the second goes through, so the count may rise by one only.
  demo.addMishap({ path: '/attend', status: 500 });
  await button(page, 'Accept').click();
  await expect(page.getByText('Unknown error')).toBeVisible();
  await button(page, 'Accept').click();
  await expect(confirmed).toContainText(`${before + 1}/`);
  await expect(button(page, 'Decline')).toBeHidden();

  await confirmed.click();
  await expect(page.locator('.panel').getByText('Carla')).toBeAttached();
  await look(page, 'timeline-participants');
  await button(page, 'Back').click();
  await expect(page.locator('.panel')).toBeHidden();
  await page.locator('zen-timeline-event-attachments').scrollIntoViewIfNeeded();
  await look(page, 'timeline-event-end');
  await button(page, 'Revoke acceptance').click();
  await expect(confirmed).toContainText(`${before}/`);

  await button(page, 'Back').click();
  await expect(page).toHaveURL(/#\/timeline$/);
});

test('an event is translated for as long as it is open', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', PARTY);
  const detail = page.locator('zen-timeline-event-detail');
  const title = detail.getByRole('heading').first();
  await detail.getByLabel('Language ...').selectOption('fr');
  await button(page, 'Translate content').click();
  await expect(title).toContainText('[fr]');
  await expect(page.getByText('Machine translated content (fr)')).toBeVisible();
  await look(page, 'timeline-event-translated');

  await button(page, 'Original content').click();
  await expect(title).toHaveText('Sommerfest am See');
  await button(page, 'Translate content').click();
  await expect(title).toContainText('[fr]');

  await button(page, 'Back').click();
  // The translation belongs to the open detail page; the row in the list has to be in the original
  // language again.
  await expect(rowsOf(page, 'Sommerfest am See')).not.toContainText('[fr]');
});

test('a reminder leads the colleagues to the event', async ({ page, demo, openWindow }) => {
  await openInEnglish(page, demo, 'anna', PARTY);
  await expect(button(page, 'Edit')).toBeVisible();
  await look(page, 'timeline-event-admin');
  demo.addMishap({ path: '/remind', status: 500 });
  await button(page, 'Send reminder').click();
  await expect(page.getByText('Unknown error')).toBeVisible();
  await button(page, 'Send reminder').click();
  await expect(page.getByText('Your reminder has been sent')).toBeVisible();
  // The failed try above must not use up the ten minutes, or the second tap would have been
  // refused already. Only this third one comes too early.
  await button(page, 'Send reminder').click();
  await expect(page.getByText('only be sent every 10 minutes')).toBeVisible();

  // The colleague has a window of her own on the same demo, so the reminder can reach her only by
  // way of the server.
  const member = await openWindow('carla', '/timeline');
  await openMenu(member);
  await button(member, /^Notifications/).click();
  await expect(member.getByText(/Reminder to.*Sommerfest/)).toBeVisible();
  await look(member, 'timeline-notifications');
  await member.getByText(/Reminder to.*Sommerfest/).click();
  await expect(button(member, 'Accept')).toBeVisible();
});

test('the event and its participations are exported', async ({ page, demo }) => {
  const [party] = timeslotsNamed(demo, 'Sommerfest am See');
  const event = party!.event!;
  // Comma and semicolon are separators in iCalendar text, while colon and slash are awkward in
  // file names. One title thus tests both the escaping and the naming.
  event.content = { ...event.content, title: 'Fest: Bier, Wurst; 1/2 Tag' };
  const fetchFile = async (name: string) => {
    // The wait begins before the click, since a download that starts at once would otherwise be
    // missed.
    const download = page.waitForEvent('download');
    await button(page, name).click();
    const file = await download;
    return { name: file.suggestedFilename(), text: await readFile(await file.path(), 'utf8') };
  };
  await openInEnglish(page, demo, 'anna', PARTY);

  const calendar = await fetchFile('Export event');
  const entry = new ICAL.Event(ICAL.Component.fromString(calendar.text).getAllSubcomponents()[0]);
  // The name loses the colon and the slash and nothing is put in their place, so "1/2" becomes
  // "12". The summary below still has the full title.
  expect(calendar.name).toBe('Fest Bier, Wurst; 12 Tag.ics');
  expect([entry.summary, entry.startDate.hour]).toEqual([event.content.title, 17]);

  const table = await fetchFile('Export participations');
  expect(table.name).toBe('Fest Bier, Wurst; 12 Tag.csv');
  expect(table.text).toContain('"Rossi";"Carla";"offen"');
});

test('one occurrence is deleted, and then its series', async ({ page, demo }) => {
  const count = timeslotsNamed(demo, 'Teamsitzung').length;
  const remove = async (what: string) => {
    await button(page, 'Delete').click();
    await button(page, what).click();
    await button(page, 'Yes').click();
  };
  await openAs(page, demo, 'carla', '/timeline');
  await rowsOf(page, 'Teamsitzung').first().click();
  await expect(page.getByText(/This event occurs every \w+day, from/)).toBeVisible();
  await button(page, 'Edit').click();
  await look(page, 'timeline-series');

  // The refusal brings its own text, and the page has to show that text. It must also stay where
  // it is, because the next removal starts from the same Delete button.
  demo.addMishap({
    path: '/timeslots/',
    method: 'DELETE',
    status: 403,
    body: { detail: 'Not yours.' },
  });
  await remove('Delete Event');
  await expect(page.getByText('Not yours.')).toBeVisible();
  await remove('Delete Event');
  await expect(page).toHaveURL(/#\/timeline$/);
  // The demo is asked rather than the list, as the list may hold only some of the occurrences.
  expect(timeslotsNamed(demo, 'Teamsitzung')).toHaveLength(count - 1);

  await rowsOf(page, 'Teamsitzung').first().click();
  await remove('Delete Series');
  await expect(page).toHaveURL(/#\/timeline$/);
  await expect(rowsOf(page, 'Teamsitzung')).toHaveCount(0);
});

test('a link to a booking opens it among the resources', async ({ page, demo }) => {
  const [, booking] = timeslotsNamed(demo, 'Lieferwagen');
  await openAs(page, demo, 'carla', `/timeline/detail/${booking?.id}`);
  await expect(page.getByText(/\| 13:00 – 15:30/)).toBeVisible();
  await expect(button(page, 'Edit')).toBeHidden();
  await look(page, 'timeline-booking');

  await button(page, 'Delete').click();
  await button(page, 'Yes').click();
  // A visible booking of another resource proves that the list has loaded. On a list that is still
  // empty the count of zero below would mean nothing.
  await expect(rowsOf(page, 'Sitzungszimmer').first()).toBeVisible();
  await expect(rowsOf(page, 'Lieferwagen')).toHaveCount(0);
});

test('a video appears once it is converted, also after a failed request', async ({
  page,
  demo,
}) => {
  const event = timelineOf(demo.installation()).events[0]!;
  const video = { id: 1, path: '/media/uploads/none/film.mp4', readyAt: Infinity };
  // The content is copied but the video object in it is shared, so setting readyAt later on
  // changes what the demo holds. A copy of the video here would leave it at Infinity for good.
  event.content = { ...event.content, video };
  // The clock is replaced before the page opens, so that the timers of the page run on it from the
  // start.
  await page.clock.install();
  await openAs(page, demo, 'carla', PARTY);
  await expect(page.getByText('As soon as the video is processed')).toBeVisible();

  demo.addMishap({ path: '/timelines/events/', status: 500 });
  video.readyAt = 0;
  // Each pass moves the page five seconds on and looks for half a second. The first request fails,
  // so the hint goes away only if the page keeps asking after an error.
  await expect(async () => {
    await page.clock.fastForward(5000);
    await expect(page.getByText('As soon as the video is processed')).toBeHidden({ timeout: 500 });
  }).toPass();
});
