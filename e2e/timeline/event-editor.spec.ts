/*
 * Fills in the event editor as a user would and checks both what the page reports and what the
 * demo has stored. The small helpers carry most tests: one begins an event with a title, one picks
 * a radio, one attaches a file and one taps the save button, without waiting for any outcome.
 * Requests, replies and previews can be held back or lost, which puts the editor into states that
 * a quick server would hide. Many expectations compare timestamps or content read from the demo
 * before the edit, so those values have to be taken before the page is touched.
 */
import type { Page } from '@playwright/test';

import { dayOf, fromToday, toWall } from '../../demo/timeline/clock.ts';
import { EMPTY_EVENT } from '../../demo/timeline/model.ts';
import { timelineOf } from '../../demo/timeline/state.ts';
import { chooseFiles, holdPreviews } from '../files.ts';
import { codeWith, holdBack, loseReplies, loseReply } from '../line.ts';
import {
  answer,
  button,
  chooseTab,
  expect,
  look,
  openAs,
  openInEnglish,
  tap,
  test,
} from '../road.ts';
import { rowsOf, setDate, timeslotsNamed } from './steps.ts';

/**
 * The same bytes serve for the photo and for the text file, so only the name and the MIME type
 * tell the two apart.
 */
const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==',
  'base64',
);

/**
 * The label must match exactly, while the radio is found by part of its name. Inside this function
 * the parameter hides the imported helper called answer.
 */
function choice(page: Page, label: string, answer = 'Yes') {
  return page.getByRole('group', { name: label, exact: true }).getByRole('radio', { name: answer });
}

async function attach(page: Page, entry: string, name: string, mimeType: string): Promise<void> {
  const opener = page.locator('zen-base-attachment-bar').getByText(entry, { exact: true });
  await chooseFiles(opener, { name, mimeType, buffer: PIXEL });
}

/**
 * Expects the timeline list to be open and the tab to be there for the signed-in person. The title
 * makes the editor count as begun, which is what the questions on leaving depend on.
 */
async function beginEvent(page: Page, title: string): Promise<void> {
  await chooseTab(page, 'Team Büro');
  await button(page, 'Create').click();
  await page.getByLabel('Title*').fill(title);
}

/**
 * It only clicks. Whether the event was stored, refused or left in doubt is for the caller to
 * check.
 */
function save(page: Page): Promise<void> {
  return page.locator('zen-timeline-event-create .foot button').click();
}

test('an event with attachments is created, at the second try', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'anna', '/timeline');
  await button(page, 'Create').click();
  await page.getByLabel('Title*').fill(' ');
  // No save button is offered yet. It does appear further down although the title is still a
  // blank, so there the refusal comes on saving.
  await expect(page.locator('.foot')).toBeHidden();
  await look(page, 'timeline-editor-empty');
  await page.getByLabel('Select timeline').selectOption('Firma');
  await expect(choice(page, 'Push')).toBeChecked();
  await expect(choice(page, 'Push')).toBeDisabled();
  await choice(page, 'Sign-up process').check();
  await page.getByLabel('Reminder').selectOption('10 minutes before');
  await page.getByLabel('Location').fill('Dachterrasse');
  await attach(page, 'Photos', 'dach.png', 'image/png');
  await attach(page, 'Files', 'plan.txt', 'text/plain');
  await expect(page.getByRole('img', { name: 'Photo 1' })).toBeVisible();
  // The blank title is still in place, and this try is meant to be refused. The attachments picked
  // above have to outlast it, since they are not picked again.
  await save(page);
  await expect(page.getByText('1 bis 50 Zeichen, bitte.')).toBeVisible();
  await look(page, 'timeline-editor-refused');

  await page.getByLabel('Title*').fill('Apéro <b>');
  await setDate(page, 'Start', dayOf(fromToday(2)), '18:00');
  await save(page);

  // The angle brackets have to show up as text. Taken as markup, they would vanish from the
  // message and this search would find nothing.
  await expect(page.getByText('Your new event "Apéro <b>" was created')).toBeVisible();
  // Only the start was set, so the end has to have moved along with it, to half an hour later.
  await expect(page.getByText('| 18:00 - 18:30 | Dachterrasse')).toBeVisible();
  await expect(page.locator('zen-timeline-event-detail').getByText('plan.txt')).toBeVisible();
  // Ten minutes are 10 × 60 × 1000 = 600,000 milliseconds. The images array must hold exactly one
  // entry, so the refused first try has left no second copy.
  expect(timeslotsNamed(demo, 'Apéro <b>')[0]?.event?.content).toMatchObject({
    images: [expect.anything()],
    notification_offset: 600_000,
    participation_poll: true,
    push_enabled: true,
    mail_enabled: false,
  });
});

