/*
 * Walks through the stops of each feature in several states of the device and the company's style,
 * and looks for controls that are covered and text that is too pale. Each pair of state and
 * feature becomes a test of its own when the module loads. A state is prepared before the app
 * opens, because settings and page scripts have to be there when it starts. Faults are gathered
 * along the whole walk and compared with an empty list at its end, so one run names them all.
 */
import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from '@playwright/test';

import { DAY } from '../../demo/frame/time.ts';
import type { DemoServer } from '../../demo/server.ts';
import { settingsOf } from '../../demo/system/settings.ts';
import { settle, watchLoading } from '../look.ts';
import { expect, openAs, personOf, test } from '../road.ts';
import { FEATURES } from './stops.ts';

/**
 * The state's text goes into the test's title and the names of its pictures, so it must be unique
 * and fit for a file name. Without a viewport, 390 by 844 is used.
 */
interface State {
  readonly state: string;
  readonly viewport?: { readonly width: number; readonly height: number };
  readonly prepare?: (demo: DemoServer, page: Page) => void | Promise<unknown>;
}

/**
 * Speaks the DevTools protocol, for which Playwright opens sessions in Chromium only.
 */
async function keepClear(page: Page, insets: object): Promise<void> {
  const cdp = await page.context().newCDPSession(page);
  await cdp.send('Emulation.setSafeAreaInsetsOverride', { insets });
}

const STATES: readonly State[] = [
  {
    state: 'with the password banner under a notch',
    prepare: (demo, page) => {
      personOf(demo, 'anna').password_expiration = new Date(Date.now() + 2 * DAY).toISOString();
      return keepClear(page, { top: 47, bottom: 34 });
    },
  },
  {
    state: 'in dark colours',
    prepare: (demo) => {
      const settings = settingsOf(demo.installation());
      settings.set('STYLE_LOGIN_BG', '#14202b');
      settings.set('STYLE_DIALOG_BG', '#16324a');
      settings.set('STYLE_HEADER_BG', '#1f3447');
      settings.set('STYLE_HEADER_COLOR', '#ffffff');
      settings.set('STYLE_HEADER_LINK_COLOR', '#dde4ea');
    },
  },
  { state: 'on a turned phone', viewport: { width: 667, height: 375 } },
  {
    state: 'in large text',
    prepare: (_demo, page) => page.addInitScript(enlargeText),
  },
];

/**
 * Is sent to the page as text, so it can use nothing from outside its own body. It runs before the
 * page's scripts, when there may be no head yet, hence the wait for DOMContentLoaded.
 */
function enlargeText(): void {
  const style = document.createElement('style');
  style.textContent = 'body, body * { text-size-adjust: 130% !important; }';
  document.addEventListener('DOMContentLoaded', () => document.head.append(style));
}

/** Runs in the page: what a thumb can't hit, though it looks as if it could. */
async function findCovered(): Promise<string[]> {
  const controls = 'a[href], button, input, select, textarea';
  const layers =
    '.custom-dialog, .attachment-dialog, .contact-area, .modal-backdrop, [class*=panel]';
  const isShown = (element: Element) =>
    element.checkVisibility({ opacityProperty: true, visibilityProperty: true }) &&
    !element.closest('[inert]');
  const covered: string[] = [];
  for (const control of document.querySelectorAll<HTMLInputElement>(controls)) {
    if (!isShown(control)) {
      continue;
    }
    // A smooth scroll would still be under way when the position is measured; the frame awaited
    // next lets the page follow.
    control.scrollIntoView({ block: 'center', inline: 'center', behavior: 'instant' });
    await new Promise(requestAnimationFrame);
    // The first line of a link that has several.
    const [line] = control.getClientRects();
    const { left, top, width, height } = line ?? new DOMRect();
    // The middle of the line: with left 20, width 100, top 400 and height 40 it is the point (70,
    // 420). Outside the viewport the answer is null, which no part contains.
    const hit = document.elementFromPoint(left + width / 2, top + height / 2);
    // A hit on its label counts for a control too, since tapping the label reaches it. Links have
    // no labels, hence the empty list.
    const isHit = [control, ...(control.labels ?? [])].some((part) => part.contains(hit));
    // A panel is meant to lie over the page.
    const isBehind = hit?.closest(layers) && !control.closest(layers);
    // A control without a box got an empty rectangle above, so its width and height of 0 leave it
    // out.
    if (!isHit && !isBehind && width && height) {
      covered.push(`${control.outerHTML.slice(0, 150)} is under ${hit?.outerHTML.slice(0, 90)}`);
    }
  }
  return covered;
}

/** Far below what is asked of our own colours, since many are the company's. */
const LEAST_CONTRAST = 2.5;

async function findUnreadable(page: Page): Promise<string[]> {
  const { violations } = await new AxeBuilder({ page })
    .setLegacyMode()
    // Pale all over the app.
    .exclude('zen-base-no-content')
    .withRules('color-contrast')
    .analyze();
  return violations
    .flatMap(({ nodes }) => nodes)
    .flatMap(({ any, html }) => {
      const { contrastRatio } = any[0]?.data as { contrastRatio: number };
      // The empty list vanishes in flatMap. A ratio of 3.2 is dropped although axe reports it, one
      // of 2.1 is kept.
      return contrastRatio < LEAST_CONTRAST ? `${html.slice(0, 150)} has ${contrastRatio}` : [];
    });
}

for (const { state, viewport = { width: 390, height: 844 }, prepare } of STATES) {
  test.describe(() => {
    test.use({ viewport });

    for (const [feature, stops] of Object.entries(FEATURES)) {
      test(`${state}, what ${feature} shows can be read and tapped`, async ({ page, demo }) => {
        await prepare?.(demo, page);
        const loaded = watchLoading(page);
        await openAs(page, demo, 'anna', '/settings');
        await expect(page.getByRole('navigation').getByRole('link').first()).toBeVisible();
        const faults: string[] = [];
        // The picture is taken before the search for covered controls, because that search scrolls
        // the page.
        const check = async (name: string) => {
          await loaded();
          await page.evaluate(settle);
          await page.screenshot({ path: `screenshots/states/${state}-${feature}-${name}.png` });
          const found = [...(await page.evaluate(findCovered)), ...(await findUnreadable(page))];
          faults.push(...found.map((fault) => `${name}: ${fault}`));
        };
        for (const { name, path, taps = [] } of stops) {
          await page.goto(`/#${typeof path === 'string' ? path : path(demo, 'anna')}`);
          await check(name);
          // Taps build on each other without a reload between them; a stop "fill" with two taps
          // yields fill, fill-1 and fill-2.
          for (const [index, selector] of taps.entries()) {
            await page.locator(selector).click();
            await check(`${name}-${index + 1}`);
          }
        }
        expect(faults).toEqual([]);
      });
    }
  });
}
