/*
 * Drives the settings pages in a browser against a demo installation: profile, language, password,
 * absences, push exceptions and blocked contacts. A test opens a page as Carla, works through
 * labels and roles as a user would, and then checks the screen, the demo's own state or both.
 * Failures are arranged with `addMishap` shortly before the request they are to hit, and the same
 * step is then tried again. Tests that need a second view of the data open another window, for a
 * colleague or for the same account.
 */
import { pushExceptionsOf } from '../../demo/account/push-exceptions.ts';
import { chatStateOf } from '../../demo/chat/state.ts';
import { pressBack, useAndroid } from '../android.ts';
import { chooseFiles, picture } from '../files.ts';
import { button, expect, look, openAs, personOf, signIn, test } from '../road.ts';

const PROFILE = '/settings/user-account';

test('a new slogan and a cropped picture survive two failures, and colleagues see them', async ({
  page,
  demo,
  openWindow,
}) => {
  const carla = personOf(demo, 'carla');
  await openAs(page, demo, 'carla', '/settings');
  await expect(page.getByText('Version')).toBeVisible();
  await look(page, 'settings');
  await page.getByRole('link', { name: 'Edit my profile' }).click();
  // A filled department shows that the account has arrived. Only then does the hidden save button
  // mean that nothing has been changed yet.
  await expect(page.getByLabel('Department')).not.toHaveValue('');
  await expect(button(page, 'Save changes')).toBeHidden();
  await look(page, 'settings-profile');

  // The angle brackets must come out as typed. Rendered as markup, `<first>` would vanish, and the
  // search for «Tea <first>» in Bruno's window would fail.
  await page.getByLabel('Slogan').fill('Tea <first>');
  // The mishap strikes one request only: this preview fails, and the same file goes through at the
  // second choice.
  demo.addMishap({ path: '/image_preview/', status: 500 });
  await chooseFiles(button(page, 'Photo'), await picture(page, 'me.png'));
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(button(page, 'Save changes')).toBeVisible();
  // Listening starts before the file is chosen, since a quick reply could otherwise pass before
  // anyone waits for it.
  const previewed = page.waitForResponse(/image_preview/);
  await chooseFiles(button(page, 'Photo'), await picture(page, 'me.png'));
  await previewed;
  // A data address shows that the picture is still a local preview and has not been stored on the
  // server.
  await expect(button(page, 'Photo').locator('img')).toHaveAttribute('src', /^data:/);
  await button(page, 'Change profile picture').click();
  await expect(button(page, 'Apply')).toBeEnabled();
  await expect(page.locator('.cropper-crop-box')).toBeInViewport({ ratio: 0.99 });
  await look(page, 'settings-crop');
  await button(page, 'Apply').click();
  // Limited to PUT, so that a mere reading of the account cannot use up the failure meant for
  // saving.
  demo.addMishap({ path: '/whoami/', method: 'PUT', status: 500 });
  await button(page, 'Save changes').click();
  await expect(page.getByRole('alert')).toBeVisible();
  // Nothing is entered again: slogan and cropped picture must still be in the form after the
  // failed attempt.
  await button(page, 'Save changes').click();
  await expect(page.getByRole('status')).toContainText('The adjustments have been saved.');

  await page.goto('/#/');
  const own = button(page, 'Carla Rossi').locator('img');
  await expect(own).toHaveAttribute('src', /me\.png$/);
  // Until the image has loaded, both sizes are 0 and the ratio is NaN, so the check is repeated. A
  // result of 1 proves that the square crop was saved and not the original shape.
  await expect
    .poll(() => own.evaluate((image: HTMLImageElement) => image.naturalWidth / image.naturalHeight))
    .toBe(1);
  const bruno = await openWindow('bruno', '/contacts');
  await bruno.getByRole('searchbox').fill('Rossi');
  await bruno.keyboard.press('Enter');
  await expect(bruno.getByText('«Tea <first>»')).toBeVisible();
  await expect(bruno.locator(`img[src="${carla.profile_image_url}"]`)).toBeVisible();
});

test('what was changed on the phone outlasts a new slogan on the desktop', async ({
  page,
  demo,
  openWindow,
}) => {
  // The desktop is opened before the phone saves, so what it has loaded still holds the old
  // number.
  const desktop = await openWindow('carla', '/');
  await expect(button(desktop, 'Carla Rossi')).toBeVisible();
  await openAs(page, demo, 'carla', PROFILE);
  await page.getByLabel('Mobile phone number').fill('+41 79 555 77 77');
  await button(page, 'Save changes').click();
  await expect(page.getByText('The adjustments have been saved.')).toBeVisible();

  // Saved before the account has come.
  demo.addMishap({ path: '/whoami/', method: 'GET', delay: 3000 });
  // Setting the hash moves within the running app without loading the document anew, so the
  // desktop keeps its outdated state.
  await desktop.evaluate((path) => (location.hash = path), PROFILE);
  await desktop.getByLabel('Slogan').fill('Tea first');
  await button(desktop, 'Save changes').click();
  await expect(desktop.getByText('The adjustments have been saved.')).toBeVisible();

  // Both values must stand side by side. If the desktop sent back its whole old account along with
  // the slogan, the number from the phone would be lost.
  expect(personOf(demo, 'carla')).toMatchObject({
    slogan: 'Tea first',
    phone_mobile: '+41 79 555 77 77',
  });
});

