/*
 * Walks through the timeline list: choosing tabs and categories, loading in both directions,
 * searching and jumping to a date. Row counts carry much of the proof, as a load brings up to
 * fifty timeslots and the list starts at today unless told otherwise. Several tests hold back a
 * request, make it fail or change the demo behind the page's back, and then check that the list
 * still leads on from where it was. The last ones look at colours and text size, which are
 * measured in the rendered page.
 */
import { settingsOf } from '../../demo/system/settings.ts';
import { dayOf, fromToday } from '../../demo/timeline/clock.ts';
import { byStart, timelineOf } from '../../demo/timeline/state.ts';
import { holdBack } from '../line.ts';
import { button, chooseTab, expect, look, openAs, test } from '../road.ts';
import { choose, listOf, openMenu, PALE, rowsOf, showCategory } from './steps.ts';

test('a member looks through the timelines and keeps her place', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/timeline');
  await expect(rowsOf(page, 'Inventur')).toContainText('Whole day | Alle Filialen');
  await expect(page.getByRole('button', { name: 'Create' })).toBeVisible();
  await look(page, 'timeline-list', PALE);

  await chooseTab(page, 'Firma');
  // The event runs past midnight, so a date has to stand before its end time.
  await expect(rowsOf(page, 'Umzug Lager: Regale <A> & <B>')).toContainText(/20:00 - [\d.]+ 04:00/);
  await expect(rowsOf(page, 'Teamsitzung')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Create' })).toBeHidden();

  await showCategory(page, 'Resources');
  await expect(rowsOf(page, 'Lieferwagen')).toHaveCount(1);
  await look(page, 'timeline-bookings', PALE);
  await chooseTab(page, 'Lieferwagen');
  // Category and tab must both outlast the reload. Otherwise the list would not show the three
  // bookings of this one resource.
  await page.reload();
  await expect(rowsOf(page, 'Lieferwagen')).toHaveCount(3);
});

test('newer months come by scrolling, older ones at a tap', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/timeline');
  await chooseTab(page, 'Kurse');
  await expect(rowsOf(page)).toHaveCount(50);

  await listOf(page).getByRole('button', { name: 'Load older content' }).click();
  await expect(rowsOf(page)).toHaveCount(100);
  // Fifty older rows came in above, so the former first row now has index 50. Row 48 in view means
  // that the list has stayed there and not jumped to the top.
  await expect(rowsOf(page).nth(48)).toBeInViewport();
  await listOf(page).getByRole('button', { name: 'Load older content' }).click();
  await expect(listOf(page).getByText('No older content available')).toBeAttached();

  // Reaching the end can bring new rows and with them a new last one, so the scrolling is repeated
  // until the count is right: 60 older rows and 70 from today on.
  await expect(async () => {
    await rowsOf(page).last().scrollIntoViewIfNeeded();
    await expect(rowsOf(page)).toHaveCount(130, { timeout: 1000 });
  }).toPass();
});

test('what could not be loaded comes at another try', async ({ page, demo }) => {
  demo.addMishap({ path: '/timelines/timelines', status: 500 });
  await openAs(page, demo, 'carla', '/timeline');
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(rowsOf(page, 'Inventur')).toBeVisible();

  demo.addMishap({ path: 'category=resources', status: 500 });
  await showCategory(page, 'Resources');
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(rowsOf(page, 'Lieferwagen')).toBeVisible();

  await chooseTab(page, 'Messestand «Velo & Co»');
  await expect(listOf(page).getByText('No content available')).toBeVisible();
  await look(page, 'timeline-empty', PALE);
});

test('a search holds until it is reset, and its text stays text', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/timeline');
  await openMenu(page);
  // Angle brackets and ampersand have a meaning in markup, and the ampersand also in a query. The
  // text has to come through both unharmed, and it has to survive the failed first search.
  await page.getByPlaceholder('Search event').fill('<A> &');
  demo.addMishap({ path: 'search=', status: 500 });
  await page.keyboard.press('Enter');
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await button(page, 'search').click();

  await expect(page.getByText('Results for "<A> &"')).toBeVisible();
  // A list with one pattern allows exactly one row.
  await expect(rowsOf(page)).toHaveText([/Umzug Lager/]);
  await look(page, 'timeline-search', PALE);
  await button(page, 'Reset search').click();
  await expect(rowsOf(page, 'Inventur')).toBeVisible();
});

test('the list stays at the day to which one jumped', async ({ page, demo }) => {
  const day = dayOf(fromToday(150));
  const firstDay = listOf(page).getByRole('heading', { level: 3 }).first();
  await openAs(page, demo, 'carla', '/timeline');
  await listOf(page).getByRole('button', { name: 'Go to a date' }).first().click();
  await expect(page.getByLabel('Date', { exact: true })).not.toHaveValue('');
  // The field was filled in beforehand. Once emptied it must be refused and not fall back to that
  // first date.
  await page.getByLabel('Date', { exact: true }).fill('');
  await button(page, 'Select').click();
  await expect(page.getByText('Incorrect time')).toBeVisible();
  await page.getByLabel('Date', { exact: true }).fill(day);
  await look(page, 'timeline-date-filter');
  await button(page, 'Select').click();
  // Cutting "2031-03-05" at position 8 leaves "05", and the number drops the zero, so the heading
  // has to contain ", 5.".
  await expect(firstDay).toContainText(`, ${Number(day.slice(8))}.`);

  await rowsOf(page).first().click();
  await expect(button(page, 'Export event')).toBeVisible();
  // The list loads again on return. The wait is set up before the tap and finished before the
  // check, as the heading would look right anyway until the new rows arrive.
  const reload = page.waitForResponse(/per_page=50/);
  await button(page, 'Back').click();
  await reload;
  await expect(firstDay).toContainText(`, ${Number(day.slice(8))}.`);
  await expect(rowsOf(page, 'Inventur')).toHaveCount(0);
});

