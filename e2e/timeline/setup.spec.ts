/*
 * Takes timelines and resources through making, changing and deleting as the administrator anna,
 * and compares the page with what the demo server holds. Several tests let one request fail and
 * then go on from the page as it stands, which shows that a second try completes the work without
 * a duplicate. Server state is read directly through timelineOf, after a message on the page has
 * told that the request is over.
 */
import type { Page } from '@playwright/test';

import type { DemoServer } from '../../demo/server.ts';
import { timelineOf } from '../../demo/timeline/state.ts';
import { chooseFiles, picture } from '../files.ts';
import { button, chooseTab, expect, look, openInEnglish, personOf, test } from '../road.ts';
import { fillRangeField, openMenu, resourceNamed, setDate, showCategory } from './steps.ts';

/**
 * Gives a list and not a single entry, so that callers can detect duplicates and, with an empty
 * list, a deletion. The entries are the server's own objects: one that was fetched early shows
 * later changes made to it.
 */
function timelinesNamed(demo: DemoServer, name: string) {
  return timelineOf(demo.installation()).timelines.filter((timeline) => timeline.name === name);
}

/**
 * Ticks the contacts but leaves the selection open, so the caller has to press "Apply". Each
 * search replaces the text of the one before, and the earlier ticks have to outlast it.
 */
async function addContacts(page: Page, ...names: string[]): Promise<void> {
  await button(page, 'Add contacts').click();
  for (const name of names) {
    await page.locator('header').getByRole('searchbox').fill(name);
    await page.keyboard.press('Enter');
    await page.getByRole('checkbox', { name }).first().click();
  }
}

test('an administrator makes a timeline with roles, also when they fail at first', async ({
  page,
  demo,
  openWindow,
}) => {
  await openInEnglish(page, demo, 'anna', '/timeline');
  await openMenu(page);
  await page.getByRole('link', { name: 'Create timeline' }).click();
  // The angle brackets and the ampersand have to come out as plain text in the message and in the
  // tab.
  await page.getByLabel('Title').fill('Lager <A> & B');
  await page.getByRole('radio', { name: 'Set permissions individually' }).click();
  // Individual permissions without a single contact are not enough to create a timeline.
  await expect(button(page, 'Create')).toBeHidden();
  await addContacts(page, 'Carla Rossi', 'Bruno Favre');
  await look(page, 'timeline-editor-contacts');
  await button(page, 'Apply').click();
  await page.getByRole('radiogroup', { name: 'Carla Rossi' }).getByText('Write').click();
  await page.getByRole('radiogroup', { name: 'Email' }).getByRole('radio', { name: 'No' }).click();
  await look(page, 'timeline-editor');

  // The timeline and its roles are saved by separate requests, and here only the second fails. The
  // button then reads "Save" and has to add the roles to the timeline that already exists.
  demo.addMishap({ path: '/role_connections', method: 'POST', status: 500 });
  await button(page, 'Create').click();
  await expect(page.getByText('but its permissions have not')).toBeVisible();
  await button(page, 'Save').click();

  await expect(page.getByText('Timeline "Lager <A> & B" has been created')).toBeVisible();
  // toMatchObject also compares the length of arrays, so a second timeline from the repeated try
  // would fail here. Carla was set to "Write" and has role 1; Bruno was left as he was and has
  // role 0.
  expect(timelinesNamed(demo, 'Lager <A> & B')).toMatchObject([
    {
      color: '#cc0000',
      push_setting: 'user_defined',
      mail_setting: 'never',
      roles: [
        { user: personOf(demo, 'bruno').id, role: 0 },
        { user: personOf(demo, 'carla').id, role: 1 },
      ],
    },
  ]);
  const carla = await openWindow('carla', '/timeline');
  await chooseTab(carla, 'Lager <A> & B');
  await expect(button(carla, 'Create')).toBeVisible();
});

