/*
 * Checks the frame around the pages: the navigation, the slides between pages, the scroll position
 * and the keys on a desktop. slidesTo reads the running CSS animations inside the browser, so the
 * tests can compare names and directions instead of pictures. Scroll positions are read from the
 * content area, not from the window, because that is the element that scrolls.
 */
import type { Page } from '@playwright/test';

import { expect, look, openAs, test } from '../road.ts';

test.use({ keepsWhatLeaves: true });

test('the navigation shows its further rows after a tap on "More"', async ({ page, demo }) => {
  await openAs(page, demo, 'carla');
  const navigation = page.getByRole('navigation');
  await expect(navigation.getByRole('link', { name: 'Contacts' })).toBeVisible();
  await expect(navigation.getByRole('link', { name: 'Documents' })).toBeHidden();

  await navigation.getByRole('button', { name: 'More' }).click();
  await look(page, 'frame-navigation');
  await navigation.getByRole('link', { name: 'Documents' }).click();

  await expect(page).toHaveURL(/#\/documents/);
  await expect(navigation.getByRole('link', { name: 'Documents' })).toBeHidden();
});

/** Goes to the address and gives the names of the movements that the pages make. */
async function slidesTo(page: Page, address: string): Promise<string[]> {
  // Runs in the browser as a whole, because the animations may be over before a second call from
  // the test could look at them.
  return page.evaluate(async (hash) => {
    const pages = document.querySelector('#content > .page') as Element;
    const changed = new Promise((resolve) =>
      new MutationObserver(resolve).observe(pages, { childList: true }),
    );
    // The observer is already watching, so the change that this causes cannot be missed.
    location.hash = hash;
    await changed;
    // While pages change, the old and the new one are both children, so a slide gives two names.
    // Without a slide the list is empty.
    const slides = [...pages.children].flatMap((child) => child.getAnimations() as CSSAnimation[]);
    // Waits for the end, so that the next call does not find the movements of this one.
    await Promise.all(slides.map(({ finished }) => finished));
    await new Promise(requestAnimationFrame);
    return slides.map(({ animationName }) => animationName).sort();
  }, address);
}

test('pages slide as one goes deeper and back', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/settings');
  await expect(page.getByRole('heading', { name: 'Settings' })).toBeVisible();

  const forward = ['page-enter-forward', 'page-leave-forward'];
  const backward = ['page-enter-backward', 'page-leave-backward'];
  expect(await slidesTo(page, '#/settings/user-account')).toEqual(forward);
  // Both addresses are equally deep, and this change is expected to slide backward.
  expect(await slidesTo(page, '#/settings/zentory-info')).toEqual(backward);
  expect(await slidesTo(page, '#/settings')).toEqual(backward);
  expect(await slidesTo(page, '#/contacts')).toEqual([]);
  // The page that left is gone, not only out of sight.
  await expect(page.locator('zen-base-settings')).toHaveCount(0);
});

test('a deeper page slides in from the right', async ({ page }) => {
  await page.goto('/');
  const link = page.getByRole('link', { name: 'Forgot password' });
  await expect(link).toBeVisible();
  // Starts watching before the click and is awaited only after it, since the slide is short. On a
  // screen 390 wide the new page must be seen with its left edge beyond 195.
  const beside = page.waitForFunction(() => {
    const newPage = document.querySelector('.page-enter-forward');
    return newPage && newPage.getBoundingClientRect().left > window.innerWidth / 2;
  });

  await link.click();

  await beside;
  await expect(page.getByLabel('Enter e-mail address')).toBeInViewport();
});

test('a page opens at its top, however far one had scrolled on the one before', async ({
  page,
  demo,
}) => {
  // A low window, so that the page for a new poll is long enough to be scrolled by 300.
  await page.setViewportSize({ width: 390, height: 400 });
  const content = page.locator('#content');
  await openAs(page, demo, 'anna', '/polls');
  const poll = page.getByText('Wohin geht der nächste Ausflug?');
  await expect(poll).toBeVisible();
  await page.goto('/#/polls/create');
  await expect(poll).toBeHidden();
  await content.evaluate((element) => element.scrollTo(0, 300));
  // Makes sure that the page was really scrolled, else the 0 at the end would prove nothing.
  await expect.poll(() => content.evaluate(({ scrollTop }) => scrollTop)).toBe(300);

  await page.goBack();

  await expect(poll).toBeVisible();
  expect(await content.evaluate(({ scrollTop }) => scrollTop)).toBe(0);
});

/** The sum of how far the content area and the lists in it are scrolled. */
const scrolled = (page: Page) =>
  page
    .locator('#content, #content *')
    .evaluateAll((elements) => elements.reduce((sum, { scrollTop }) => sum + scrollTop, 0));

test.describe('on a desktop', () => {
  test.use({ isMobile: false, viewport: { width: 1000, height: 500 } });

  for (const { name, path, text } of [
    { name: 'feed', path: '/', text: 'Kantine' },
    { name: 'timeline', path: '/timeline', text: 'Inventur' },
    { name: 'contacts', path: '/contacts', text: 'Anna Berger' },
  ]) {
    test(`keys scroll the ${name}, at the start and after a change of page`, async ({
      page,
      demo,
    }) => {
      await openAs(page, demo, 'anna', path);
      const entry = page.getByText(text).filter({ visible: true }).first();
      // The first key is pressed right after the start, the second after a visit to the settings.
      // Nothing is clicked in between, so the keys must work without the user choosing the list
      // first.
      for (const key of ['PageDown', 'Space']) {
        await expect(entry).toBeVisible();
        const before = await scrolled(page);
        await page.keyboard.press(key);
        // Compared with the value before the key, and by more than 100, so that a tiny shift does
        // not count.
        await expect.poll(() => scrolled(page)).toBeGreaterThan(before + 100);
        await page.goto('/#/settings');
        await expect(entry).toBeHidden();
        await page.goto(`/#${path}`);
      }
    });
  }
});