test('another language holds for the whole app; unsaved changes are asked about', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla', '/settings');
  await page.getByRole('link', { name: 'Edit my profile' }).click();
  await page.getByRole('combobox', { name: 'Language' }).selectOption({ label: 'Français' });
  // The chosen language is not saved yet, so going back raises a question, still in English. No
  // stays on the form and keeps the choice for the save that follows.
  await button(page, 'Back').click();
  await button(page, 'No').click();
  await button(page, 'Save changes').click();

  await expect(page.getByRole('combobox', { name: 'Langue', exact: true })).toBeVisible();
  await button(page, 'Retour').click();
  await expect(page.getByRole('navigation').getByRole('button', { name: 'Plus' })).toBeVisible();
  await page.getByRole('link', { name: /Zentory/ }).click();
  await expect(page.getByRole('heading', { name: 'À propos de Zentory' })).toBeVisible();
  await look(page, 'settings-info');
});

test('a new password holds after a refused one, without its blanks', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/settings/user-change-password');
  await page.getByLabel('Current password').fill('demo');
  // The blank at the end is deliberate. The first repetition differs in its last digit and is
  // refused; the second, 'Blue-sky7', matches although it has no blank, so the blank must not
  // count.
  await page.getByLabel('Enter a new password').fill('Blue-sky7 ');
  await page.getByLabel('Repeat new password').fill('Blue-sky8');
  await button(page, 'Save password').click();
  await expect(page.getByRole('alert')).toHaveText('The passwords do not match');
  await look(page, 'settings-password');

  await page.getByLabel('Repeat new password').fill('Blue-sky7');
  await button(page, 'Save password').click();
  await expect(page).toHaveURL(/#\/user\/login$/);
  // The login takes the password without the blank, which shows that it was also stored that way.
  await signIn(page, 'carla', 'Blue-sky7');

  await expect(button(page, 'Carla Rossi')).toBeVisible();
  await page.goto('/#/settings');
  await button(page, 'Log out').click();
  await button(page, 'Yes').click();
  await expect(page).toHaveURL(/#\/user\/login$/);
});

test('an absence shows on the profile and in the chat, loses its end, and is deleted', async ({
  page,
  demo,
  openWindow,
}) => {
  const carla = personOf(demo, 'carla');
  // `Object.assign` changes the person itself and returns it, so Anna's window comes up in English
  // and the word 'absent' can be looked for later.
  const anna = Object.assign(personOf(demo, 'anna'), { language: 'en' });
  await openAs(page, demo, 'carla', PROFILE);
  await button(page, 'Edit absences').click();
  await button(page, 'Create new absence').click();
  const panel = page.getByRole('dialog');
  // The last date field is the end of the absence. A locator searches anew at each use, so the
  // same constant also serves when the absence is edited further down.
  const until = panel.locator('input[type=date]').last();
  await expect(until).not.toHaveValue('');
  await until.fill('2001-01-01');
  await panel.getByLabel('Notification of absence').fill('In the <hills>');
  await button(page, 'Create').click();
  await expect(panel).toContainText('must be before');
  await look(page, 'settings-absence-editor');
  await until.fill('2099-01-01');
  await button(page, 'Create').click();
  // Only a day was entered; the end is shown as 23:59, so the last day counts in full.
  await expect(panel.getByText('01.01.2099, 23:59')).toBeVisible();
  await look(page, 'settings-absences');
  // Tab leads through the panel to its cross in the header and back, never to the page behind.
  await button(page, 'Edit').focus();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('banner').getByRole('button')).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(button(page, 'Create new absence')).toBeFocused();

  const colleague = await openWindow('anna', `/contacts/${carla.id}`);
  await expect(colleague.getByText('In the <hills>')).toBeVisible();
  await colleague.goto(
    `/#/chat/chat/${chatStateOf(demo.installation()).directChat(anna, carla).id}`,
  );
  // The step to the chat changes only the part after the #, which loads no new document. The
  // reload makes the app fetch the chat afresh, with the absence in it.
  await colleague.reload();
  await expect(colleague.getByRole('banner').getByText('absent')).toBeVisible();

  await button(page, 'Edit').click();
  // The stored end has to be in the field before it is emptied; otherwise the form could fill it
  // in after the clearing.
  await expect(until).not.toHaveValue('');
  await until.fill('');
  await button(page, 'Apply').click();
  // Only null passes, which stands for an absence with an open end. With no absence at all the
  // value would be undefined, and the poll would go on.
  await expect.poll(() => carla.absences[0]?.end).toBeNull();
  await button(page, 'Delete').click();
  await button(page, 'Yes').click();
  await expect(panel.getByText('There are no absences')).toBeVisible();
});

