/*
 * Goes through login and logout as a user sees them: wrong and expired passwords, sessions that
 * end, the choice of a company at a central login, the language and the browser's history. Tests
 * start either at the login form or already logged in through openAs. Faults come from the demo as
 * a mishap or ended sessions, or from a changed entry in local storage, which keeps the login
 * across reloads and is shared by the tabs of a context.
 */
import { AT_A_HUB } from '../look.ts';
import { expect, look, openAs, signIn, test } from '../road.ts';

test('signs in and stands on the start page, also after a reload', async ({ page }) => {
  await signIn(page);
  await expect(page).toHaveURL(/#\/$/);
  await expect(page.getByRole('button', { name: 'Carla Rossi' })).toBeVisible();

  await page.reload();
  await expect(page.getByRole('button', { name: 'Carla Rossi' })).toBeVisible();
});

test('tells a wrong password from an expired one, and keeps the name', async ({ page }) => {
  await signIn(page, 'carla', 'wrong');
  await expect(page.getByText('Please check your entries.')).toBeVisible();
  await expect(page.getByText('Password entry for carla')).toBeVisible();
  await look(page, 'login-password');

  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByLabel('Enter your user name')).toHaveValue('carla');
  await look(page, 'login-name');

  await signIn(page, 'petra');
  await expect(page.getByText('Your password has been expired')).toBeVisible();
});

test('asks again for an account that did not arrive', async ({ page, demo }) => {
  // The account fails to arrive once after the password was accepted, so the login stands but the
  // app doesn't know yet whose it is. The long timeout below leaves room for it to ask again by
  // itself.
  demo.addMishap({ path: '/whoami/', status: 500 });
  await signIn(page);
  await expect(page.getByRole('button', { name: 'Carla Rossi' })).toBeVisible({ timeout: 15_000 });
});

test('changes every text of the page with the language', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Change language (en)' }).click();
  await page.getByLabel('Language').selectOption({ label: 'Français' });
  await look(page, 'login-language');
  await page.getByRole('button', { name: 'Appliquer' }).click();

  await expect(page.getByRole('button', { name: 'Apply' })).toBeHidden();
  // The $ matters: Continue is also the start of the French Continuer, which must not count as a
  // text left in English.
  const words = /Continue$|Change language|Forgot|Enter your/;
  await expect(page.getByText(words)).toHaveCount(0);
  await expect(page.getByRole('button', { name: /\(fr\)/ })).toBeVisible();
});

test('leads to the login page when the login has expired', async ({ page, demo }) => {
  await openAs(page, demo, 'carla');
  await expect(page.getByRole('button', { name: 'Carla Rossi' })).toBeVisible();
  // A 1 in place of the stored time lies far in the past, so the app must find the login expired
  // by itself when the next link is followed.
  await page.evaluate(() => localStorage.setItem('zentory_app_oauth_token_refresh_dt', '1'));

  await page.getByRole('link', { name: 'Contacts' }).click();

  await expect(page).toHaveURL(/#\/user\/login/);
});

test('leads out when the server refuses the login, and leaves nothing of the user behind', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'carla');
  await expect(page.getByRole('button', { name: 'Carla Rossi' })).toBeVisible();
  // The browser still holds its token, so the app has to learn of the end from a refused request.
  demo.installation().endSessions();

  // At a pause, the app reports to the server.
  await page.evaluate(() => document.dispatchEvent(new Event('pause')));

  await expect(page).toHaveURL(/#\/user\/login/);
  const keys = await page.evaluate(() =>
    Object.keys(localStorage).filter((key) => key.startsWith('zentory_app')),
  );
  // Settings may stay, as they say nothing of the user. The keys are sorted because local storage
  // promises no order.
  expect(keys.sort()).toEqual(['zentory_app_settings', 'zentory_app_settings_last_update']);
});

