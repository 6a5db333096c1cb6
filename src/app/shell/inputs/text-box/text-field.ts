import {
  computed,
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { DeviceService } from '@core/bridge/device/device.service';
import { EmojiService } from '../emoji-picker/emoji.service';

const PICKER_GAP_ABOVE = 10;
const PICKER_GAP_BELOW = 5;

/** What a text box does, with or without a form around it. */
@Directive()
export abstract class TextField {
  private readonly _elementRef = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly _emojiService = inject(EmojiService);

  /** The label; in message style the hint in the empty field. */
  readonly placeholder = input<string | null>();
  readonly placeholderFixed = input(false);
  /** Stands under the field; a blank text gives the look of an error alone. */
  readonly error = input<string | null>();
  readonly singleRow = input(false);
  /** The look of a chat's message field. */
  readonly messageStyle = input(false);
  readonly maxLength = input<number | null>();
  /** Where the arrows of a number field stop. */
  readonly min = input<number>();
  readonly max = input<number>();
  /** The type of a field of one line; without it and `singleRow`, the field has several. */
  readonly type = input<string | null>();
  /** Which keys a phone offers for a field of one line, where its type doesn't say. */
  readonly inputMode = input<'decimal' | 'numeric'>();
  readonly name = input('edit_content');
  /** What browsers and password managers may fill in, by its standard name. */
  readonly autocomplete = input<string>();
  /** Names a field without a label to a screen reader. */
  readonly ariaLabel = input<string | null>(null, { alias: 'aria-label' });
  readonly disabled = input(false);
  readonly emojiShow = input(false);
  /** The emoji picker opens below its button. */
  readonly emojiBottom = input(false);
  /** Enter breaks the line, and Enter with Shift asks to submit. */
  readonly requestSubmitInvert = input(false);

  /** Each key that types something, and Enter. */
  readonly keyUp = output<KeyboardEvent>();

  readonly focusin = output<FocusEvent>();
  readonly focusout = output<FocusEvent>();

  readonly requestSubmit = output<boolean>();

  readonly input = viewChild<ElementRef<HTMLInputElement>>('input');
  readonly textarea = viewChild<ElementRef<HTMLTextAreaElement>>('textarea');
  private readonly _field = computed(() => (this.input() ?? this.textarea())?.nativeElement);

  readonly value = signal('');
  /** A field that is switched off loses the focus without an event. */
  readonly focused = linkedSignal({ source: this.disabled, computation: () => false });
  protected readonly isSingleLine = computed(() => !!this.type() || this.singleRow());
  protected readonly label = computed(() => (this.messageStyle() ? null : this.placeholder()));
  protected readonly isLabelFixed = computed(() => this.placeholderFixed() || !!this.value());
  protected readonly hint = computed(() => (this.messageStyle() && this.placeholder()) || '');
  protected readonly errorText = computed(() => !this.messageStyle() && this.error()?.trim());
  protected readonly hasEmojiToggle = computed(() => this.emojiShow() && !this._isMobile);

  protected readonly id = `_${Math.random().toString(36).slice(2, 11).padEnd(9, '0')}_textbox`;
  protected readonly isDesktopSafari = inject(DeviceService).isDesktopSafari;
  private readonly _isMobile = inject(DeviceService).isMobile;

  /** The caret when the field last got or lost the focus. */
  private _cursorLocation: number | null = null;
  private _isPickerOpen = false;
  private _reportChange: (text: string) => void = () => undefined;

  constructor() {
    // Only what comes from outside is written into the field. While the user types, it holds more
    // than its text tells: half a date, or a number without its last digits.
    effect(() => this._showText(this._field(), untracked(this.value)));
    this._emojiService.pickerHide$
      .pipe(takeUntilDestroyed())
      .subscribe(() => (this._isPickerOpen = false));
    this._emojiService.charSelected$
      .pipe(takeUntilDestroyed())
      .subscribe((char) => this._insert(char));
    inject(DestroyRef).onDestroy(() => this._emojiService.pickerHide$.next(true));
  }

  writeValue(value: string | number | boolean | null | undefined): void {
    this.value.set(value || value === 0 ? String(value) : '');
    this._showText(this._field(), this.value());
  }

  registerOnChange(reportChange: (text: string) => void): void {
    this._reportChange = reportChange;
  }

  registerOnTouched(): void {
    // Nobody asks whether a text was touched.
  }

  protected edit(text: string): void {
    this.value.set(text);
    this._reportChange(text);
  }

  protected pressKey(event: KeyboardEvent): void {
    this.keyUp.emit(event);
    // On a phone there is no other key that breaks a line.
    if (event.key === 'Enter' && event.shiftKey === this.requestSubmitInvert() && !this._isMobile) {
      event.preventDefault();
      this.requestSubmit.emit(true);
    }
  }

  protected moveFocus(event: FocusEvent): void {
    // Whoever listens to the output would hear the event itself as well.
    event.stopPropagation();
    const field = this._field();
    if (!field || event.target !== field) {
      return;
    }
    const isFocused = event.type === 'focusin';
    this.focused.set(isFocused);
    this._cursorLocation = field.selectionStart;
    (isFocused ? this.focusin : this.focusout).emit(event);
  }

  protected toggleEmojiPicker(toggle: HTMLElement): void {
    this._isPickerOpen = !this._isPickerOpen;
    if (!this._isPickerOpen) {
      this._emojiService.pickerHide$.next(true);
      return;
    }
    const { right, top, bottom } = toggle.getBoundingClientRect();
    const toBottom = this.emojiBottom();
    const y = toBottom ? bottom + PICKER_GAP_BELOW : top - PICKER_GAP_ABOVE;
    this._emojiService.elementRef = this._elementRef;
    this._emojiService.pickerPlace$.next({ x: right, y, toBottom });
  }

  private _insert(char: string): void {
    const field = this._field();
    if (!char || !field || this._emojiService.elementRef !== this._elementRef) {
      return;
    }
    this._emojiService.pickerHide$.next(true);
    const text = this.value();
    if (text.length + char.length <= (this.maxLength() || Infinity)) {
      const caret = Math.min(this._cursorLocation ?? text.length, text.length);
      this.writeValue(`${text.slice(0, caret)}${char}${text.slice(caret)}`);
      this._cursorLocation = caret + char.length;
      // Some types of a field, such as "email", have no caret to set.
      if (field.selectionStart !== null) {
        field.setSelectionRange(this._cursorLocation, this._cursorLocation);
      }
      requestAnimationFrame(() => field.dispatchEvent(new Event('input', { bubbles: true })));
    }
    field.focus();
  }

  private _showText(field: HTMLInputElement | HTMLTextAreaElement | undefined, text: string): void {
    if (field) {
      field.value = text;
    }
  }
}
