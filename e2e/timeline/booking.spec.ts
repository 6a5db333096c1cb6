/*
 * Books rooms, a van and bicycles through the booking form and compares the screen with the
 * timeslots kept by the demo. Most tests follow one path: set the range, choose a resource, press
 * 'booking', then look at the page of the new event or at the dialog for taken dates. Around it
 * they arrange rivals, failed requests, lost replies, held-back traffic and changes of the clocks.
 * The order matters: such a disturbance has to be in place before the button that sends the
 * request is pressed.
 */
import { dayOf, fromToday } from '../../demo/timeline/clock.ts';
import { timelineOf } from '../../demo/timeline/state.ts';
import { holdBack, loseReplies, loseReply } from '../line.ts';
import {
  answer,
  button,
  expect,
  look,
  openAs,
  openInEnglish,
  personOf,
  speakEnglish,
  test,
} from '../road.ts';
import {
  bookWednesdays,
  choose,
  resourceNamed,
  ROOM,
  rowsOf,
  setDate,
  setRange,
  showCategory,
  tileOf,
  timeslotsNamed,
  wednesday,
} from './steps.ts';

test('who books the room first has it, until they give it back', async ({
  page,
  demo,
  openWindow,
}) => {
  await openAs(page, demo, 'carla', '/timeline');
  await showCategory(page, 'Resources');
  await button(page, 'Create').click();
  await setRange(page, wednesday(), '15:00', '16:00');
  // She may only read there.
  await expect(button(page, 'Messestand «Velo & Co»')).toBeHidden();
  await look(page, 'booking-form');
  await button(page, 'Lieferwagen').click();
  await choose(page, ROOM);
  await page.locator('#booking-calendar-view').scrollIntoViewIfNeeded();
  await look(page, 'booking-chart');
  // The language has to be set before his window opens, because the steps in it look for English
  // labels.
  speakEnglish(demo, 'bruno');
  const bruno = await openWindow('bruno', '/booking-create');
  await setRange(bruno, wednesday(), '15:30', '17:00');
  // Bruno chooses the room while it is still free. His range from 15:30 overlaps Carla's, which
  // ends at 16:00, so his form is outdated once she has booked.
  await choose(bruno, ROOM);

  await button(page, 'booking').click();
  await expect(page.getByRole('heading', { name: ROOM, level: 2 })).toBeVisible();
  // The room already has dates that belong to a series; leaving them out shows only the single
  // bookings made here.
  const booked = () => timeslotsNamed(demo, ROOM).filter(({ bookingSeries }) => !bookingSeries);
  expect(booked()).toMatchObject([
    { start: fromToday(wednesday(), '15:00'), end: fromToday(wednesday(), '16:00') },
  ]);
  // Bruno's form still offers the booking, so the conflict comes to light only when he sends it.
  // His tile must then turn to 'not available'.
  await button(bruno, 'booking').click();
  await expect(bruno.getByText('There is already a booking for this resource')).toBeVisible();
  await expect(tileOf(bruno, ROOM)).toContainText('not available');

  await button(page, 'Delete').click();
  await button(page, 'Yes').click();
  await expect.poll(booked).toEqual([]);
  // The same form is sent again without choosing anew, so the refusal must not have cost him his
  // input.
  await button(bruno, 'booking').click();
  await expect(bruno.getByRole('heading', { name: ROOM, level: 2 })).toBeVisible();
});