test.describe('with a central login', () => {
  test.use({ isHub: true });

  test.describe('while its chooser fades out', () => {
    test.use({ keepsWhatLeaves: true });

    test('asks again after the password for a company that was passed over', async ({ page }) => {
      const password = page.getByLabel('Enter password');
      await page.goto('/');
      await page.getByLabel('Enter your user name').fill('carla');
      await page.getByRole('button', { name: 'Continue' }).click();
      // Applies without a choice, which passes the company over; the login then has to bring the
      // chooser back.
      await page.getByRole('button', { name: 'Apply' }).click();
      await expect(page.getByRole('combobox')).toBeHidden();
      await expect(password).toBeFocused();
      await password.fill('demo');
      await page.getByRole('button', { name: 'Login' }).click();

      await page.getByRole('combobox').selectOption({ label: 'Bergwerk GmbH' });
      await page.getByRole('button', { name: 'Apply' }).click();

      await expect(password).toBeFocused();
      await page.keyboard.press('Enter');
      await expect(page.getByRole('button', { name: 'Carla Rossi' })).toBeVisible();
    });
  });

  test('lets one choose the company first', async ({ page }) => {
    await page.goto('/');
    await page.getByLabel('Enter your user name').fill('carla');
    await page.getByRole('button', { name: 'Continue' }).click();
    await expect(page.getByText('Please select your company.')).toBeVisible();
    await look(page, 'login-company', AT_A_HUB);
    await page.getByRole('combobox').selectOption({ label: 'Bergwerk GmbH' });
    await page.getByRole('button', { name: 'Apply' }).click();
    await expect(page.getByText('Password entry for carla at Bergwerk GmbH')).toBeVisible();
    await page.getByLabel('Enter password').fill('demo');
    await page.getByRole('button', { name: 'Login' }).click();

    await expect(page.getByRole('button', { name: 'Carla Rossi' })).toBeVisible();
  });
});

test('sends the password as it was corrected and the chosen language, and blames nobody for a server error', async ({
  page,
  demo,
}) => {
  demo.addMishap({ path: '/oauth/token/', status: 500 });
  await page.goto('/');
  await page.getByLabel('Enter your user name').fill('carla ');
  await page.getByRole('button', { name: 'Continue' }).click();
  const password = page.getByLabel('Enter password');
  // Typed key by key, the field goes through "blue " on its way to "blue sky ". Trimmed at each
  // key, it would end as "bluesky"; the request must lose the last space and keep the inner one.
  await password.pressSequentially('blue x');
  await password.press('Backspace');
  await password.pressSequentially('sky ');
  await page.getByRole('button', { name: 'Change language (en)' }).last().click();
  await page.getByLabel('Language').selectOption({ label: 'Deutsch' });
  // Escape and not Apply: the chosen language has to reach the request all the same.
  await page.keyboard.press('Escape');

  const request = page.waitForRequest(/oauth\/token/);
  await page.getByRole('button', { name: 'Login' }).click();

  expect((await request).postDataJSON()).toMatchObject({
    username: 'carla',
    password: 'blue sky',
    language: 'de',
  });
  await expect(page.getByRole('alert')).toHaveText(/schief/);
});

test('leaves neither the login nor the logout in the history', async ({ page }) => {
  await page.goto('/');
  await expect(page).toHaveURL(/#\/user\/login/);
  const entries = () => page.evaluate(() => history.length);
  const before = await entries();
  await page.getByLabel('Enter your user name').fill('carla');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Enter password').fill('demo');
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page).toHaveURL(/#\/$/);
  // The start page has to take the place of the login entry; one entry more would let the back
  // button return to the login.
  expect(await entries()).toBe(before);

  await page.goto('/#/user/logout');

  await expect(page.getByLabel('Enter your user name')).toBeVisible();
  // One more for the address that goto opened. The login page must replace it and add none.
  expect(await entries()).toBe(before + 1);
});

test('starts anew in a tab when somebody else signs in in another', async ({
  page,
  context,
  demo,
}) => {
  await openAs(page, demo, 'anna');
  await expect(page.getByRole('button', { name: 'Anna Berger' })).toBeVisible();

  // Both tabs share local storage, as they belong to one context. The first one isn't touched from
  // here on and must follow by itself.
  const other = await context.newPage();
  await other.goto('/#/user/logout');
  await expect(page).toHaveURL(/#\/user\/login/);
  await signIn(other, 'carla');

  await expect(page.getByRole('button', { name: 'Carla Rossi' })).toBeVisible();
});
