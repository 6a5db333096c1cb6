import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  forwardRef,
  inject,
  input,
  OnChanges,
  signal,
  SimpleChanges,
  viewChild,
} from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';

import { DeviceService } from '@core/bridge/device/device.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TruncatePipe } from '../../widgets/text/truncate.pipe';
import { uniqueId } from '../unique-id';
import { ValueControl } from '../value-control';
import { SelectEntry } from './select-entry';
import { SelectListComponent } from './select-list.component';

const BLANK_ENTRY = new SelectEntry('', '', true);

/**
 * A field that gives one value, or a list of values, out of a list of records. It opens the
 * device's own choice; only for several values on a desktop it has a list of its own.
 */
@Component({
  selector: 'zen-base-select-field',
  imports: [NgTemplateOutlet, SelectListComponent, TruncatePipe],
  providers: [
    {
      provide: NG_VALUE_ACCESSOR,
      useExisting: forwardRef(() => SelectFieldComponent),
      multi: true,
    },
  ],
  templateUrl: './select-field.component.html',
  styleUrl: './select-field.component.scss',
})
export class SelectFieldComponent extends ValueControl implements OnChanges {
  private readonly _deviceService = inject(DeviceService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly label = input<string>();
  readonly options = input<readonly object[] | null>();
  readonly textProp = input('');
  readonly valueProp = input('');
  /** Sets the value as the form does. */
  readonly selectedValue = input<unknown>();
  readonly chooseLabel = input<string>();
  /** The value is a list; each choice makes a new one. */
  readonly multiselect = input(false);
  readonly name = input<string>();
  readonly disabled = input(false);
  readonly error = input<string | null>();
  readonly errorShowMessage = input(false);
  readonly truncate = input<number>();
  readonly bigScale = input(false);
  readonly colored = input(false);

  private readonly _value = signal<unknown>(undefined);
  private readonly _hasValue = computed(() => !!this._value() || this._value() === 0);
  protected readonly values = computed((): readonly unknown[] => {
    const value = this._value();
    return Array.isArray(value) ? value : [];
  });
  protected readonly entries = computed(() => {
    const entries = (this.options() ?? []).map((option) => {
      const record = option as Readonly<Record<string, string | number | undefined>>;
      return new SelectEntry(record[this.valueProp()], String(record[this.textProp()] ?? ''));
    });
    // Without it, Android marks the first option as chosen.
    const needsBlank = this._deviceService.isAndroid && !this._hasValue();
    return needsBlank ? [BLANK_ENTRY, ...entries] : entries;
  });
  protected readonly emptyText = computed(
    () =>
      this.chooseLabel() ?? this._translatePipe.transform('select_field.pls_choose', 'elements'),
  );
  /** What is chosen; undefined for nothing. */
  protected readonly text = computed(() => {
    if (!this.options() || !this._hasValue()) {
      return undefined;
    }
    if (!this.multiselect()) {
      return this.entries().find((entry) => this.isChosen(entry))?.text;
    }
    const texts = new Map(this.entries().map(({ value, text }) => [value, text]));
    const values = this.values();
    return values.length ? values.flatMap((value) => texts.get(value) ?? []).join(', ') : undefined;
  });

  private readonly _select = viewChild<ElementRef<HTMLSelectElement>>('select');
  private readonly _isMobile = this._deviceService.isMobile;
  protected readonly hasOwnList = computed(() => this.multiselect() && !this._isMobile);
  protected readonly id = uniqueId('select');

  constructor() {
    super();
    afterRenderEffect(() => this._markChosen());
  }

  // An effect would run after the form has written its first value, and replace it.
  ngOnChanges({ selectedValue }: SimpleChanges): void {
    if (selectedValue) {
      this.writeValue(selectedValue.currentValue);
    }
  }

  /** Reports the value back, also when it came from the form; null leaves the last one in place. */
  override writeValue(value: unknown): void {
    if (value !== null && value !== this._value()) {
      this._value.set(value);
      this.reportValue(value);
    }
  }

  protected isChosen({ value, isBlank }: SelectEntry): boolean {
    if (this.multiselect()) {
      return isBlank || this.values().includes(value);
    }
    // What the device's list gives is a text, whatever the option holds.
    return isBlank || String(value) === String(this._value());
  }

  /** Takes what the user chose in the device's list. */
  protected choose(event: Event, { options, value }: HTMLSelectElement): void {
    // It is no event of the page.
    event.stopPropagation();
    const chosen = this.entries().filter(
      ({ isBlank }, index) => !isBlank && options[index]?.selected,
    );
    this.writeValue(this.multiselect() ? chosen.map((entry) => entry.value) : value);
  }

  protected toggle({ value }: SelectEntry): void {
    const values = this.values();
    this.writeValue(
      values.includes(value) ? values.filter((other) => other !== value) : [...values, value],
    );
  }

  /** Brings the device's list in line; a select element by itself would begin with its first option. */
  private _markChosen(): void {
    const select = this._select()?.nativeElement;
    const chosen = this.entries().map((entry) => this.isChosen(entry));
    if (
      !select ||
      chosen.every((isChosen, index) => isChosen === select.options[index]?.selected)
    ) {
      return;
    }
    select.selectedIndex = -1;
    for (const option of Array.from(select.options).filter((_, index) => chosen[index])) {
      option.selected = true;
    }
  }
}
