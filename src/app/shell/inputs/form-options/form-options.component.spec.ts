/*
 * Checks what an option list emits on taps, what it selects at the start, which rows it marks as
 * wrong and how the keyboard moves through it. `show` subscribes before the first render, so a
 * start selection that was emitted would turn up in `changes`.
 */
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { FormOptionsComponent } from './form-options.component';

const DAYS = [
  { value: 1, label: 'Monday' },
  { value: 2, label: 'Tuesday' },
  { value: 3, label: 'Sunday', isDisabled: true },
  { value: 4, label: 'Friday' },
];

describe('FormOptionsComponent', () => {
  let changes: (readonly string[])[];

  async function show(inputs: Record<string, unknown>): Promise<void> {
    const fixture = TestBed.createComponent(FormOptionsComponent);
    for (const [name, value] of Object.entries({ label: 'Days', options: DAYS, ...inputs })) {
      fixture.componentRef.setInput(name, value);
    }
    changes = [];
    fixture.componentInstance.change.subscribe((selection) => changes.push(selection));
    await fixture.whenStable();
  }

  // Gives the texts in page order, not in the order of selection. The filter narrows the same
  // selector.
  const rows = (filter = '') =>
    Array.from(document.querySelectorAll(`[aria-checked]${filter}`), (row) => row.textContent);

  // `expected` lists each emitted selection in turn. With `atLeastOneRequired`, Monday is selected
  // from the start: a tap on it alone emits ['1'] again, while in the multiple choice Friday makes
  // it ['1', '4'] and the last tap leaves ['4'].
  it.each([
    { taps: ['Monday', 'Friday'], expected: [['1'], ['4']] },
    { taps: ['Monday', 'Monday'], expected: [['1'], []] },
    { taps: ['Monday'], expected: [['1']], atLeastOneRequired: true },
    {
      taps: ['Friday', 'Monday', 'Friday'],
      expected: [['4'], ['4', '1'], ['1']],
      multiselect: true,
    },
    {
      taps: ['Monday', 'Friday', 'Monday'],
      expected: [['1'], ['1', '4'], ['4']],
      multiselect: true,
      atLeastOneRequired: true,
    },
    { taps: ['Sunday'], expected: [] },
    { taps: ['Monday'], expected: [], disabled: true },
  ])('answers taps on $taps with $expected', async ({ taps, expected, ...inputs }) => {
    await show(inputs);
    for (const name of taps) {
      // `force` clicks without waiting for the row to be enabled, which the disabled cases need.
      await userEvent.click(page.getByText(name), { force: true });
    }
    expect(changes).toEqual(expected);
  });

  it.each([
    { inputs: { initialSelections: [2, 4], multiselect: true }, selected: ['Tuesday', 'Friday'] },
    { inputs: { atLeastOneRequired: true }, selected: ['Monday'] },
    { inputs: { atLeastOneRequired: true, initialSelections: [4] }, selected: ['Friday'] },
    { inputs: { atLeastOneRequired: true, options: null }, selected: [] },
  ])('starts with $selected for $inputs, silently', async ({ inputs, selected }) => {
    await show(inputs);
    expect(rows('[aria-checked="true"]')).toEqual(selected);
    expect(changes).toEqual([]);
  });

  it('marks as wrong only the very values that are named', async () => {
    // Errors are compared without conversion, so '2' misses Tuesday's 2, whereas selections are
    // compared as texts.
    await show({ errorValues: [1, '2'] });
    expect(rows('.has-error')).toEqual(['Monday']);
  });

  it('moves with the arrow keys and selects with the space bar', async () => {
    await show({ initialSelections: [1] });
    // Tab lands on the selected Monday, and the arrow key then moves only the focus.
    await userEvent.keyboard('{Tab}{ArrowDown}');
    await expect.element(page.getByRole('radio', { name: 'Tuesday' })).toHaveFocus();
    expect(changes).toEqual([]);

    await userEvent.keyboard(' ');
    expect(changes).toEqual([['2']]);
  });
});
