/*
 * Tests the account settings and the list of blocked users when replies come late, fail or get
 * lost, along with some odd input. A test first prepares a person in the demo installation or
 * opens the page, then hooks a request by its address before the click that sends it. The function
 * that holdBack or cutLine returns is called later, and what is checked before that call is the
 * state in between. Results are read from the page, from the live objects of the installation or
 * from the requests sent.
 */
import type { Locator } from '@playwright/test';

import { pushExceptionsOf } from '../../demo/account/push-exceptions.ts';
import { newsOf } from '../../demo/news/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { chooseFiles, picture } from '../files.ts';
import { cutLine, holdBack, loseReply } from '../line.ts';
import { answer, button, expect, openAs, openInEnglish, personOf, test } from '../road.ts';

const PROFILE = '/settings/user-account';

/**
 * The id is also the day in January: 2 starts at 2099-01-02T08:00:00Z. It has to stay a single
 * digit, since 10 would give the day 010, which is no date.
 */
function absence(id: number, message: string) {
  return { id, start: `2099-01-0${id}T08:00:00Z`, end: null, message };
}

/**
 * Writes straight into the demo state, without a request. The id 7001 returns in the address
 * patterns of the switch test, so the two have to change together.
 */
function addException(demo: DemoServer) {
  const channel = newsOf(demo.installation()).channels.find(({ is_hideable }) => is_hideable);
  const exception = {
    id: 7001,
    category: 'push' as const,
    object_info: {
      type: 'channel',
      id: channel?.id ?? 0,
      title: 'Kantine',
      additional_info: 'is_hideable',
    },
    is_message_enabled: true,
  };
  pushExceptionsOf(demo.installation()).set(exception, personOf(demo, 'carla'));
}

test('the profile takes no words that it would not save', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', PROFILE);
  const slogan = page.getByLabel('Slogan');
  await slogan.fill('Tea first');
  const release = await holdBack(page, /whoami\/$/);
  await button(page, 'Save changes').click();
  // Typing before the save has begun would be a normal edit, so the test waits for the busy button
  // first.
  await expect(button(page, 'Save changes')).toHaveAttribute('aria-busy', 'true');
  await slogan.focus();
  await page.keyboard.type(', then coffee');
  await expect(slogan).toHaveValue('Tea first');

  release();
  await expect(page.getByText('The adjustments have been saved.')).toBeVisible();
  // Checked again after the reply, which must not bring the refused words in late.
  await expect(slogan).toHaveValue('Tea first');
});

test('nobody is offered to discard what is being saved', async ({ page, demo }) => {
  const carla = personOf(demo, 'carla');
  await openInEnglish(page, demo, 'carla', '/settings');
  // Only the part after the hash differs from the address before, so the app changes its page
  // without being loaded anew.
  await page.goto(`/#${PROFILE}`);
  await page.getByLabel('Slogan').fill('Tea first');
  const release = await holdBack(page, /whoami\/$/);
  await button(page, 'Save changes').click();
  await button(page, 'Back').click();
  await expect(page.getByRole('alertdialog')).toContainText('Not everything has been saved yet.');
  await answer(page, 'Yes');
  await expect(page).toHaveURL(/settings$/);
  release();
  // The page with the form has been left, so the result is read from the installation's own
  // person, again and again until the released save arrives.
  await expect.poll(() => carla.slogan).toBe('Tea first');
});

test('an absence is deleted while the deletion of another still runs', async ({ page, demo }) => {
  const carla = personOf(demo, 'carla');
  carla.absences = [absence(1, 'Dentist'), absence(2, 'Holidays')];
  await openAs(page, demo, 'carla', PROFILE);
  await button(page, 'Edit absences').click();
  // The pattern names absence 1 alone, so the deletion of absence 2 isn't held.
  const release = await holdBack(page, /absences\/1\//);
  const panel = page.getByRole('dialog');

  for (const message of ['Dentist', 'Holidays']) {
    const row = panel.locator('zen-base-settings-absence', { hasText: message });
    await button(row, 'Delete').click();
    await answer(page, 'Yes');
  }

  // The second absence has to go while the first is still listed. If deletions waited for each
  // other, both would stay here until the release.
  await expect(panel.getByText('Holidays')).toBeHidden();
  await expect(panel.getByText('Dentist')).toBeVisible();
  release();
  await expect(panel.getByText('There are no absences')).toBeVisible();
});

test('a stored absence is not denied when the list fails to load', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', PROFILE);
  await button(page, 'Edit absences').click();
  const panel = page.getByRole('dialog');
  await expect(panel.getByText('There are no absences')).toBeVisible();
  await button(page, 'Create new absence').click();
  // Limited to GET: the request that creates the absence still gets through, and only loading the
  // list fails. The empty list was shown before, so its message has to give way to the button.
  const repair = await cutLine(page, /absences/, 'GET');
  await panel.getByLabel('Notification of absence').fill('In the hills');
  await button(page, 'Create').click();

  await expect(button(panel, 'Refresh')).toBeVisible();
  await expect(panel.getByText('There are no absences')).toBeHidden();
  repair();
  await button(panel, 'Refresh').click();
  await expect(panel.getByText('In the hills')).toBeVisible();
});