test('push exceptions are sent in the order of the list, and a failed switch goes back', async ({
  page,
  demo,
}) => {
  // Reads title and switch of the stored exceptions in the order in which they are kept. It is a
  // function so that `expect.poll` sees the state anew each time.
  const stored = () =>
    [...pushExceptionsOf(demo.installation()).keys()].map(({ object_info, is_message_enabled }) => [
      object_info.title,
      is_message_enabled,
    ]);
  // `choice` finds the radio itself, to check its state; `choose` clicks the text beside it, as a
  // user does.
  const choice = (title: string, name: string) =>
    page.getByRole('group', { name: title }).getByRole('radio', { name });
  const choose = (title: string, name: string) =>
    page.getByRole('group', { name: title }).getByText(name).click();
  await openAs(page, demo, 'carla', PROFILE);
  // The first loading of the exceptions fails, and Refresh has to bring them.
  demo.addMishap({ path: '/push_exceptions/', status: 500 });
  await button(page, 'Edit exceptions').click();
  await button(page, 'Refresh').click();
  await button(page, 'Add channels').click();
  // Ticked in the opposite order to the list: Kantine first, then Aktuell. The stored order
  // further down is Aktuell, Kantine, so the list decides and not the clicks.
  await page.getByRole('checkbox', { name: 'Kantine' }).click();
  await page.getByRole('checkbox', { name: 'Aktuell' }).click();
  await expect(choice('Aktuell', 'Never active')).toBeDisabled();
  await choose('Kantine', 'Never active');
  await look(page, 'settings-push-add');
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect.poll(stored).toEqual([
    ['Aktuell', true],
    ['Kantine', false],
  ]);
  await expect(button(page, 'Add chats')).toBeVisible();
  await look(page, 'settings-push');

  // The late failure leaves time for the switch to move before the refusal arrives; afterwards it
  // has to stand on 'Never active' again.
  demo.addMishap({ path: '/push_exceptions/', status: 500, delay: 200 });
  await choose('Kantine', 'Always active');
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(choice('Kantine', 'Never active')).toBeChecked();
  await page
    .getByRole('group', { name: 'Aktuell' })
    .getByRole('button', { name: 'Remove' })
    .click();
  // Kantine is still false, so the failed switch never reached the store, and only Aktuell was
  // removed.
  await expect.poll(stored).toEqual([['Kantine', false]]);
});

test('a block is lifted, and its entry leaves the settings', async ({ page, demo }) => {
  // The block is made directly through the API, before the app opens, so the settings find it at
  // their first loading.
  const { access_token } = demo.installation().logIn(personOf(demo, 'carla'));
  await page.request.post('/api/reports/user_block/', {
    data: { block_user: personOf(demo, 'bruno').id },
    headers: { Authorization: `Bearer ${access_token}` },
  });
  await openAs(page, demo, 'carla', '/settings');
  await page.getByRole('link', { name: 'Blocked Contacts' }).click();
  await expect(page.getByText(/^Blocked on: /)).toBeVisible();
  await look(page, 'settings-blocked');

  await button(page, 'Unblock').click();

  await expect(page.getByRole('status')).toHaveText('Bruno Favre is no longer blocked');
  await button(page, 'Back').click();
  // The visible link proves that the settings are drawn. Without it, the check for the hidden
  // entry would also pass on an empty page.
  await expect(page.getByRole('link', { name: 'Privacy statement' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Blocked Contacts' })).toBeHidden();
});

test.describe('on Android', () => {
  // Called inside the group, so Android applies to this test and not to those above.
  useAndroid();

  test('the back button leaves the saved profile at the first press', async ({ page, demo }) => {
    await openAs(page, demo, 'carla', '/settings');
    await page.getByRole('link', { name: 'Edit my profile' }).click();
    await expect(page.getByLabel('Department')).not.toHaveValue('');
    await page.getByLabel('Slogan').fill('Tea first');
    await button(page, 'Save changes').click();
    await expect(page.getByText('The adjustments have been saved.')).toBeVisible();

    // One press must do: neither a question about unsaved changes nor a leftover history entry may
    // hold it up after the save.
    await pressBack(page);

    await expect(page).toHaveURL(/#\/settings$/);
  });
});