test('a timeline is handed to a channel, and deleted', async ({ page, demo }) => {
  const [team] = timelinesNamed(demo, 'Team Büro');
  // The first request for the stored roles fails, so the editor has to offer "Refresh". Carla's
  // "Write" afterwards proves that the roles were loaded and not just left at a default.
  demo.addMishap({ path: '/role_connections_list', status: 500 });
  await openInEnglish(page, demo, 'anna', `/timeline-edit/${team?.id}`);
  await button(page, 'Refresh').click();
  await expect(
    page.getByRole('radiogroup', { name: 'Carla Rossi' }).getByRole('radio', { checked: true }),
  ).toHaveText('Write');
  await page.getByRole('radio', { name: 'About channel permission' }).click();
  const channel = page.getByLabel('Select theme channel');
  await channel.selectOption('1');
  await expect(button(page, 'Save')).toBeVisible();
  // Going back to the empty choice has to take "Save" away again, as no channel is left to take
  // the permissions from.
  await channel.selectOption({ label: '---' });
  await expect(button(page, 'Save')).toBeHidden();
  await channel.selectOption('1');
  await button(page, 'Close').click();
  // "No" keeps the editor open with the chosen channel in it, which the "Save" that follows relies
  // on.
  await button(page, 'No').click();
  await button(page, 'Save').click();
  await expect(page.getByText('Timeline "Team Büro" has been updated')).toBeVisible();
  // The object was fetched before the edit and is changed in place by the server. Handing the
  // permissions to a channel also empties the list of roles.
  expect(team).toMatchObject({ permission_channel: 1, mail_setting: 'never', roles: [] });

  await chooseTab(page, 'Team Büro');
  await openMenu(page);
  await page.getByRole('link', { name: 'Edit' }).click();
  // A locator searches anew at each use, so this one also finds the field in the newly opened
  // editor.
  await expect(channel).toHaveValue('1');
  await button(page, 'Delete timeline').click();
  await button(page, 'Yes').click();
  await expect(page.getByText('Timeline "Team Büro" has been deleted')).toBeVisible();
  expect(timelinesNamed(demo, 'Team Büro')).toEqual([]);
});

test('a resource is saved once with its picture and weekly hours', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'anna', '/resource-create');
  await page.getByLabel('Title').fill('Beamer');
  await page.getByLabel('Description').fill('Kabel liegt bei.\nBitte ausschalten.');
  await chooseFiles(button(page, 'Photos'), await picture(page, 'beamer.png'));
  await page.getByRole('radio', { name: 'Set permissions individually' }).click();
  await addContacts(page, 'Carla Rossi');
  await button(page, 'Apply').click();
  await page.getByRole('radio', { name: 'Weekly' }).click();
  // The index points to the row just added and also makes the end time: Wednesday until 10:00,
  // Friday until 11:00, Sunday until 12:00. Removing row 1 below takes out Friday, and the last
  // row is then Sunday, which ends at 17:30 after the edit.
  for (const [index, day] of ['Wednesday', 'Friday', 'Sunday'].entries()) {
    await button(page, 'Add').click();
    await page.getByLabel('Day', { exact: true }).nth(index).selectOption({ label: day });
    await page.getByLabel('From', { exact: true }).nth(index).fill('08:00');
    await fillRangeField(page.getByLabel('Until', { exact: true }).nth(index), `1${index}:00`);
  }
  await button(page, 'Remove').nth(1).click();
  await look(page, 'resource-editor');

  demo.addMishap({ path: '/role_connections', method: 'POST', status: 503 });
  // An availability without an end hides "Create" until a time is filled in again.
  await page.getByLabel('Until', { exact: true }).last().fill('');
  await expect(button(page, 'Create')).toBeHidden();
  await page.getByLabel('Until', { exact: true }).last().fill('17:30');
  await button(page, 'Create').click();
  await expect(page.getByText('but its permissions have not')).toBeVisible();
  await button(page, 'Save').click();

  await expect(page.getByText('Timeline "Beamer" has been created')).toBeVisible();
  expect(timelinesNamed(demo, 'Beamer')).toHaveLength(1);
  // Days are numbered from Sunday as 0, so Wednesday is 3. The server keeps the order in which
  // they were added, while the detail page below lists Sunday first.
  expect(resourceNamed(demo, 'Beamer')).toMatchObject({
    images: [{ path: expect.stringContaining('beamer.png') }],
    timeline: { roles: [{ user: personOf(demo, 'carla').id, role: 1 }] },
    weekly_availabilities: [
      { day: 3, start: '08:00:00', end: '10:00:00' },
      { day: 0, start: '08:00:00', end: '17:30:00' },
    ],
  });
  await showCategory(page, 'Resources');
  await chooseTab(page, 'Beamer');
  await openMenu(page);
  await button(page, 'Details').click();
  await expect(page.locator('#availability tr')).toHaveText([
    /Sunday\s*from 08:00\s*until 17:30/,
    /Wednesday\s*from 08:00\s*until 10:00/,
  ]);
  await look(page, 'resource-detail');
  await button(page, 'Back').click();
  await expect(page).toHaveURL(/#\/timeline$/);
});