test('a switch shows what the server has, however many of its changes fail', async ({
  page,
  demo,
}) => {
  addException(demo);
  await openAs(page, demo, 'carla', PROFILE);
  await button(page, 'Edit exceptions').click();
  const row = page.getByRole('group', { name: 'Kantine' });
  const release = await holdBack(page, /push_exceptions\/7001/, (route) =>
    route.fulfill({ status: 500 }),
  );
  await row.getByText('Never active').click();
  await row.getByText('Always active').click();
  release();

  await expect(page.getByRole('alert')).toBeVisible();
  // A change that the route answers with 500 doesn't reach the demo server, which keeps the true
  // that addException stored.
  await expect(row.getByRole('radio', { name: 'Always active' })).toBeChecked();

  // A second change waits for the first, and goes out although the panel is closed by then.
  const sent: unknown[] = [];
  // Listening starts after the failed round, so that its requests aren't counted, and before the
  // next clicks.
  page.on('request', (request) => request.method() === 'PUT' && sent.push(request.postDataJSON()));
  const late = await holdBack(page, /push_exceptions\/7001/);
  await row.getByText('Never active').click();
  await row.getByText('Always active').click();
  await page.keyboard.press('Escape');
  await expect(row).toBeHidden();
  late();
  await expect
    .poll(() => sent)
    .toEqual([{ is_message_enabled: false }, { is_message_enabled: true }]);
});

test('channels that fail to load can be asked for again', async ({ page, demo }) => {
  // Cut before the app opens, so that even the first loading of the channels fails.
  const repair = await cutLine(page, /news\/channels\/$/);
  await openAs(page, demo, 'carla', PROFILE);
  await button(page, 'Edit exceptions').click();

  await expect(button(page, 'Refresh')).toBeVisible();
  repair();
  await button(page, 'Refresh').click();
  await expect(button(page, 'Add channels')).toBeVisible();
});

test('an absence whose deletion got no answer can be deleted again', async ({ page, demo }) => {
  personOf(demo, 'carla').absences = [absence(1, 'Dentist')];
  await openAs(page, demo, 'carla', PROFILE);
  await button(page, 'Edit absences').click();
  const panel = page.getByRole('dialog');
  await loseReply(page, /absences\/1\//);

  await button(panel, 'Delete').click();
  await answer(page, 'Yes');
  await expect(page.getByRole('alert')).toBeVisible();
  // The page can't tell whether the first deletion took effect, so the row must stay and take a
  // second one.
  await button(panel, 'Delete').click();
  await answer(page, 'Yes');

  await expect(panel.getByText('There are no absences')).toBeVisible();
});

test('half a date is not saved as none', async ({ page, demo }) => {
  const end = '2099-01-09T08:00:00Z';
  const carla = Object.assign(personOf(demo, 'carla'), { birthday: '1990-05-06' });
  carla.absences = [{ ...absence(1, 'Dentist'), end }];
  // A date input that lacks one part reports an empty value, just like one without a date. The
  // first check waits for the stored date; without it, a field not yet filled would pass for an
  // emptied one.
  const emptyHalf = async (field: Locator) => {
    await expect(field).not.toHaveValue('');
    await field.click({ position: { x: 5, y: 20 } });
    await page.keyboard.press('Delete');
    await expect(field).toHaveValue('');
  };
  const refusal = page.getByText('Please enter a valid date.');
  await openAs(page, demo, 'carla', PROFILE);

  await emptyHalf(page.getByLabel('Birthday', { exact: true }));
  await button(page, 'Save changes').click();
  await expect(refusal).toBeVisible();
  // The same words are expected again below, and a notice still standing from here would satisfy
  // that check too early.
  await expect(refusal).toBeHidden();

  await button(page, 'Edit absences').click();
  await button(page, 'Edit').click();
  await emptyHalf(page.getByRole('dialog').locator('input[type=date]').last());
  await button(page, 'Apply').click();
  await expect(refusal).toBeVisible();
  expect(carla).toMatchObject({ birthday: '1990-05-06', absences: [{ end }] });
});

test('of two photos that are chosen quickly, the last one counts', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', PROFILE);
  const photo = button(page, 'Photo');
  await expect(photo).toBeVisible();
  const [first, second] = [await picture(page, 'one.png'), await picture(page, 'two.png')];
  const release = await holdBack(page, /image_preview/);
  await chooseFiles(photo, first);
  await expect(photo).toHaveAttribute('aria-busy', 'true');
  // Chosen while the preview of the first is still held, so the two overlap.
  await chooseFiles(photo, second);
  release();

  await button(page, 'Save changes').click();
  await expect.poll(() => personOf(demo, 'carla').profile_image_url).toContain('two.png');
});

test('the app keeps its language when that of the saved account is none of its own', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', PROFILE);
  await page.getByLabel('Slogan').fill('Tea first');
  await page.route(/whoami\/$/, async (route) => {
    if (route.request().method() !== 'PUT') {
      // Reading the account goes on untouched; only the reply to the save is altered.
      return route.fallback();
    }
    const response = await route.fetch();
    const account = (await response.json()) as object;
    // The save itself reaches the server, and just the language in its reply is replaced.
    await route.fulfill({ response, json: { ...account, language: 'es' } });
  });

  await button(page, 'Save changes').click();

  // The notice is looked for in English, so a change of the app's language would fail here.
  await expect(page.getByText('The adjustments have been saved.')).toBeVisible();
});

test('a block whose removal got no answer can be removed again', async ({ page, demo }) => {
  // A login of its own, just for the token with which the block is set up before the page opens.
  const { access_token } = demo.installation().logIn(personOf(demo, 'carla'));
  await page.request.post('/api/reports/user_block/', {
    data: { block_user: personOf(demo, 'bruno').id },
    headers: { Authorization: `Bearer ${access_token}` },
  });
  await openAs(page, demo, 'carla', '/settings/users-blocked');
  // Only DELETE is affected, so the list of blocked people still loads.
  await loseReply(page, /user_block/, 'DELETE');

  await button(page, 'Unblock').click();
  await expect(page.getByRole('alert')).toContainText('No answer came');
  await button(page, 'Unblock').click();

  await expect(page.getByRole('status')).toHaveText('Bruno Favre is no longer blocked');
});
