/*
 * Breaks or delays single requests of the first login and of a central login, and checks that what
 * the user sees fits what the server holds. A request may have done its work though its answer got
 * lost, so the app has to find out before it lets somebody type another password. While an answer
 * is awaited, the fields must refuse further typing. Faults are put in place just before the step
 * that they are meant for.
 */
import { cutLine, holdBack, loseReply } from '../line.ts';
import { answer, button, expect, openInEnglish, personOf, test } from '../road.ts';

const PASSWORD = 'Hello-2-you';

test('the first password is set although its answer got lost', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'nino');
  await button(page, 'Agree').click();
  await answer(page, 'Agree');
  await page.getByLabel('Enter password').fill(PASSWORD);
  await page.getByLabel('Confirm password').fill(PASSWORD);
  // The server stores the password and the connection breaks before its answer, so the app has to
  // find out by itself that the password holds.
  await loseReply(page, /set_password/);

  await page.keyboard.press('Enter');

  await expect(page.getByLabel('Enter e-mail address')).toBeVisible();
  expect(personOf(demo, 'nino').password).toBe(PASSWORD);
});

test('no other first password is typed while the one before may hold', async ({ page, demo }) => {
  const field = page.getByLabel('Enter password');
  const next = button(page, 'Continue');
  const told = page.getByRole('alert').filter({ hasText: 'may have been saved' });
  await openInEnglish(page, demo, 'nino');
  await button(page, 'Agree').click();
  await answer(page, 'Agree');
  await field.fill(PASSWORD);
  await page.getByLabel('Confirm password').fill(PASSWORD);
  await loseReply(page, /set_password/);
  // With this cut, too, the app can't learn whether the password holds, so it has to leave the
  // question open and lock the field.
  const mend = await cutLine(page, /\/whoami\/$/);
  await next.click();
  await expect(told).toBeVisible();
  await expect(field).toBeDisabled();
  // Another look ends without a line, too.
  await next.click();
  // The message goes and comes back, which shows that the second look really ran.
  await expect(told).toBeHidden();
  await expect(told).toBeVisible();
  mend();

  await next.click();

  await expect(page.getByLabel('Enter e-mail address')).toBeVisible();
  expect(personOf(demo, 'nino').password).toBe(PASSWORD);
});

test('another first password is taken once the one before is known not to hold', async ({
  page,
  demo,
}) => {
  const type = async (password: string) => {
    await page.getByLabel('Enter password').fill(password);
    await page.getByLabel('Confirm password').fill(password);
    await button(page, 'Continue').click();
  };
  await openInEnglish(page, demo, 'nino');
  await button(page, 'Agree').click();
  await answer(page, 'Agree');
  // The server fails without storing the password, and the app can still ask about the account, so
  // a new password must be taken.
  demo.addMishap({ path: '/set_password/', status: 502 });
  await type(PASSWORD);
  await expect(page.getByRole('alert')).toBeVisible();

  await type('Something-else-3');

  await expect(page.getByLabel('Enter e-mail address')).toBeVisible();
  expect(personOf(demo, 'nino').password).toBe('Something-else-3');
});

test('the first login takes nothing that it would not save', async ({ page, demo }) => {
  const next = button(page, 'Continue');
  await openInEnglish(page, demo, 'nino');
  await button(page, 'Agree').click();
  await answer(page, 'Agree');
  await page.getByLabel('Enter password').fill(PASSWORD);
  await page.getByLabel('Confirm password').fill(PASSWORD);
  // Holds the request so that the busy state lasts long enough to type into the field, which must
  // ignore the key.
  const release = await holdBack(page, /set_password/);
  await page.keyboard.press('Enter');
  await expect(next).toHaveAttribute('aria-busy', 'true');
  await page.keyboard.type('!');
  await expect(page.getByLabel('Confirm password')).toHaveValue(PASSWORD);
  release();
  await expect(page.getByLabel('Enter e-mail address')).toBeVisible();
});

test.describe('with a central login', () => {
  test.use({ isHub: true });

  for (const { page: where, link, label, typed } of [
    { page: 'login', link: null, label: 'Enter your user name', typed: 'carla' },
    {
      page: 'recovery',
      link: 'Forgotten your account',
      label: 'Enter e-mail address',
      typed: 'carla@seeblick.example',
    },
  ]) {
    test(`the companies are those of what stands there: ${where}`, async ({ page }) => {
      await page.goto('/');
      if (link) {
        await page.getByRole('link', { name: link }).click();
      }
      const field = page.getByLabel(label);
      await field.fill(typed);
      // The x comes while the companies are being fetched; were it taken, the list would belong to
      // another entry than the one shown.
      const release = await holdBack(page, /\/hub\//);
      await field.press('Enter');
      await expect(page.locator('[aria-busy=true]')).toBeVisible();
      await page.keyboard.type('x');
      await expect(field).toHaveValue(typed);

      release();
      await expect(page.getByRole('combobox')).toBeVisible();
    });
  }
});