test('an end that is reached while the list is refreshed still brings more', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', '/timeline');
  await chooseTab(page, 'Kurse');
  await expect(rowsOf(page)).toHaveCount(50);
  await openMenu(page);
  await expect(page.getByPlaceholder('Search event')).toBeVisible();
  // The hold is set once the menu is open, so that it catches the refresh that follows when the
  // menu closes.
  const release = await holdBack(page, /timeslots/);
  await page.keyboard.press('Escape');

  // The end of the list comes into view while that refresh still hangs. If this were forgotten
  // afterwards, the list would stay at 50 rows, since nobody scrolls again.
  await listOf(page).locator('zen-base-loading-item').scrollIntoViewIfNeeded();
  await expect(rowsOf(page).last()).toBeInViewport();
  release();

  await expect(rowsOf(page)).toHaveCount(70);
});

test('the list leads on from a timeslot that a colleague has deleted', async ({ page, demo }) => {
  const state = timelineOf(demo.installation());
  const courses = state.timelines.find(({ name }) => name === 'Kurse')!;
  const today = fromToday(0);
  // Worked out anew at each call, so the counts below are those after the deletion.
  const held = () =>
    state.timeslots.filter(({ event }) => event?.content.timelines.includes(courses)).sort(byStart);
  await openAs(page, demo, 'carla', '/timeline');
  await chooseTab(page, 'Kurse');
  await expect(rowsOf(page)).toHaveCount(50);
  const first = held().findIndex(({ start }) => start >= today);
  // These are the first and the last of the fifty loaded rows, the two from which loading goes on
  // in either direction.
  state.deleteTimeslots([held()[first]!, held()[first + 49]!]);

  await rowsOf(page).last().scrollIntoViewIfNeeded();
  // The deleted first one is still there.
  await expect(rowsOf(page)).toHaveCount(held().length - first + 1);
  await listOf(page).getByRole('button', { name: 'Load older content' }).click();
  // With 130 courses, 60 of them before today, 128 are left. Scrolling down shows 68 and the
  // deleted first one, 69 in all. The older fifty then make 118, and the deleted row is gone.
  await expect(rowsOf(page)).toHaveCount(held().length - first + 50);
});

test('a colour that is an address is not called', async ({ page, demo }) => {
  const { timelines } = timelineOf(demo.installation());
  // Used unchecked in a style, such a value would make the browser fetch the address. The colours
  // are set before the page opens, and the route below notes any call and stops it.
  timelines.forEach((timeline) => (timeline.color = 'url(https://elsewhere.example/pixel.svg#a)'));
  const called: string[] = [];
  await page.route(/elsewhere/, (route) => {
    called.push(route.request().url());
    return route.abort();
  });
  await openAs(page, demo, 'carla', '/timeline');
  await rowsOf(page, 'Inventur').click();
  await expect(button(page, 'Export event')).toBeVisible();
  await page.goto('/#/booking-create');
  await choose(page, 'Lieferwagen');

  expect(called).toEqual([]);
});

test('the events of a dark timeline can be read on a dark page', async ({ page, demo }) => {
  settingsOf(demo.installation()).set('STYLE_LOGIN_BG', '#14202b');
  timelineOf(demo.installation()).timelines.forEach((one) => (one.color = '#1b2a5e'));
  await openAs(page, demo, 'carla', '/timeline');
  const channels = await rowsOf(page, 'Inventur')
    .locator('.name')
    .evaluate((name) => {
      // The computed colour may come in various notations. Painting a single pixel with it gives
      // plain numbers from 0 to 255.
      const pixel = document.createElement('canvas').getContext('2d')!;
      pixel.fillStyle = getComputedStyle(name).color;
      pixel.fillRect(0, 0, 1, 1);
      return [...pixel.getImageData(0, 0, 1, 1).data];
    });
  // The pixel's opacity is among the four values, so the text must be light in red, green and blue
  // and also not too transparent.
  expect(Math.min(...channels)).toBeGreaterThan(128);
});

test.describe('on a phone with large text', () => {
  test.use({ viewport: { width: 360, height: 740 } });

  test('a time stands whole in its circle', async ({ page, demo }) => {
    const bubble = rowsOf(page, 'Teamsitzung').first().locator('.bubble');
    // Text that does not fit makes the scroll width larger than the box, so anything above 0 is
    // the part cut off.
    const missing = () => bubble.evaluate((box) => box.scrollWidth - box.clientWidth);
    await openAs(page, demo, 'carla', '/timeline');
    await expect(bubble).toHaveText('09:00');
    const { width, height } = (await bubble.boundingBox())!;
    expect(width).toBeCloseTo(height, 0);

    await page.addStyleTag({ content: 'body, body * { text-size-adjust: 130% !important; }' });

    // The circle has to have grown before the overflow is measured. Measured too early, the old
    // layout would pass without proving anything.
    await expect.poll(async () => (await bubble.boundingBox())!.width).toBeGreaterThan(width);
    expect(await missing()).toBe(0);
  });
});
