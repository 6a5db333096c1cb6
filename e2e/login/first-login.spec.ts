/*
 * Walks nino, whose first login is still to come, through the policy, a new password, the e-mail
 * address and the photo up to the start page. One test takes the long way with wrong entries and a
 * failing server, compares what the installation has stored and signs in again. The others look at
 * single dangers on the way, such as a failure text that flashes up, Enter pressed twice, or the
 * back button afterwards.
 */
import { pressBack, useAndroid } from '../android.ts';
import {
  answer,
  expect,
  look,
  openInEnglish,
  personOf,
  signIn,
  speakEnglish,
  test,
} from '../road.ts';

const PHOTO = {
  name: 'nino.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkaPhfDwAEAAH/iZk9HQAAAABJRU5ErkJggg==',
    'base64',
  ),
};

test('a new colleague reads the policy first, and nothing of a failure', async ({ page, demo }) => {
  speakEnglish(demo, 'nino');
  await page.addInitScript(() => {
    // Starts before the app's own scripts and looks whenever nodes come or go, so a text that
    // stands for a moment counts as well. The body may not exist yet by then.
    new MutationObserver(() => {
      if (document.body?.innerText.includes('something went wrong')) {
        Object.assign(window, { hasSeenFailure: true });
      }
    }).observe(document, { childList: true, subtree: true });
  });

  await signIn(page, 'nino');
  await expect(page.getByRole('button', { name: 'Agree' })).toBeVisible();

  expect(await page.evaluate(() => 'hasSeenFailure' in window)).toBe(false);
});

test('leads a new colleague from the first password to the start page, once', async ({
  page,
  demo,
}) => {
  const { files } = demo.installation();
  const nino = personOf(demo, 'nino');
  speakEnglish(demo, 'nino');
  const next = page.getByRole('button', { name: 'Continue' });

  await signIn(page, 'nino');
  await page.getByRole('button', { name: 'Agree' }).click();
  await answer(page, 'Agree');

  // The trailing space must not count: the confirmation without it is accepted below, and so is
  // the later login.
  await page.getByLabel('Enter password').fill('Hello-2-you ');
  await page.getByLabel('Confirm password').fill('Hello-2-me');
  await next.click();
  await expect(page.getByText('The passwords do not match')).toBeVisible();
  await look(page, 'login-first-password');
  await page.getByLabel('Confirm password').fill('Hello-2-you');
  await page.getByLabel('Confirm password').press('Enter');

  await page.getByLabel('Enter e-mail address').fill('anna@seeblick.example');
  await next.click();
  await expect(page.getByText('The email address is already in use')).toBeVisible();
  await look(page, 'login-first-email');
  await page.getByLabel('Enter e-mail address').fill('nino@seeblick.example');
  // Fails one request; the next click on the same step goes through with the address still typed
  // in.
  demo.addMishap({ path: '/set_email/', status: 500 });
  await next.click();
  await expect(page.getByText('Oops, something went wrong')).toBeInViewport();
  await look(page, 'login-first-failure');
  await next.click();

  const picker = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Select' }).click();
  await (await picker).setFiles(PHOTO);
  await expect(page.locator('img[src^="data:image/png"]')).toBeVisible();
  await look(page, 'login-first-photo');
  await next.click();
  const go = page.getByRole('button', { name: "Let's go!" });
  await expect(go).toBeVisible();
  await look(page, 'login-first-done');
  await go.click();

  await expect(page).toHaveURL(/#\/$/);
  const ownPicture = page.getByRole('button', { name: 'Nino Keller' });
  await expect(ownPicture.getByRole('presentation')).toHaveAttribute('src', /nino\.png$/);
  // A Map keeps the order of insertion, so the last value is the file that was added last.
  expect([...files.values()].at(-1)).toMatchObject({ name: PHOTO.name, content: PHOTO.buffer });
  expect(nino.email).toBe('nino@seeblick.example');

  await page.goto('/#/user/logout');
  await expect(page).toHaveURL(/#\/user\/login$/);
  await signIn(page, 'nino', 'Hello-2-you');
  await expect(ownPicture).toBeVisible();
  // Long enough for the app to lead elsewhere.
  await page.waitForTimeout(500);
  await expect(page).toHaveURL(/#\/$/);
});

test.describe('while a step fades out', () => {
  test.use({ keepsWhatLeaves: true });

  test('a second Enter puts no password into the address', async ({ page, demo }) => {
    await openInEnglish(page, demo, 'nino');
    await page.getByRole('button', { name: 'Agree' }).click();
    await answer(page, 'Agree');
    await page.getByLabel('Enter password').fill('Hello-2-you');
    await page.getByLabel('Confirm password').fill('Hello-2-you');
    // Stretches the fade so that the password step is still in the document when the second Enter
    // comes.
    await page.addStyleTag({ content: '.fade-in-out-leave { animation-duration: 3s !important }' });
    const pages: string[] = [];
    // A form that the browser submits itself would load a new address with the fields in it.
    // Listening starts after the opening, so the list stays empty unless the page is loaded again.
    page.on('request', (request) => request.isNavigationRequest() && pages.push(request.url()));

    await page.keyboard.press('Enter');
    await expect(page.getByLabel('Enter e-mail address')).toBeAttached();
    await page.keyboard.press('Enter');

    await expect(page.getByLabel('Enter password')).toBeHidden();
    expect(pages).toEqual([]);
    await expect(page.getByLabel('Enter e-mail address')).toBeVisible();
  });
});

test.describe('on Android', () => {
  useAndroid();

  test('the back button does not lead into the finished first login', async ({ page, demo }) => {
    const next = page.getByRole('button', { name: 'Continue' });
    await openInEnglish(page, demo, 'nino');
    await page.getByRole('button', { name: 'Agree' }).click();
    await answer(page, 'Agree');
    await page.getByLabel('Enter password').fill('Hello-2-you');
    await page.getByLabel('Confirm password').fill('Hello-2-you');
    for (const task of [/new personal password/, /your e-mail address/, /a profile picture/]) {
      // Looks for the button inside the step, as a step that is leaving may still hold a Continue
      // of its own. The e-mail address and the picture are passed over with nothing filled in.
      await page.locator('.step', { hasText: task }).locator(next).click();
    }
    await page.getByRole('button', { name: "Let's go!" }).click();
    await page.getByRole('link', { name: 'Contacts' }).click();
    await expect(page).toHaveURL(/#\/contacts/);
    await pressBack(page);
    await expect(page).toHaveURL(/#\/$/);

    // The press before went from the contacts to the start page; this one must not bring back a
    // step of the first login.
    await pressBack(page);

    // Long enough for the app to lead elsewhere.
    await page.waitForTimeout(500);
    await expect(page).toHaveURL(/#\/$/);
  });
});
