/*
 * Tests the text box in a real browser, because focus, caret, scrolling and half-typed dates
 * depend on how the browser treats its fields. Most tests get a rendered box from `textBox`, act
 * on it by keyboard or by `writeValue`, and compare the field with what the form was told. Two
 * need a host component, one to bind a form control and one to listen from outside. The emoji
 * tests drive the box through the shared `EmojiService`, without a real picker.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { page, userEvent } from 'vitest/browser';

import { DeviceService } from '@core/bridge/device/device.service';
import { EmojiService } from '../emoji-picker/emoji.service';
import { TextBoxComponent } from './text-box.component';

/**
 * The line break at the end makes `LINE.repeat(n).trim()` a text of exactly n lines.
 */
const LINE = 'Wir treffen uns um neun.\n';

/**
 * The inputs are set before the first rendering, and `whenStable` waits for it; before that there
 * is no field to find. A test that overrides `DeviceService` must do so before calling this, since
 * the box reads the device when it is created.
 */
async function textBox(inputs: Record<string, unknown> = {}) {
  const fixture = TestBed.createComponent(TextBoxComponent);
  for (const [name, value] of Object.entries(inputs)) {
    fixture.componentRef.setInput(name, value);
  }
  /** What the form was told, in order. */
  const reports: string[] = [];
  fixture.componentInstance.registerOnChange((text) => reports.push(text));
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return {
    component: fixture.componentInstance,
    element,
    field: element.querySelector('input, textarea') as HTMLInputElement | HTMLTextAreaElement,
    fixture,
    reports,
  };
}

/** How many rows of pixels hold something black: the height of a text as far as it can be seen. */
async function blackRows(element: HTMLElement): Promise<number> {
  const image = new Image();
  // The screenshot comes as base64 and is drawn on a canvas, where its pixels can be read.
  image.src = `data:image/png;base64,${await page.elementLocator(element).screenshot({ save: false })}`;
  await image.decode();
  const canvas = new OffscreenCanvas(image.width, image.height).getContext('2d')!;
  canvas.drawImage(image, 0, 0);
  // The data holds four numbers for a pixel: red, green, blue and opacity. In an opaque picture, a
  // number below 100 can only come from a dark colour.
  const rows = Array.from({ length: image.height }, (_, y) =>
    canvas.getImageData(0, y, image.width, 1).data.some((value) => value < 100),
  );
  return rows.filter(Boolean).length;
}

