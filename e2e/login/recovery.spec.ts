/*
 * Walks through the recovery of a forgotten login in the browser, then looks into the demo
 * installation for what was really mailed. The first test goes from an unknown address to a mailed
 * eight-digit password and signs in with it. The second runs with `isHub` set, where a company has
 * to be chosen before the user name is mailed. Both read `mails` after the page has answered, so
 * that the mail is there to be found.
 */
import { AT_A_HUB } from '../look.ts';
import { expect, look, signIn, test } from '../road.ts';

const ADDRESS = 'carla@seeblick.example';

test('mails a way to a new password, which is asked for at the next login', async ({
  page,
  demo,
}) => {
  const email = page.getByLabel('Enter e-mail address');
  const send = page.getByRole('button', { name: 'Send' });
  await page.goto('/');
  await page.getByRole('link', { name: 'Forgot password' }).click();

  // One letter short of `ADDRESS`, so it belongs to nobody. The form stays open after the refusal
  // and takes the right address next.
  await email.fill('carl@seeblick.example');
  await send.click();
  await expect(page.getByText('The e-mail address is not known to us.')).toBeVisible();
  await look(page, 'login-recovery');
  await email.fill(ADDRESS);
  await send.click();
  await page.getByRole('button', { name: 'Back to login' }).click();

  // Asks again for the same address right away, well within the ten minutes, so this request is
  // refused.
  await page.getByRole('link', { name: 'Forgot password' }).click();
  await email.fill(ADDRESS);
  await send.click();
  await expect(page.getByText('can only be requested every 10 minutes')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(/#\/user\/login$/);

  const [mail] = demo.installation().mails;
  expect(mail?.to).toBe(ADDRESS);
  // The password is the first run of eight digits in the mail's text.
  await signIn(page, 'carla', /\d{8}/.exec(mail?.text ?? '')?.[0]);
  await expect(page.getByText('Please create a new personal password.')).toBeVisible();
});

test.describe('with a central login', () => {
  test.use({ isHub: true });

  test('mails the user name of the company that one chooses', async ({ page, demo }) => {
    await page.goto('/');
    await page.getByRole('link', { name: 'Forgotten your account' }).click();
    await page.getByLabel('Enter e-mail address').fill(ADDRESS);
    await page.getByLabel('Enter e-mail address').press('Enter');

    await page.getByRole('button', { name: 'Apply' }).click();
    await expect(page.getByText('Please select your company.')).toBeVisible();
    await page.getByRole('combobox').selectOption({ label: 'Bergwerk GmbH' });
    await page.getByRole('button', { name: 'Apply' }).click();

    await expect(page.getByText('have been sent to your e-mail address')).toBeVisible();
    await look(page, 'login-recovery-sent', AT_A_HUB);
    // The choice of the company decides who mails: installation 1 does, and installation 0 must
    // stay silent.
    expect(demo.installation(0).mails).toEqual([]);
    expect(demo.installation(1).mails).toEqual([{ to: ADDRESS, text: 'Your user name is carla.' }]);
  });
});