test('a series with taken dates is taken back, and then kept', async ({ page, demo }) => {
  const own = () => timeslotsNamed(demo, ROOM).filter(({ owner }) => owner?.username === 'anna');
  await openInEnglish(page, demo, 'anna', '/booking-create');
  await bookWednesdays(page, demo);

  const box = page.getByRole('alertdialog', { name: ROOM });
  // Of the five Wednesdays, weeks 1 and 2 are taken. The dialog writes the day first, so
  // 2120-10-27 would appear as 27.10.2120.
  await expect(box.getByRole('listitem')).toHaveText(
    [1, 2].map((week) =>
      dayOf(fromToday(wednesday(week)))
        .split('-')
        .reverse()
        .join('.'),
    ),
  );
  await look(page, 'booking-taken-dates');
  // The first attempt to take the series back fails. The three free dates must then still be
  // booked and Cancel must still be on offer, or they would stay behind unnoticed.
  demo.addMishap({ path: '/unbook', status: 500 });
  await button(page, 'Cancel').click();
  await expect(page.locator('zen-base-dialog')).toBeVisible();
  expect(own()).toHaveLength(3);
  await button(page, 'Cancel').click();
  await expect(page.getByText('Booking canceled')).toBeVisible();
  expect(own()).toEqual([]);

  await button(page, 'booking').click();
  await button(page, 'Yes, create the series').click();
  await expect(page).toHaveURL(/#\/timeline/);
  // Weeks 0, 3 and 4 remain: the series is kept without the two taken dates.
  expect(own().map(({ start }) => start)).toEqual(
    [0, 3, 4].map((week) => fromToday(wednesday(week), '13:30')),
  );

  const told = page.getByText('Buchung wurde hinzugefügt');
  await expect(told).toBeVisible();
  await page.goto('/#/contacts');
  await expect(page.locator('zen-base-contact-overview')).toBeVisible();
  await page.goBack();
  // The list must be drawn first; on an empty page the notice would be missing anyway. Coming back
  // through the history must not show it a second time.
  await expect(rowsOf(page).first()).toBeVisible();
  await expect(told).toBeHidden();
});

test('a booking that is made after its form was left is in the list', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/timeline');
  await showCategory(page, 'Resources');
  await expect(rowsOf(page, 'Lieferwagen')).toHaveCount(1);
  await button(page, 'Create').click();
  await setRange(page, 20, '22:15', '23:00');
  await choose(page, 'Lieferwagen');
  const release = await holdBack(page, /\/book\//);
  // Set up before the form is left, so the list's request cannot slip by unheard.
  const reload = page.waitForResponse(/\/timeslots\/\?.*owned_only=true/);
  await button(page, 'booking').click();
  await button(page, 'Back').click();
  await answer(page, 'Yes');
  // The list has been loaded while the booking was still held back, so it cannot contain it. Only
  // after `release` may the second row appear, and the list has to take it in by itself.
  await reload;
  release();

  await expect(rowsOf(page, 'Lieferwagen')).toHaveCount(2);
});

test('a series can be taken back after the first reply was lost', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'anna', '/booking-create');
  await bookWednesdays(page, demo);
  await expect(page.getByRole('alertdialog', { name: ROOM })).toBeVisible();
  // The replies are lost, so the app cannot know whether the series was taken back. It has to say
  // so and leave the button for another try.
  await loseReplies(page, /\/unbook\//, { method: 'POST' });

  await button(page, 'Cancel').click();
  await expect(page.getByText('It may have been saved all the same')).toBeVisible();
  // Ends the loss of replies; otherwise the second attempt would go unanswered as well.
  await page.unrouteAll();
  await button(page, 'Cancel').click();

  await expect(page.getByText('Booking canceled')).toBeVisible();
  // The two dates that were there before are left; those of the new series are gone.
  expect(timeslotsNamed(demo, ROOM)).toHaveLength(2);
});

test('a booked series is deleted as a whole, at the second try', async ({ page, demo }) => {
  // Three steps: Delete offers the choice, 'Delete Series' takes all dates, and Yes confirms. It
  // is used twice because the first attempt is made to fail.
  const removeSeries = async () => {
    await button(page, 'Delete').click();
    await button(page, 'Delete Series').click();
    await button(page, 'Yes').click();
  };
  await openAs(page, demo, 'carla', '/timeline');
  await showCategory(page, 'Resources');
  // Starts from the second date and not the first: the whole series must go, whichever of its
  // dates is opened.
  await rowsOf(page, ROOM).nth(1).click();
  demo.addMishap({ path: '/unbook', status: 500 });
  await removeSeries();
  await expect(page.getByText('Unknown error')).toBeVisible();
  await removeSeries();

  await expect(page).toHaveURL(/#\/timeline$/);
  await expect(rowsOf(page)).toHaveText([/Lieferwagen/]);
  expect(timeslotsNamed(demo, ROOM)).toEqual([]);
});

test('a series of which nothing is free can only be cancelled', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/booking-create');
  await setRange(page, wednesday(), '18:00', '19:00');
  await choose(page, ROOM);
  await page.getByLabel('Yes').check();
  // The room is chosen while the time still suits it, and only then is the range moved by half an
  // hour to one that suits on no date.
  await setRange(page, wednesday(), '18:30', '19:30');
  await button(page, 'booking').click();

  // The list is compared as a whole, so a button to create the series would make this fail.
  await expect(page.getByRole('alertdialog').getByRole('button')).toHaveText([
    'Information',
    'Cancel',
  ]);
  await button(page, 'Cancel').click();
  await expect(tileOf(page, ROOM)).toContainText('not available');
  await tileOf(page, ROOM).scrollIntoViewIfNeeded();
  await look(page, 'booking-closed');
  await button(page, ROOM).click();
  await expect(button(page, 'booking')).toBeHidden();
});