test('a begun event is not given up without a question', async ({ page, demo }) => {
  // The timeline is reached by a link from the start page, so that going back in the history has a
  // page of the app to lead to.
  await openAs(page, demo, 'carla', '/');
  await page.getByRole('link', { name: 'Timeline' }).click();
  await beginEvent(page, 'Ausflug');

  // Button, Escape key and browser history are three separate ways out, and each has to ask. After
  // "No" the editor must be whole again, or the next round could not start.
  for (const leave of [
    () => button(page, 'Close').click(),
    () => page.keyboard.press('Escape'),
    () => page.evaluate(() => history.back()),
  ]) {
    await leave();
    await button(page, 'No').click();
    await expect(page.getByRole('alertdialog')).toBeHidden();
    await expect(page.getByLabel('Title*')).toHaveValue('Ausflug');
  }
  await button(page, 'Close').click();
  await button(page, 'Yes').click();
  await expect(page.getByLabel('Title*')).toBeHidden();
});

test('an event that is begun while the next page is fetched is not given up unasked', async ({
  page,
  demo,
}) => {
  // With the code of the chat page held back, the tap on its link stays pending. The event is
  // begun in that gap, and the question is due only when the page change is about to happen.
  const release = await holdBack(page, codeWith('zen-chat-zentory-overview'));
  await openAs(page, demo, 'carla', '/timeline');
  await expect(rowsOf(page, 'Inventur')).toBeVisible();
  await page.getByRole('link', { name: /^Chat/ }).click();
  await beginEvent(page, 'Ausflug');
  release();

  await answer(page, 'No');
  await expect(page.getByLabel('Title*')).toHaveValue('Ausflug');
  await expect(page).toHaveURL(/#\/timeline$/);
});

test.describe('on a desktop', () => {
  test.use({ isMobile: false, viewport: { width: 1280, height: 800 } });

  test('the keys in the emoji picker leave the editor under it alone', async ({ page, demo }) => {
    await openAs(page, demo, 'carla', '/timeline');
    await beginEvent(page, 'Ausflug');
    const toggle = button(page, 'Emoji').first();
    const picker = page.getByRole('dialog', { name: 'Emoji' });

    await toggle.click();
    await expect(picker).toBeFocused();
    // Escape must close the picker alone. If it reached the editor below, the question about
    // giving up the event would come up, and the focus would not be back on the button that the
    // next key press needs.
    await page.keyboard.press('Escape');
    await expect(picker).toBeHidden();
    await expect(toggle).toBeFocused();

    await toggle.press('Enter');
    await expect(picker).toBeFocused();
    for (const key of ['Tab', 'Tab', 'Enter']) {
      await page.keyboard.press(key);
    }
    // Two tabs lead to an emoji and Enter picks it. It lands behind the title, and nothing else in
    // the editor has reacted to the keys.
    await expect(page.getByLabel('Title*')).toHaveValue('Ausflug😀');
  });
});

test('the editor also stands alone, and saves the minute that it shows', async ({ page, demo }) => {
  // The editor is opened without the list, so it has to load the timelines itself and offer
  // another try when that fails.
  demo.addMishap({ path: '/timelines/timelines', status: 500 });
  await openAs(page, demo, 'carla', '/event-create');
  await button(page, 'Refresh').click();
  await page.getByLabel('Select timeline').selectOption('Team Büro');
  await page.getByLabel('Title*').fill('Kaffee');
  await look(page, 'timeline-editor-alone');
  await save(page);

  await expect(page.getByText('Your new event "Kaffee" was created')).toBeVisible();
  await expect(page).toHaveURL(/#\/timeline$/);
  // No start was entered, so it stems from the current time. A start at 10:15:42.123 would leave
  // 42,123 here; only a whole minute leaves 0.
  expect(timeslotsNamed(demo, 'Kaffee').map(({ start }) => start % 60_000)).toEqual([0]);
});

test('a monthly series follows the start that is sent', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/timeline');
  await beginEvent(page, 'Abschluss');
  await choice(page, 'Series').check();
  // A new series is weekly at first, so an end this far off makes thousands of occurrences and
  // runs into the limit.
  await setDate(page, 'Ends on', '2099-12-31');
  await save(page);
  await expect(page.getByText('a maximum of 100 events')).toBeVisible();

  await page.getByRole('radio', { name: 'Monthly' }).click();
  await page.getByRole('radio', { name: /^Always on day/ }).click();
  await look(page, 'timeline-editor-series');
  // The day rule was chosen while another start stood in the form. Setting the start afterwards
  // must carry the rule along to day 17.
  await setDate(page, 'Start', '2099-09-17', '08:00');
  await save(page);

  await expect(page.getByText('Your new series "Abschluss" has been created')).toBeVisible();
  // toWall puts the local clock time into the UTC fields of a date, so the "Z" here stands behind
  // wall time. From 17 September to the end of the year the 17th comes four times.
  expect(timeslotsNamed(demo, 'Abschluss').map(({ start }) => toWall(start).toISOString())).toEqual(
    ['09', '10', '11', '12'].map((month) => `2099-${month}-17T08:00:00.000Z`),
  );
});

test('an event counts as saved only when the server says so', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/timeline');
  await beginEvent(page, 'Ausflug');
  // A success status with an empty object names no event, so the editor must treat it as a failure
  // and keep the input.
  demo.addMishap({ path: '/timelines/events/', method: 'POST', status: 200, body: {} });
  await save(page);
  await expect(page.getByText('Unknown error')).toBeVisible();
  await expect(page.getByLabel('Title*')).toHaveValue('Ausflug');

  // Now the reply gets lost, and the editor cannot know whether the event was stored. It has to
  // say so instead of reporting a plain error.
  await loseReplies(page, /\/timelines\/events\//, { method: 'POST' });
  await save(page);

  await expect(page.getByText('It may have been saved all the same')).toBeVisible();
  await expect(page.getByLabel('Title*')).toHaveValue('Ausflug');
});

test('an event is not saved without the photo that was just picked', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/timeline');
  await beginEvent(page, 'Ausflug');
  const finishPreviews = await holdPreviews(page);
  await attach(page, 'Photos', 'dach.png', 'image/png');
  // The tap falls while the preview is still held. Had it saved the event, the editor would be
  // closed and the photo could not be seen below.
  await tap(page.locator('zen-timeline-event-create .foot button'));
  await finishPreviews();
  await expect(page.getByRole('img', { name: 'Photo 1' })).toBeVisible();
  await save(page);

  await expect(page.getByText('Your new event "Ausflug" was created')).toBeVisible();
  expect(timeslotsNamed(demo, 'Ausflug')[0]?.event?.content.images).toHaveLength(1);
});

