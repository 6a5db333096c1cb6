/*
 * Checks the select field as a form control: the text it shows for written values, what it reports
 * back, and how its list behaves. `show` creates it with a faked device and collects the reports,
 * and `write` plays the part of the form. Single choices and Android are tested on native options,
 * several choices on a desktop on a listbox that opens and closes.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { DeviceService } from '@core/bridge/device/device.service';
import { TranslateService } from '@core/i18n/translate.service';
import { SelectFieldComponent } from './select-field.component';

const DESKTOP = { isMobile: false, isAndroid: false };
const ANDROID = { isMobile: true, isAndroid: true };

/**
 * The ids are the indexes 0 to 3. Company's 0 is falsy, so a check for truthiness instead of for
 * null would show up in these tests.
 */
const CHANNELS = ['Company', 'Canteen', 'Sports', 'Training courses'].map((name, id) => ({
  id,
  name,
}));

describe('SelectFieldComponent', () => {
  let fixture: ComponentFixture<SelectFieldComponent>;
  let reports: unknown[];

  async function show(inputs: Record<string, unknown> = {}, device = DESKTOP): Promise<void> {
    // The device has to be provided before the first `inject`, after which the test module can't
    // be configured any more.
    TestBed.configureTestingModule({ providers: [{ provide: DeviceService, useValue: device }] });
    TestBed.inject(TranslateService).use('en');
    fixture = TestBed.createComponent(SelectFieldComponent);
    const defaults = { label: 'Channel', options: CHANNELS, textProp: 'name', valueProp: 'id' };
    for (const [name, value] of Object.entries({ ...defaults, ...inputs })) {
      fixture.componentRef.setInput(name, value);
    }
    reports = [];
    // Registered before any value is written, so `reports` holds what the field sends back on
    // writing too.
    fixture.componentInstance.registerOnChange((value) => reports.push(value));
    await fixture.whenStable();
  }

  async function write(...values: unknown[]): Promise<void> {
    // The values follow each other without a render in between.
    values.forEach((value) => fixture.componentInstance.writeValue(value));
    await fixture.whenStable();
  }

  const element = () => fixture.nativeElement as HTMLElement;
  // Reads the text drawn on the field's face, not the state of the select element.
  const shownText = () => element().querySelector('.face .text')?.textContent.trim();
  const field = () => page.getByRole('combobox', { name: 'Channel' });
  const row = (name: string) => page.getByRole('option', { name });

  // `written` lists successive values, so [[]] writes one empty array. A written value is reported
  // back, but neither a repeated 2 nor the null after it. An unknown 9 is reported although the
  // field shows its placeholder. In a multiple choice the texts follow the order of the values, so
  // [2, 9, 0] gives "Sports, Company", and a textual '2' matches no numeric id.
  it.each([
    { written: [2], text: 'Sports', reported: [2] },
    { written: ['2'], text: 'Sports', reported: ['2'] },
    { written: [2, 2, null], text: 'Sports', reported: [2] },
    { written: [2, 0], text: 'Company', reported: [2, 0] },
    { written: [9], text: 'Please select', reported: [9] },
    { written: [null], text: 'Please select', reported: [] },
    { written: [3], text: 'Training c...', reported: [3], truncate: 10 },
    { written: [[]], text: 'Please select', reported: [[]], multiselect: true },
    { written: [[2, 9, 0]], text: 'Sports, Company', reported: [[2, 9, 0]], multiselect: true },
    { written: [['2']], text: '', reported: [['2']], multiselect: true },
  ])('shows "$text" for $written', async ({ written, text, reported, ...inputs }) => {
    await show(inputs);
    await write(...written);

    expect(shownText()).toBe(text);
    expect(reports).toEqual(reported);
  });

  it('shows the text of a value whose options come later', async () => {
    await show({ options: null });
    // The value has to be kept while there are no options, since it isn't written again when they
    // arrive.
    await write(2);
    expect(shownText()).toBe('Please select');

    fixture.componentRef.setInput('options', CHANNELS);
    await fixture.whenStable();
    expect(shownText()).toBe('Sports');
    await expect.element(field()).toHaveDisplayValue(/Sports/);
  });

  it('shows a choice that may not be changed in light colours on a dark page', async () => {
    await show({ disabled: true });
    await write(2);
    // Stands in for a dark page. The computed colour must be the full white, without the dimming
    // that browsers give to disabled fields.
    element().style.setProperty('--color-text', '#fff');
    const { color } = getComputedStyle(element().querySelector('.face .text')!);
    expect(color).toBe('rgb(255, 255, 255)');
  });

  it('reports a single choice as text, also that of the first option', async () => {
    await show();
    // Nothing is selected at first. Were Company preselected, picking it would be no change and
    // fire no event.
    await expect.element(field()).toHaveDisplayValue([]);

    await userEvent.selectOptions(field(), 'Company');
    // A single choice arrives as the text '0', while several choices keep their numbers.
    expect(reports).toEqual(['0']);
    expect(shownText()).toBe('Company');
  });

  it('reports the own values of several choices on Android, without its blank entry', async () => {
    await show({ multiselect: true }, ANDROID);
    // The gap skips Company, so the names fit the second and third channel.
    const [blank, , canteen, sports] = element().querySelectorAll('option');
    expect(blank).toMatchObject({ hidden: true, selected: true });

    // The phone's own list leaves the blank entry selected, which a test's tap would not.
    canteen!.selected = sports!.selected = true;
    // Setting `selected` by script fires no event, so the test sends it itself.
    canteen!.dispatchEvent(new Event('change', { bubbles: true }));
    await fixture.whenStable();
    expect(reports).toEqual([[1, 2]]);
    expect(shownText()).toBe('Canteen, Sports');
  });

  describe('with several choices on a desktop', () => {
    it('keeps its list open until a click elsewhere', async () => {
      await show({ multiselect: true });
      await userEvent.click(field());
      await userEvent.click(row('Company'));
      await userEvent.click(row('Canteen'));
      expect(shownText()).toBe('Company, Canteen');

      await userEvent.click(row('Company'));
      // Each click reports the whole selection: Company, then both, then Canteen alone.
      expect(reports).toEqual([[0], [0, 1], [1]]);
      await expect.element(row('Canteen')).toHaveAttribute('aria-selected', 'true');

      await userEvent.click(document.body);
      await expect.element(page.getByRole('listbox')).not.toBeInTheDocument();
    });

    it('is used with the keyboard alone', async () => {
      await show({ multiselect: true });
      // Tab reaches the field, Enter opens the list, the arrow key goes on to Canteen and Enter
      // picks it. The letter then jumps to the entry that starts with it, without picking it.
      await userEvent.keyboard('{Tab}{Enter}{ArrowDown}{Enter}t');
      await expect.element(row('Training courses')).toHaveClass('active');
      await userEvent.keyboard(' ');
      expect(reports).toEqual([[1], [1, 3]]);

      await userEvent.keyboard('{Escape}');
      await expect.element(page.getByRole('listbox')).not.toBeInTheDocument();
      // The field has the focus after closing, so the keyboard user can go on from there.
      await expect.element(field()).toHaveFocus();
    });

    it('leaves Escape to the panel around it only while its list is closed', async () => {
      await show({ multiselect: true });
      const isTaken: boolean[] = [];
      // The listener sits on the host, so the key has bubbled through the field's inner elements
      // by then. The first Escape closes the list and is marked as taken; the second finds it
      // closed and is left to others.
      element().addEventListener('keydown', (event) => isTaken.push(event.defaultPrevented));
      await userEvent.click(field());

      await userEvent.keyboard('{Escape}{Escape}');

      expect(isTaken).toEqual([true, false]);
    });

    it('takes no taps while it is disabled', async () => {
      await show({ multiselect: true, disabled: true });
      await userEvent.click(field(), { force: true });
      // `query()` looks once and gives null if there is no list, instead of waiting for one.
      expect(page.getByRole('listbox').query()).toBeNull();
    });
  });
});
