/*
 * Takes a picture of each page of each feature on a narrow screen, in two languages, and checks on
 * the way that the page has really opened and loaded. The signed-in pages come from the shared
 * list of stops, the others from a short list below.
 */
import { glance, watchLoading } from '../look.ts';
import { expect, openAs, test } from '../road.ts';
import { FEATURES } from './stops.ts';

/** The languages with the longest texts. */
const PEOPLE = [
  { username: 'anna', language: 'de' },
  { username: 'bruno', language: 'fr' },
];

test.use({ viewport: { width: 320, height: 900 } });

for (const [feature, stops] of Object.entries(FEATURES)) {
  for (const { username, language } of PEOPLE) {
    test(`the pages of ${feature} fit a narrow phone in "${language}"`, async ({ page, demo }) => {
      // Set up before the first page is opened, and the function it returns is awaited ahead of
      // each picture.
      const loaded = watchLoading(page);
      await openAs(page, demo, username, '/settings');
      await expect(page.getByRole('navigation').getByRole('link').first()).toBeVisible();

      for (const { name, path, taps = [] } of stops) {
        const address = `/#${typeof path === 'string' ? path : path(demo, username)}`;
        const picture = `narrow/${feature}-${name}-${language}`;
        await page.goto(address);
        await loaded();
        await glance(page, picture);
        // Checked after loading, so that a page which sends the user elsewhere is noticed and its
        // picture isn't taken for the right one.
        expect(page.url(), `${name} opens`).toContain(address);
        await expect(page.locator('zen-base-load-failure'), `${name} loads`).toHaveCount(0);
        // The taps build on one another. With two of them there are three pictures: the untouched
        // page, then one ending in -1 and one in -2.
        for (const [index, selector] of taps.entries()) {
          await page.locator(selector).click();
          await loaded();
          await glance(page, `${picture}-${index + 1}`);
        }
      }
    });
  }
}

const SIGNED_OUT = [
  'login',
  'password-forgot',
  'password-forgot/success',
  'account-forgot',
  'account-forgot/success',
];

for (const { language } of PEOPLE) {
  test.describe(() => {
    // Nobody is signed in here, so the language has to come from the browser, for example de-CH.
    test.use({ locale: `${language}-CH` });

    test(`the pages before the login fit a narrow phone in "${language}"`, async ({ page }) => {
      const loaded = watchLoading(page);
      for (const name of SIGNED_OUT) {
        await page.goto(`/#/user/${name}`);
        await expect(page.locator('zen-base-login-header')).toBeVisible();
        await loaded();
        // Replaces the first slash only, which is enough as no name has two:
        // password-forgot/success becomes password-forgot-success.
        await glance(page, `narrow/user-${name.replace('/', '-')}-${language}`);
        expect(page.url(), `${name} opens`).toContain(name);
      }
    });
  });
}