test('an edit whose reply was lost shows what has arrived, to take out the double', async ({
  page,
  demo,
}) => {
  // The event object is kept to read its content after the save, and the old photos and files are
  // noted first to compare against.
  const event = timeslotsNamed(demo, 'Sommerfest am See')[0]!.event!;
  const { images, files } = event.content;
  await openInEnglish(page, demo, 'anna', '/timeline/detail/1');
  await button(page, 'Edit').click();
  await attach(page, 'Photos', 'dach.png', 'image/png');
  await attach(page, 'Files', 'plan.txt', 'text/plain');
  await loseReply(page, /\/timelines\/events\//, 'PUT');
  await save(page);
  await expect(page.getByText('It may have been saved all the same')).toBeVisible();
  // The lost save did arrive, so the new photo is there twice. With two photos before, the copies
  // are numbers 3 and 4, and the fourth is taken out.
  await button(page, `Remove: Photo ${images.length + 2}`).click();
  await button(page, 'Remove: plan.txt').last().click();
  await save(page);

  await expect(page.getByText('Your event "Sommerfest am See" was updated')).toBeVisible();
  // Arrays have to agree in length as well, so a double that was left in, or an old file that went
  // missing, would show up.
  expect(event.content).toMatchObject({
    images: [...images, { path: expect.stringContaining('dach.png') }],
    files: [...files, { name: 'plan.txt' }],
  });
});

test('an event that was begun stays when a linked one comes late', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/timeline');
  const release = await holdBack(page, /\/timeslots\/1\//);
  // Only the part after the hash changes, so the app keeps running and follows the link while its
  // request hangs.
  await page.goto('/#/timeline/detail/1');
  await beginEvent(page, 'Ausflug');
  const linked = page.waitForResponse(/\/timeslots\/1\//);
  release();
  await (await linked).finished();
  // That something does not open cannot be waited for. The half second gives the late reply time
  // to do harm before the checks look.
  await page.waitForTimeout(500);

  await expect(page.getByLabel('Title*')).toHaveValue('Ausflug');
  await expect(page.locator('zen-timeline-timeslot-detail')).toHaveCount(0);
});

test('a date or time that was emptied is not saved as it was', async ({ page, demo }) => {
  const fieldsOf = (label: string) =>
    page.getByRole('group', { name: label, exact: true }).locator('input');
  const submit = page.locator('zen-timeline-event-create .foot button');
  await openAs(page, demo, 'carla', '/timeline');
  await beginEvent(page, 'Abschluss');
  await setDate(page, 'Start', '2099-09-17', '08:00');
  await setDate(page, 'End', '2099-09-17', '09:00');
  await choice(page, 'Series').check();
  await expect(submit).toBeVisible();

  // The fields are taken one at a time, and each gets its old value back, so that the hidden
  // button can be put down to the one that is empty.
  for (const field of [
    fieldsOf('Ends on'),
    fieldsOf('Start').first(),
    fieldsOf('Start').last(),
    fieldsOf('End').last(),
  ]) {
    const before = await field.inputValue();
    await field.fill('');
    await expect(submit).toBeHidden();
    // The message is looked for once the focus has left the field. The field must then stay empty
    // and not quietly return to its former value.
    await page.getByLabel('Title*').focus();
    await expect(page.getByText('Incorrect time')).toBeVisible();
    await expect(field).toHaveValue('');
    await field.fill(before);
    await expect(submit).toBeVisible();
  }

  await setDate(page, 'Ends on', '2099-10-01');
  await save(page);
  await expect(page.getByText('Your new series "Abschluss" has been created')).toBeVisible();
  // The last day counts too: weekly from 17 September gives the 24th and 1 October, which is the
  // end date itself.
  expect(timeslotsNamed(demo, 'Abschluss').map(({ start }) => toWall(start).toISOString())).toEqual(
    ['09-17', '09-24', '10-01'].map((day) => `2099-${day}T08:00:00.000Z`),
  );
});

test('one occurrence is edited, and then its series', async ({ page, demo }) => {
  const state = timelineOf(demo.installation());
  const events = state.events.length;
  const count = timeslotsNamed(demo, 'Teamsitzung').length;
  const edit = async (what: string) => {
    await button(page, 'Edit').click();
    await button(page, what).click();
    await expect(page.getByLabel('Title*')).toHaveValue('Teamsitzung');
  };
  await openAs(page, demo, 'carla', '/timeline');

  await rowsOf(page, 'Teamsitzung').first().click();
  await edit('Edit Event');
  // Choosing the single occurrence already splits it off as an event of its own, before anything
  // is saved. Closing the editor has to undo that, hence the return to the old number below.
  expect(state.events).toHaveLength(events + 1);
  await button(page, 'Close').click();
  await expect.poll(() => state.events.length).toBe(events);

  await rowsOf(page, 'Teamsitzung').first().click();
  await edit('Edit Event');
  await page.getByLabel('Title*').fill('Sitzung mit Gast');
  const release = await holdBack(page, /\/timelines\/events\//);
  await save(page);
  // While the save is under way the editor is inert. Close still works from outside it and asks
  // first.
  await expect(page.locator('[inert] zen-timeline-event-create')).toBeAttached();
  await button(page, 'Close').click();
  await answer(page, 'Yes');
  release();
  // Giving up the page does not call back a save that was already sent. The split-off event must
  // stay and not be cleaned up as after the untouched edit before.
  await expect(rowsOf(page, 'Sitzung mit Gast')).toContainText('09:00 - 10:00');
  await expect.poll(() => timeslotsNamed(demo, 'Teamsitzung').length).toBe(count - 1);

  await rowsOf(page, 'Teamsitzung').first().click();
  await edit('Edit Series');
  // Nothing was changed, so the editor closes without a question and the series can be opened
  // afresh.
  await button(page, 'Close').click();
  await rowsOf(page, 'Teamsitzung').first().click();
  await edit('Edit Series');
  await expect(page.getByRole('radio', { name: /^Weekly on/ })).toBeChecked();
  await page.getByLabel('Title*').fill('Wochenstart');
  await save(page);
  await expect(rowsOf(page, 'Wochenstart').first()).toBeVisible();
  await expect(rowsOf(page, 'Teamsitzung')).toHaveCount(0);
  // The occurrence that was split off keeps its own title, so the series now has one timeslot
  // fewer than at the start.
  await expect(rowsOf(page, 'Sitzung mit Gast')).toHaveCount(1);
  expect(timeslotsNamed(demo, 'Wochenstart')).toHaveLength(count - 1);
});

// The list shows 50 rows at first and 70 after scrolling. Row 20 is in the first load, while row
// 60 is there only if the later rows are loaded again on return.
for (const { what, index } of [
  { what: 'near', index: 20 },
  { what: 'far', index: 60 },
]) {
  test(`the list is still at a ${what} event after its edit`, async ({ page, demo }) => {
    await openInEnglish(page, demo, 'bruno', '/timeline');
    await chooseTab(page, 'Kurse');
    await expect(rowsOf(page)).toHaveCount(50);
    await rowsOf(page).last().scrollIntoViewIfNeeded();
    await expect(rowsOf(page)).toHaveCount(70);
    await rowsOf(page).nth(index).click();
    await button(page, 'Edit').click();
    await page.getByLabel('Location').fill('Halle 2');
    await save(page);

    await expect(page.getByText('was updated')).toBeVisible();
    await expect(rowsOf(page, 'Halle 2')).toBeInViewport({ ratio: 1 });
  });
}

// A day in the past lies before the start of the usual list, and tomorrow lies above the row
// scrolled to. In both cases the list has to move to the new event by itself.
for (const day of [-20, 1]) {
  test(`a new event of day ${day} is in sight once its page is closed`, async ({ page, demo }) => {
    await openInEnglish(page, demo, 'bruno', '/timeline');
    await chooseTab(page, 'Kurse');
    await rowsOf(page).nth(40).scrollIntoViewIfNeeded();
    await button(page, 'Create').click();
    await page.getByLabel('Title*').fill('Apéro');
    await setDate(page, 'Start', dayOf(fromToday(day)), '18:00');
    await setDate(page, 'End', dayOf(fromToday(day)), '19:00');
    await save(page);
    await expect(page.getByRole('heading', { name: 'Apéro', level: 2 })).toBeVisible();
    await button(page, 'Back').click();

    await expect(rowsOf(page, 'Apéro')).toBeInViewport({ ratio: 1 });
  });
}

test('other timelines still begin today after an event that is far ahead', async ({
  page,
  demo,
}) => {
  await openInEnglish(page, demo, 'anna', '/timeline');
  // Both tabs are visited beforehand, so that they already have a place of their own when the far
  // event is created in a third one.
  for (const tab of ['All', 'Kurse']) {
    await chooseTab(page, tab);
    await expect(rowsOf(page)).toHaveCount(50);
  }
  await chooseTab(page, 'Team Büro');
  await button(page, 'Create').click();
  await page.getByLabel('Title*').fill('Umzug');
  await setDate(page, 'Start', dayOf(fromToday(400)), '09:00');
  await setDate(page, 'End', dayOf(fromToday(400)), '10:00');
  await save(page);
  await expect(page.getByRole('heading', { name: 'Umzug', level: 2 })).toBeVisible();
  await button(page, 'Back').click();

  for (const tab of ['All', 'Kurse']) {
    await chooseTab(page, tab);
    // Fifty rows once more show that the day 400 days ahead has moved only the list in which the
    // event was created.
    await expect(rowsOf(page)).toHaveCount(50);
  }
});

test('an edit keeps the timelines and what is attached', async ({ page, demo }) => {
  const event = timeslotsNamed(demo, 'Sommerfest am See')[0]!.event!;
  const before = {
    ...event.content,
    timelines: timelineOf(demo.installation()).timelines.slice(0, 2),
  };
  // An offset of 1234 milliseconds is no whole number of minutes. The editor has to hand it back
  // unchanged instead of rounding it to one of its choices.
  event.content = { ...before, notification_offset: 1234 };
  await openInEnglish(page, demo, 'anna', '/timeline/detail/1');
  await button(page, 'Edit').click();
  await page.getByLabel('Location').fill('Bootshaus');
  await save(page);

  await expect(page.getByText('Your event "Sommerfest am See" was updated')).toBeVisible();
  expect(event.content).toEqual({ ...before, location: 'Bootshaus', notification_offset: 1234 });
});

/**
 * These are days on which the clocks change. Zurich's 30 March 2031 begins at 23:00 UTC the
 * evening before and ends at 22:00 UTC, which makes 23 hours.
 */
const ZONES = [
  { zone: 'Europe/Zurich', day: '2031-03-30', start: '2031-03-29T23:00Z', hours: 23 },
  { zone: 'Europe/Zurich', day: '2031-10-26', start: '2031-10-25T22:00Z', hours: 25 },
  { zone: 'America/New_York', day: '2031-03-09', start: '2031-03-09T05:00Z', hours: 23 },
  { zone: 'Pacific/Auckland', day: '2031-04-06', start: '2031-04-05T11:00Z', hours: 25 },
];

for (const { zone, day, start, hours } of ZONES) {
  test.describe(`in ${zone} on ${day}`, () => {
    test.use({ timezoneId: zone });

    test(`a whole day has ${hours} hours`, async ({ page, demo }) => {
      await openAs(page, demo, 'carla', '/timeline');
      await beginEvent(page, 'Ausflug');
      await choice(page, 'Whole day').check();
      await setDate(page, 'From', day);
      await save(page);

      await expect(
        page.getByText(`${day.split('-').reverse().join('.')} | Whole day`),
      ).toBeVisible();
      expect(timeslotsNamed(demo, 'Ausflug')).toMatchObject([
        {
          start: Date.parse(start),
          end: Date.parse(start) + hours * 3_600_000 - 1,
          full_day: true,
        },
      ]);
    });
  });
}

const MONDAY = 'weekly on Monday';
const FIRST = 'monthly on the first';

for (const { zone, rule, time } of [
  { zone: 'America/Los_Angeles', rule: MONDAY, time: '08:00' },
  { zone: 'Europe/London', rule: MONDAY, time: '00:00' },
  { zone: 'Asia/Kolkata', rule: MONDAY, time: '22:00' },
  { zone: 'Europe/London', rule: FIRST, time: '00:30' },
]) {
  test.describe(`in ${zone}`, () => {
    test.use({ timezoneId: zone });

    test(`a series ${rule} at ${time} stays so with its new place`, async ({ page, demo }) => {
      const state = timelineOf(demo.installation());
      // The day is judged by wall time, read through the UTC getters because that is where toWall
      // puts it. The zone of the browser or the test machine has no say.
      const isDue = (day: number) => {
        const wall = toWall(fromToday(day));
        return rule === MONDAY ? wall.getUTCDay() === 1 : wall.getUTCDate() === 1;
      };
      // Thirty-two days in a row contain both a Monday and the first of a month, so a day is found
      // for either rule.
      const day = Array.from({ length: 32 }, (_, index) => index + 1).find(isDue)!;
      const start = fromToday(day, time);
      const days = rule === MONDAY ? { weekly: [{ weekday: 1 }] } : { monthly: [{ day: 1 }] };
      const series = { enddate: dayOf(fromToday(day + 70)), ...days };
      const { timelines } = timeslotsNamed(demo, 'Teamsitzung')[0]!.event!.content;
      // The series is planned straight in the demo, so its days and times do not depend on the
      // editor that is under test.
      const [first] = state.plan({ ...EMPTY_EVENT, title: 'Rapport', timelines, series }, null, {
        start,
        end: start + 1_800_000,
      });
      const times = () => timeslotsNamed(demo, 'Rapport').map((timeslot) => timeslot.start);
      const before = times();

      await openInEnglish(page, demo, 'anna', `/timeline/detail/${first!.id}`);
      await button(page, 'Edit').click();
      await button(page, 'Edit Series').click();
      await page.getByLabel('Location').fill('Halle 2');
      await save(page);

      await expect(page.getByText('was updated')).toBeVisible();
      expect(first!.event!.content).toMatchObject({ location: 'Halle 2', series });
      // Only the location was edited. An editor that worked out the weekday or day of the month in
      // the browser's own zone could shift the whole series by a day.
      expect(times()).toEqual(before);
    });
  });
}

test.describe('far from the company', () => {
  test.use({ timezoneId: 'America/New_York' });

  test('an edit leaves the days of a whole-day event as they are', async ({ page, demo }) => {
    // Start and end are noted before the edit. Saving a new title from New York must bring back
    // the very same two instants, not midnights of that zone.
    const { id, start, end } = timeslotsNamed(demo, 'Velomesse')[0]!;
    await openInEnglish(page, demo, 'anna', `/timeline/detail/${id}`);
    await button(page, 'Edit').click();
    await page.getByLabel('Title*').fill('Messe');
    await look(page, 'timeline-editor-days');
    await save(page);

    await expect(page.getByText('was updated')).toBeVisible();
    expect(timeslotsNamed(demo, 'Messe')).toMatchObject([{ id, start, end, full_day: true }]);
  });
});