test('exact dates are refused until they make a range', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'anna', '/resource-create');
  await page.getByLabel('Title').fill('Festzelt');
  await expect(button(page, 'Create')).toBeVisible();
  await page.getByRole('radio', { name: 'Weekly' }).click();
  // The title alone was enough a moment ago, but "Weekly" asks for at least one entry.
  await expect(button(page, 'Create')).toBeHidden();
  await button(page, 'Add').click();
  await expect(button(page, 'Create')).toBeVisible();
  await page.getByRole('radio', { name: 'Exact date' }).click();
  await button(page, 'Add').click();
  // A newly added exact date is not yet a range. Here the button stays and the refusal comes as a
  // message after the click.
  await button(page, 'Create').click();
  await expect(page.getByText('Start date must be before end date.')).toBeVisible();

  await setDate(page, 'From', '2124-05-06', '08:00');
  await setDate(page, 'Until', '2124-05-07', '09:00');
  await look(page, 'resource-editor-dates');
  await button(page, 'Create').click();
  await expect(page.getByText('Timeline "Festzelt" has been created')).toBeVisible();
  const tent = resourceNamed(demo, 'Festzelt');
  // The weekly entry added before the switch to "Exact date" must not be saved along with it.
  expect(tent.weekly_availabilities).toEqual([]);
  await page.goto(`/#/timeline-resource-detail/${tent.id}`);
  await expect(page.locator('#availability tr')).toHaveText(
    'from Saturday, 6. May 2124 at 08:00 until Sunday, 7. May 2124 at 09:00',
  );
});

test('a stored picture is cropped, and the resource deleted at the second try', async ({
  page,
  demo,
}) => {
  const room = resourceNamed(demo, 'Sitzungszimmer Rigi');
  // Keeps the values from before the edit. The check on the pictures works because the server
  // gives the resource a new array instead of changing this one.
  const { images, weekly_availabilities } = room;
  await openInEnglish(page, demo, 'anna', `/resource-create/${room.id}`);
  await page.getByRole('button', { name: /^Crop/ }).click();
  await expect(page.locator('.cropper-crop-box')).toBeVisible();
  await button(page, 'Apply').click();
  await look(page, 'resource-editor-stored');
  await button(page, 'Save').click();
  await expect(page.getByText('has been updated')).toBeVisible();
  expect(room.images).toHaveLength(1);
  expect(room.images).not.toEqual(images);
  expect(room.weekly_availabilities).toEqual(weekly_availabilities);

  await page.goto(`/#/resource-create/${room.id}`);
  // Only the first DELETE is refused. The angle brackets in the detail have to be shown as text.
  demo.addMishap({
    path: '/resources',
    method: 'DELETE',
    status: 409,
    body: { detail: 'In <use>' },
  });
  // The same two clicks run twice: the first round ends with the server's refusal, the second with
  // the deletion, so the editor has to remain usable in between.
  for (const outcome of ['In <use>', 'Resource "Sitzungszimmer Rigi" has been deleted']) {
    await button(page, 'Delete resource').click();
    await button(page, 'Yes').click();
    await expect(page.getByText(outcome)).toBeVisible();
  }
  expect(timelinesNamed(demo, 'Sitzungszimmer Rigi')).toEqual([]);
});
