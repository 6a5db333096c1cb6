/*
 * Checks which of two ways a chosen emoji takes: the subject of `EmojiService` or the picker's own
 * output. Each run listens to both, clicks one emoji of the first category and one under "Flags",
 * and compares both lists at once, so a character sent both ways fails too.
 */
import { TestBed } from '@angular/core/testing';
import { userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { EmojiService } from './emoji.service';
import { EmojiPickerComponent } from './emoji-picker.component';

/**
 * One visible flag built from seven code points, each of which takes two UTF-16 units. Handing it
 * on in pieces would change the list.
 */
const SCOTLAND = '\u{1F3F4}\u{E0067}\u{E0062}\u{E0073}\u{E0063}\u{E0074}\u{E007F}';

describe('EmojiPickerComponent', () => {
  it.each([
    { service: true, forTextBoxes: ['😀', SCOTLAND], forPage: [] },
    { service: false, forTextBoxes: [], forPage: ['😀', SCOTLAND] },
  ])('hands on whole characters, service $service', async ({ service, forTextBoxes, forPage }) => {
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(EmojiPickerComponent);
    fixture.componentRef.setInput('service', service);
    const emitted: string[] = [];
    fixture.componentInstance.charSelected.subscribe((char) => emitted.push(char));
    const published: string[] = [];
    TestBed.inject(EmojiService).charSelected$.subscribe((char) => published.push(char));
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const emojis = () => [...element.querySelectorAll<HTMLElement>('.emoji')];

    emojis()[0]?.click();
    await userEvent.selectOptions(element.querySelector('select')!, 'Flags');
    await fixture.whenStable();
    // The number is tied to the flags in `emojis.json` and has to change with them.
    expect(emojis()).toHaveLength(267);
    emojis()
      .find((button) => button.textContent.trim() === SCOTLAND)
      ?.click();

    expect([published, emitted]).toEqual([forTextBoxes, forPage]);
  });
});
