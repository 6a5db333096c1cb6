/*
 * Checks in a real browser which buttons the navigator offers and where they stand. `buttonsWith`
 * creates the component with the given inputs, waits until it is stable and returns the labels of
 * the buttons in their order on the page. The last test ignores those labels and measures
 * positions instead.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { useServer } from '@testing/core-testing';
import { PagesNavigatorComponent } from './pages-navigator.component';

/**
 * The ids differ from the numbers on the buttons, so a mix-up would show: id 11 is page 1 and id
 * 18 is page 8.
 */
const PAGES = [11, 12, 13, 14, 15, 16, 17, 18];

async function buttonsWith(inputs: Record<string, unknown>): Promise<(string | null)[]> {
  useServer({});
  TestBed.inject(TranslateService).use('en');
  const bindings = Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value));
  await TestBed.createComponent(PagesNavigatorComponent, { bindings }).whenStable();
  return page
    .getByRole('button')
    .elements()
    .map((button) => button.ariaLabel);
}

describe('PagesNavigatorComponent', () => {
  // Five numbers at most while a page is active. Page 14 has index 3, so the window starts at
  // min(3 - 2, 8 - 5) = 1 and shows 2 to 6; for page 17 it is min(4, 3) = 3, which gives 4 to 8.
  it.each([
    { activePage: 11, numbers: [1, 2, 3, 4, 5] },
    { activePage: 14, numbers: [2, 3, 4, 5, 6] },
    { activePage: 17, numbers: [4, 5, 6, 7, 8] },
    { activePage: -1, numbers: [1, 2, 3, 4, 5, 6, 7, 8] },
  ])('shows $numbers around page $activePage', async ({ activePage, numbers }) => {
    expect(await buttonsWith({ pages: PAGES, activePage })).toEqual(
      numbers.map((number) => `Page ${number}`),
    );
  });

  it.each([
    { pages: [], names: ['Add page'] },
    { pages: [11], names: ['Page 1', 'Add page'] },
    { pages: [11, 12], names: ['Page 1', 'Page 2, empty', 'Remove page', 'Add page'] },
  ])('offers $names for empty pages, of which the first is active', async ({ pages, names }) => {
    // Page 11 is among the empty pages as well, but the active page is not called empty.
    const inputs = { pages, emptyPages: pages, activePage: 11, canEdit: true };
    expect(await buttonsWith(inputs)).toEqual(names);
  });

  it('shows the active number beside the buttons where there is no room for all', async () => {
    // Narrow enough that the strip has to scroll; page 8 is the last of the numbers 4 to 8 and
    // would be the first out of sight.
    await page.viewport(360, 640);

    await buttonsWith({ pages: PAGES, activePage: 18, startText: 'Process', canEdit: true });

    const button = (name: string) => page.getByRole('button', { name }).element();
    const { right } = button('Page 8').getBoundingClientRect();
    expect(right).toBeLessThanOrEqual(button('Remove page').getBoundingClientRect().left);
  });
});
