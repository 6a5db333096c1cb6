import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Page } from '@playwright/test';

const SCREENS = [
  { screen: 'desktop', width: 1280, height: 800 },
  { screen: 'phone', width: 390, height: 844 },
];
const WCAG = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'];

interface LookOptions {
  /** Selectors of what has colours that aren't ours to choose; their contrast isn't judged. */
  readonly givenColors?: readonly string[];
  /** The selector of what lies partly under a panel, where it is not meant to be tapped. */
  readonly covered?: string;
}

/**
 * Saves the page as it is now into `screenshots/`, at phone and at desktop size, and fails on what no
 * page may show: a barrier, a width beyond the screen, a text that the dictionaries lack.
 */
export async function look(page: Page, name: string, options: LookOptions = {}): Promise<void> {
  const before = page.viewportSize();
  for (const { screen, width, height } of SCREENS) {
    await page.setViewportSize({ width, height });
    await glance(page, `${name}-${screen}`);
  }
  expect(await findBarriers(page, options), `${name}: barriers`).toEqual([]);
  if (before) {
    await page.setViewportSize(before);
  }
}

/** The quick part of `look`: at the page's present size, and without the search for barriers. */
export async function glance(page: Page, name: string): Promise<void> {
  await page.evaluate(settle);
  await page.screenshot({ path: `screenshots/${name}.png` });
  expect(await page.evaluate(widthBeyondScreen), `${name}: too wide`).toBe(0);
  expect(await page.content(), `${name}: a missing text`).not.toMatch(/(key|namespace) not found/);
}

/** Gives a function that waits until the page asks for nothing more and draws nothing as loading. */
export function watchLoading(page: Page): () => Promise<void> {
  const running = new Set<unknown>();
  let started = 0;
  page.on('request', (request) => {
    running.add(request);
    started++;
  });
  page.on('requestfinished', (request) => running.delete(request));
  page.on('requestfailed', (request) => running.delete(request));
  return () =>
    expect(async () => {
      const before = started;
      await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 300)));
      expect({ started, running: running.size }).toEqual({ started: before, running: 0 });
      expect(await page.locator('[aria-busy=true]:visible').count()).toBe(0);
    }).toPass({ intervals: [0], timeout: 15_000 });
}

async function findBarriers(
  page: Page,
  { givenColors = [], covered }: LookOptions,
): Promise<string[]> {
  const axe = () => {
    const builder = new AxeBuilder({ page }).setLegacyMode();
    return covered ? builder.exclude(covered) : builder;
  };
  const contrast = givenColors.reduce((builder, given) => builder.exclude(given), axe());
  const results = [
    await axe().withTags(WCAG).disableRules('color-contrast').analyze(),
    await contrast.withRules('color-contrast').analyze(),
  ];
  return results
    .flatMap(({ violations }) => violations)
    .flatMap(({ id, nodes }) =>
      nodes.map(({ html, failureSummary }) => `${id}: ${html.slice(0, 160)} ${failureSummary}`),
    );
}

/** Runs in the page: waits until nothing fades or slides any more. */
export async function settle(): Promise<void> {
  await new Promise(requestAnimationFrame);
  await new Promise(requestAnimationFrame);
  const ending = document
    .getAnimations()
    .filter(
      ({ effect, playState }) =>
        playState === 'running' && Number(effect?.getComputedTiming().endTime) < 2000,
    );
  await Promise.allSettled(ending.map(({ finished }) => finished));
}

/** Runs in the page. */
function widthBeyondScreen(): number {
  const areas = [document.documentElement, document.querySelector('#content')];
  return Math.max(...areas.map((area) => (area?.scrollWidth ?? 0) - window.innerWidth));
}

/** Before a company is known, buttons have the app's default colours. */
export const AT_A_HUB: LookOptions = { givenColors: ['zen-base-progress-button'] };