test('a booking behind many others blocks, and an unknown state is never free', async ({
  page,
  demo,
}) => {
  const resource = resourceNamed(demo, 'Lieferwagen');
  // Thirteen bookings of 45 minutes, from 10:00 to 22:00. Only the last one, 22:00 to 22:45, gets
  // in the way of the wished range from 22:15 to 23:00.
  for (let hour = 10; hour < 23; hour++) {
    const [start, end] = [fromToday(20, `${hour}:00`), fromToday(20, `${hour}:45`)];
    timelineOf(demo.installation()).addTimeslot({ resource, owner: null, start, end });
  }
  await openAs(page, demo, 'carla', '/booking-create');
  await setRange(page, 20, '22:15', '23:00');
  // Bookings arrive in pages, and the second page fails. The first alone shows no conflict, so the
  // tile has to offer Refresh instead of calling the van free.
  demo.addMishap({ path: 'page=2', status: 500 });
  await button(page, 'Lieferwagen').click();
  await expect(tileOf(page, 'Lieferwagen')).toContainText('Refresh');
  await look(page, 'booking-chart-failed');

  await tileOf(page, 'Lieferwagen').click();
  await expect(tileOf(page, 'Lieferwagen')).toContainText('not available');
  // Starts exactly when the last booking ends. Ranges that merely touch do not block each other.
  await setRange(page, 20, '22:45', '23:00');
  await tileOf(page, 'Lieferwagen').filter({ hasText: '+ select' }).click();
  await expect(button(page, 'booking')).toBeVisible();
  // Without an end time there is no complete range, and the booking button has to go.
  await page.getByRole('group', { name: 'End', exact: true }).locator('input').last().fill('');
  await expect(button(page, 'booking')).toBeHidden();
});

test('five resources can be compared, and a look at the page of one loses no input', async ({
  page,
  demo,
}) => {
  const names = [1, 2, 3, 4, 5, 6].map((number) => `Velo ${number}`);
  const owner = personOf(demo, 'carla');
  for (const name of names) {
    const { timeline } = timelineOf(demo.installation()).addResource({
      name,
      owner,
      color: '#2f7d6b',
    });
    // The negative id puts the resource created last in front. Velo 6 would lead, but being hidden
    // it comes last, which gives 5, 4, 3, 2, 1, 6.
    timeline.orders.set(owner.id, { order: -timeline.id, is_hidden: name === 'Velo 6' });
  }
  await openAs(page, demo, 'carla', '/booking-create');
  await page.getByRole('searchbox').fill('Velo');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: /^Details/ })).toHaveText(
    [5, 4, 3, 2, 1, 6].map((number) => `Velo ${number}`),
  );
  for (const name of names) {
    await button(page, name).click();
  }
  // All six were clicked, yet only five may be compared at a time.
  await expect(tileOf(page, 'Velo')).toHaveCount(5);

  await tileOf(page, 'Velo 3').filter({ hasText: '+ select' }).click();
  await setRange(page, 2, '09:00', '11:00');
  await page.getByLabel('Yes').check();
  await page.getByRole('radio', { name: 'Yearly' }).click();
  // 800 days leave room for a yearly repetition: days 2, about 367 and about 732.
  await setDate(page, 'Ends on', dayOf(fromToday(800)));
  await button(page, 'Details: Velo 2').click();
  await expect(page.locator('#availability')).toContainText('Always');
  await button(page, 'Back').click();
  await expect(tileOf(page, 'Velo')).toHaveCount(5);
  // The van stays out of the list, so the search for 'Velo' has outlasted the visit to the details
  // as well.
  await expect(button(page, 'Lieferwagen')).toBeHidden();
  await expect(page.getByRole('radio', { name: 'Yearly' })).toBeChecked();
  await expect(page.getByLabel('Ends on').locator('input')).toHaveValue(dayOf(fromToday(800)));

  await button(page, 'booking').click();
  await expect(page.getByRole('heading', { name: 'Velo 3', level: 2 })).toBeVisible();
  expect(timeslotsNamed(demo, 'Velo 3')[0]).toMatchObject({
    start: fromToday(2, '09:00'),
    end: fromToday(2, '11:00'),
  });
  await button(page, 'Back').click();
  await button(page, 'Create').click();
  // After a finished booking the next form starts empty, with nothing chosen from the last one.
  await expect(button(page, 'Velo 3')).toHaveAttribute('aria-pressed', 'false');
});

