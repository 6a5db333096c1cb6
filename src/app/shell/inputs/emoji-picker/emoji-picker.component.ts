/*
 * Decodes the emojis of one category into characters and sends a chosen one either to
 * `EmojiService` or to its own output. The `category` signal decides what `emojis` holds. The
 * picker takes the focus after its first render, and closing gives it back to the element that had
 * it before.
 */
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SelectFieldComponent } from '../select-field/select-field.component';
import { EmojiService } from './emoji.service';
import { EmojiCategories } from './emoji-categories';

/** Offers every emoji, one category at a time. */
@Component({
  selector: 'zen-base-emoji-picker',
  imports: [FormsModule, SelectFieldComponent],
  templateUrl: './emoji-picker.component.html',
  styleUrl: './emoji-picker.component.scss',
  host: {
    role: 'dialog',
    'aria-label': 'Emoji',
    tabindex: '-1',
    // It stands outside the panel of its text box, which would take Tab and Escape for its own.
    '(keydown)': '$event.stopPropagation()',
    '(keydown.escape)': '$event.preventDefault(); close()',
  },
})
export class EmojiPickerComponent {
  private readonly _emojiService = inject(EmojiService);
  private readonly _translatePipe = inject(TranslatePipe);

  /** Serves the text box that opened it, in place of the output. */
  readonly service = input(true);
  readonly charSelected = output<string>();

  protected readonly category = signal('people');
  protected readonly categoryOptions = EmojiCategories.map(({ id }) => ({
    label: this._translatePipe.transform(id, 'emojis'),
    value: id,
  }));
  protected readonly emojis = computed(
    () => EmojiCategories.find(({ id }) => id === this.category())?.emojis,
  );

  /**
   * Read while the instance is built, before the callback in the constructor moves the focus.
   * Later it would be the picker itself.
   */
  private readonly _opener = document.activeElement;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => element.focus({ preventScroll: true }));
  }

  protected getChar(sequence: string): string {
    // A sequence "1f44d-1f3fd" becomes the code points 0x1F44D and 0x1F3FD in one string.
    // `fromCharCode` would cut such values to 16 bits.
    return String.fromCodePoint(...sequence.split('-').map((code) => parseInt(code, 16)));
  }

  protected select(char: string): void {
    if (this.service()) {
      this._emojiService.charSelected$.next(char);
    } else {
      this.charSelected.emit(char);
    }
  }

  protected close(): void {
    if (this._opener instanceof HTMLElement) {
      this._opener.focus();
    }
    // Sent whatever `service` says; `EmojiService` then forgets its `elementRef`.
    this._emojiService.pickerHide$.next(true);
  }
}
