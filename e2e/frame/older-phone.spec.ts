/*
 * Runs the app in a browser from which newer functions have been removed, and visits its main
 * pages. A page that still needs one of them would fail to show its content. The removal has to
 * happen before the app's own code is loaded.
 */
import { groupOf } from '../chat/steps.ts';
import { expect, openInEnglish, test } from '../road.ts';

/** Takes away what came to browsers after the oldest ones of `.browserslistrc`. */
function forgetNews(): void {
  // Defined inside, as the function is sent to the browser without its surroundings.
  // Reflect.deleteProperty gives false where delete could throw in strict mode.
  const forget = (owner: object, ...names: readonly string[]) =>
    names.forEach((name) => Reflect.deleteProperty(owner, name));
  forget(URL, 'canParse', 'parse');
  forget(Promise, 'withResolvers', 'try');
  forget(Object, 'groupBy');
  forget(Map, 'groupBy');
  forget(Array, 'fromAsync');
  forget(AbortSignal, 'any');
  forget(Document.prototype, 'startViewTransition');
  forget(HTMLElement.prototype, 'showPopover', 'hidePopover', 'togglePopover', 'popover');
  forget(Set.prototype, 'union', 'intersection', 'difference', 'isSubsetOf', 'isSupersetOf');
  forget(String.prototype, 'isWellFormed', 'toWellFormed');
  // Two steps up from an array's iterator lies the prototype that iterators share, where these
  // helpers live.
  forget(Object.getPrototypeOf(Object.getPrototypeOf([].values())) as object, 'map', 'filter');
  forget(window, 'Iterator', 'navigation', 'Temporal');
}

test('the app runs on a phone of some years ago', async ({ page, demo }) => {
  // Runs on each load before the page's own scripts.
  await page.addInitScript(forgetNews);
  await openInEnglish(page, demo, 'anna');
  await expect(page.locator('zen-base-list-post').first()).toBeVisible();

  await page.goto(`/#/chat/chat/${groupOf(demo, 'OK <Sommerfest>').id}`);
  const file = page.getByRole('link', { name: 'Hausordnung.pdf' });
  await expect(file).toHaveAttribute('href', /^http/);

  for (const path of ['contacts', 'documents', 'forms', 'polls', 'timeline', 'settings']) {
    await page.goto(`/#/${path}`);
    await expect(page.locator('main button').first()).toBeVisible();
  }
});
