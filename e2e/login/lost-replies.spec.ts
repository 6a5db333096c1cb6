import { cutLine, holdBack, loseReply } from '../line.ts';
import { answer, button, expect, openInEnglish, personOf, signIn, test } from '../road.ts';

const PASSWORD = 'Hello-2-you';

test('the first password is set although its answer got lost', async ({ page, demo }) => {
  await openInEnglish(page, demo, 'nino');
  await button(page, 'Agree').click();
  await answer(page, 'Agree');
  await page.getByLabel('Enter password').fill(PASSWORD);
  await page.getByLabel('Confirm password').fill(PASSWORD);
  await loseReply(page, /set_password/);

  await page.keyboard.press('Enter');

  await expect(page.getByLabel('Enter e-mail address')).toBeVisible();
  expect(personOf(demo, 'nino').password).toBe(PASSWORD);
});

test('another first password replaces the one whose answer got lost', async ({ page, demo }) => {
  const next = button(page, 'Continue');
  const told = page.getByRole('alert').filter({ hasText: 'may have been saved' });
  const type = async (password: string) => {
    await page.getByLabel('Enter password').fill(password);
    await page.getByLabel('Confirm password').fill(password);
    await next.click();
  };
  await openInEnglish(page, demo, 'nino');
  await button(page, 'Agree').click();
  await answer(page, 'Agree');
  await loseReply(page, /set_password/);
  const mend = await cutLine(page, /\/whoami\/$/);
  await type(PASSWORD);
  await expect(told).toBeVisible();
  // Another look ends without a line, too.
  await next.click();
  await expect(told).toBeHidden();
  await expect(told).toBeVisible();
  mend();

  await type('Something-else-3');

  await expect(page).toHaveURL(/#\/user\/login$/);
  await signIn(page, 'nino', 'Something-else-3');
  await expect(button(page, 'Nino Keller')).toBeVisible();
});

test('the first login takes nothing that it would not save', async ({ page, demo }) => {
  const next = button(page, 'Continue');
  await openInEnglish(page, demo, 'nino');
  await button(page, 'Agree').click();
  await answer(page, 'Agree');
  await page.getByLabel('Enter password').fill(PASSWORD);
  await page.getByLabel('Confirm password').fill(PASSWORD);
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