for (const { isSeries, told } of [
  { isSeries: false, told: null },
  { isSeries: true, told: 'Check whether all dates of the series are booked' },
]) {
  test(`a booking whose reply was lost is shown, series: ${isSeries}`, async ({ page, demo }) => {
    const booked = () => timeslotsNamed(demo, 'Lieferwagen').length;
    await openAs(page, demo, 'carla', '/booking-create');
    await setRange(page, 20, '22:15', '23:00');
    if (isSeries) {
      await page.getByLabel('Yes').check();
    }
    await choose(page, 'Lieferwagen');
    const before = booked();
    // The booking is made, but its reply never arrives. The app has to look for the new booking
    // and open it instead of reporting a failure.
    await loseReplies(page, /\/book\//, { method: 'POST' });
    await button(page, 'booking').click();

    await expect(page.getByRole('heading', { name: 'Lieferwagen', level: 2 })).toBeVisible();
    await expect(page.getByText('22:15 – 23:00')).toBeVisible();
    if (told) {
      await expect(page.getByText(told)).toBeVisible();
    }
    // A series adds several dates and a single booking one, so only the growth is compared.
    expect(booked()).toBeGreaterThan(before);
  });
}

test('a booking that could not be looked for is found at the next try', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/booking-create');
  await setRange(page, 20, '22:15', '23:00');
  await choose(page, 'Lieferwagen');
  const before = timeslotsNamed(demo, 'Lieferwagen').length;
  await loseReply(page, /\/book\//);
  // The search for the lost booking fails too, so the app can only say that it may have been
  // saved.
  demo.addMishap({ path: 'owned_only=true', status: 503 });
  await button(page, 'booking').click();
  await expect(page.getByText('It may have been saved all the same')).toBeVisible();
  await button(page, 'booking').click();

  await expect(page.getByRole('heading', { name: 'Lieferwagen', level: 2 })).toBeVisible();
  // Exactly one more: the second press has to find the first booking and must not make another.
  expect(timeslotsNamed(demo, 'Lieferwagen')).toHaveLength(before + 1);
});

// In Zurich the hour from 02:00 comes twice, so 01:00 to 04:00 lasts four hours, from 23:00Z to
// 03:00Z. In New York it is left out, and the same range lasts two hours, from 06:00Z to 08:00Z.
for (const { timezoneId, day, hours, start, end } of [
  {
    timezoneId: 'Europe/Zurich',
    day: '2120-10-27',
    hours: '01:00 02:00 02:00 03:00',
    start: '2120-10-26T23:00Z',
    end: '2120-10-27T03:00Z',
  },
  {
    timezoneId: 'America/New_York',
    day: '2120-03-10',
    hours: '00:00 01:00 03:00 04:00',
    start: '2120-03-10T06:00Z',
    end: '2120-03-10T08:00Z',
  },
]) {
  test.describe(timezoneId, () => {
    // Sets the time zone of the browser for this group alone, so the two cases do not touch each
    // other.
    test.use({ timezoneId });

    test('the van is booked through a change of the clocks', async ({ page, demo }) => {
      await openAs(page, demo, 'carla', '/booking-create');
      await setDate(page, 'Start', day, '01:00');
      await setDate(page, 'End', day, '04:00');
      await choose(page, 'Lieferwagen');
      const labels = await page.locator('#booking-calendar-view text').allTextContents();
      // The labels are joined into one line, so the doubled or missing hour shows up as a plain
      // sequence.
      expect(labels.map((label) => label.trim()).join(' ')).toContain(hours);

      await button(page, 'booking').click();
      await expect(page.getByRole('heading', { name: 'Lieferwagen', level: 2 })).toBeVisible();
      // The new booking is the last in the state. Start and end are compared as points in time, so
      // the zone of the machine running the test plays no part.
      expect(timeslotsNamed(demo, 'Lieferwagen').at(-1)).toMatchObject({
        start: Date.parse(start),
        end: Date.parse(end),
      });
    });
  });
}