describe('TextBoxComponent', () => {
  // A `type` alone is enough for a field of one line. With `singleRow` alone the type is "text",
  // and the name falls back to the default of the input.
  it.each([
    { inputs: {}, type: 'textarea', name: '' },
    { inputs: { singleRow: true }, type: 'text', name: 'edit_content' },
    { inputs: { type: 'password', name: 'pin' }, type: 'password', name: 'pin' },
  ])('is a field of the type "$type" for $inputs', async ({ inputs, type, name }) => {
    const { field } = await textBox(inputs);
    expect([field.type, field.name]).toEqual([type, name]);
  });

  it('takes the text of a form, and gives it back as text', async () => {
    @Component({
      imports: [ReactiveFormsModule, TextBoxComponent],
      template: '<zen-base-text-box type="number" [formControl]="control" />',
    })
    class FormComponent {
      readonly control = new FormControl<string | number | null>(12);
    }
    const fixture = TestBed.createComponent(FormComponent);
    await fixture.whenStable();
    const { control } = fixture.componentInstance;
    const field = (fixture.nativeElement as HTMLElement).querySelector('input')!;

    expect(field.value).toBe('12');
    await userEvent.type(field, '3');
    // The control began with the number 12, but typing reports the field's text, so it now holds a
    // string.
    expect(control.value).toBe('123');
    // Zero is falsy, yet `writeValue` must show it and not treat it as empty.
    control.setValue(0);
    expect(field.value).toBe('0');
    // The 5 in between makes sure that the field has something to lose before it is emptied.
    for (const empty of [null, '']) {
      control.setValue(5);
      control.setValue(empty);
      expect(field.value).toBe('');
    }
  });

  it('leaves half a date alone until the form writes', async () => {
    const { component, field, fixture, reports } = await textBox({ type: 'date' });
    component.writeValue('2024-03-05');
    // The click near the left edge lands on the first part of the date, so Delete empties that
    // part and leaves the others.
    await userEvent.click(field, { position: { x: 5, y: 20 } });
    await userEvent.keyboard('{Delete}');
    await fixture.whenStable();

    // A date with a part missing has the value '', which is reported, while `badInput` tells that
    // the other parts still stand there. Writing '' back into the field at this point would wipe
    // them out.
    expect(reports).toEqual(['']);
    expect(field.validity.badInput).toBe(true);
    // The box's own value is '' already, so its signal doesn't change here. The field is emptied
    // only because `writeValue` also writes to it directly.
    component.writeValue('');
    expect(field.validity.badInput).toBe(false);
  });

  // On a desktop, Enter submits when the state of Shift equals `inverted`: without Shift for
  // false, with Shift for true. On a phone neither combination submits.
  it.each([
    { device: 'desktop', key: 'Enter', inverted: false, submits: true },
    { device: 'desktop', key: 'Shift+Enter', inverted: false, submits: false },
    { device: 'desktop', key: 'Enter', inverted: true, submits: false },
    { device: 'desktop', key: 'Shift+Enter', inverted: true, submits: true },
    { device: 'phone', key: 'Enter', inverted: false, submits: false },
    { device: 'phone', key: 'Shift+Enter', inverted: true, submits: false },
  ])(
    'submits on $key on a $device, inverted $inverted: $submits',
    async ({ device, key, inverted, submits }) => {
      TestBed.overrideProvider(DeviceService, { useValue: { isMobile: device === 'phone' } });
      const { component, field } = await textBox({ requestSubmitInvert: inverted });
      const requests: boolean[] = [];
      const keys: string[] = [];
      component.requestSubmit.subscribe((request) => requests.push(request));
      component.keyUp.subscribe((event) => keys.push(event.key));

      await userEvent.click(field);
      await userEvent.keyboard(key === 'Enter' ? 'a{Enter}' : 'a{Shift>}{Enter}{/Shift}');

      expect(requests).toEqual(submits ? [true] : []);
      // A submitting Enter is prevented from typing, so the text stays 'a'; otherwise the line
      // break goes in.
      expect(field.value).toBe(submits ? 'a' : 'a\n');
      // The key is given out before the box decides about submitting, so Enter appears in both
      // cases. Shift by itself is not reported.
      expect(keys).toEqual(['a', 'Enter']);
    },
  );

  it('shows a text that may not be changed in light colours on a dark page', async () => {
    const { element, field } = await textBox({ singleRow: true, disabled: true });
    element.style.setProperty('--color-text', '#fff');
    // The colour is looked for in its computed form, where `srgb 1 1 1` is white; any opacity
    // would follow after it.
    expect(getComputedStyle(field).color).toContain('srgb 1 1 1');
  });

  // The outputs have the same names as DOM events that bubble. If the box didn't stop the event
  // itself, the page's listener would get both, and each name would appear twice.
  it('tells the page once that it got and lost the focus', async () => {
    @Component({
      imports: [TextBoxComponent],
      template: `<zen-base-text-box
        (focusin)="events.push($event.type)"
        (focusout)="events.push($event.type)"
      />`,
    })
    class PageComponent {
      readonly events: string[] = [];
    }
    const fixture = TestBed.createComponent(PageComponent);
    await fixture.whenStable();
    const field = (fixture.nativeElement as HTMLElement).querySelector('textarea')!;
    field.focus();
    field.blur();
    expect(fixture.componentInstance.events).toEqual(['focusin', 'focusout']);
  });

  // The normal look grows with its 30 lines. The message look grows up to 6 lines and scrolls from
  // the seventh on.
  it.each([
    { look: 'normal', messageStyle: false, lines: 30, scrolls: false },
    { look: 'message', messageStyle: true, lines: 6, scrolls: false },
    { look: 'message', messageStyle: true, lines: 7, scrolls: true },
  ])(
    'scrolls in the $look look at $lines lines: $scrolls',
    async ({ messageStyle, lines, scrolls }) => {
      const { element, field } = await textBox({ messageStyle });
      const emptyHeight = element.offsetHeight;

      await userEvent.fill(field, LINE.repeat(lines).trim());

      // The height follows the content through a `ResizeObserver`, so it arrives some time after
      // the text.
      await vi.waitFor(() => {
        expect(element.offsetHeight).toBeGreaterThan(emptyHeight);
        expect(element.offsetHeight).toBeGreaterThanOrEqual(field.offsetHeight);
      });
      expect(field.scrollHeight > field.clientHeight).toBe(scrolls);
    },
  );

  // Twenty line breaks make 21 lines: caret 20 is on the last, caret 8 on the ninth. The scroll
  // position starts away from the caret, at the top or as far down as it goes, so typing has to
  // bring the line into view.
  it.each([
    { place: 'at the end', caret: 20, from: 0 },
    { place: 'in the middle', caret: 8, from: 1000 },
  ])('shows the whole line that is typed $place of a long message', async ({ caret, from }) => {
    const { component, field } = await textBox({ messageStyle: true });
    await userEvent.type(field, 'Hg');
    // "Hg" reaches both high and low, so its rows of black pixels measure a full line. Fewer rows
    // later would mean that the line is cut off.
    const height = await blackRows(field);
    component.writeValue('\n'.repeat(20));
    field.scrollTop = from;
    field.setSelectionRange(caret, caret);
    await userEvent.keyboard('Hg');

    await expect.poll(() => blackRows(field)).toBeGreaterThanOrEqual(height);
  });

  describe('with an emoji picker', () => {
    // `writeValue` fills the box without a report, so `reports` stays empty until an emoji comes.
    // With a caret, the field gets the focus first, and losing it to the button makes the box
    // remember the place. Without one, the field never had the focus, and the emoji goes to the
    // end.
    async function openPicker(inputs: Record<string, unknown> = {}, caret?: number) {
      const box = await textBox({ emojiShow: true, ...inputs });
      box.component.writeValue('Guten Abend');
      if (caret !== undefined) {
        box.field.focus();
        box.field.setSelectionRange(caret, caret);
      }
      await userEvent.click(box.element.querySelector('button')!);
      return box;
    }

    function choose(char: string): Promise<unknown> {
      TestBed.inject(EmojiService).charSelected$.next(char);
      // The box sends its `input` event in an animation frame that it asks for during `next`. This
      // frame is asked for afterwards, so the report has been made when the promise resolves.
      return new Promise(requestAnimationFrame);
    }

    it.each([
      { place: 'at the caret', caret: 5, result: 'Guten😀🎉 Abend' },
      { place: 'at the end without a caret', caret: undefined, result: 'Guten Abend😀🎉' },
    ])('puts one emoji behind the other $place', async ({ caret, result }) => {
      const { element, field, reports } = await openPicker({}, caret);
      const chosen = choose('😀');
      // The text is already in the field here, but the form hears of it only in the next frame.
      expect(reports).toEqual([]);
      await chosen;
      expect(reports).toEqual([result.replace('🎉', '')]);

      // Choosing an emoji closed the picker, so this click opens it again. The caret was set
      // behind the first emoji, which counts as two characters: from 5 it moved to 7, where the
      // second one goes in.
      await userEvent.click(element.querySelector('button')!);
      await choose('🎉');
      expect(reports[1]).toBe(result);
      // The user types on behind it.
      await userEvent.keyboard('!');
      expect(field.value).toBe(result.replace('🎉', '🎉!'));
    });

    it('takes no emoji that is meant for another text box, or that is too long', async () => {
      const { reports } = await openPicker();
      // The box whose picker opened last is the one an emoji is meant for, so the first box
      // ignores it. The second has 11 characters, and 11 + 2 is more than 12.
      const { reports: ownReports } = await openPicker({ maxLength: 12 });
      await choose('😀');
      expect([reports, ownReports]).toEqual([[], []]);
    });

    it('asks for the picker above its button, and for its end at the next click', async () => {
      const places: unknown[] = [];
      const emojiService = TestBed.inject(EmojiService);
      // Both subscriptions share one list, which shows the order of the calls too.
      emojiService.pickerPlace$.subscribe((place) => places.push(place));
      emojiService.pickerHide$.subscribe(() => places.push('hide'));

      const { element } = await openPicker();
      const button = element.querySelector('button')!;
      const { right, top } = button.getBoundingClientRect();
      await userEvent.click(button);

      // The place is the button's right edge, 10 pixels above its top.
      expect(places).toEqual([{ x: right, y: top - 10, toBottom: false }, 'hide']);
    });

    it('offers no picker on a phone', async () => {
      TestBed.overrideProvider(DeviceService, { useValue: { isMobile: true } });
      const { element } = await textBox({ emojiShow: true });
      expect(element.querySelector('button')).toBeNull();
    });
  });
});
