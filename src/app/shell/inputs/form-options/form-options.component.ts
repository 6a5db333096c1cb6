import { Component, computed, input, linkedSignal, output, signal, untracked } from '@angular/core';

import { Nl2brPipe } from '../../widgets/text/nl2br.pipe';
import { uniqueId } from '../unique-id';

/** One row of the option list. */
export interface FormOption {
  readonly value: unknown;
  /** May hold markup. */
  readonly label: string;
  readonly isDisabled?: boolean;
}

/** A list of choices that stand open on the page; its selection holds the values as texts. */
@Component({
  selector: 'zen-base-form-options',
  imports: [Nl2brPipe],
  templateUrl: './form-options.component.html',
  styleUrl: './form-options.component.scss',
})
export class FormOptionsComponent {
  readonly label = input<string>();
  readonly options = input<readonly FormOption[] | null>();
  readonly multiselect = input(false);
  readonly disabled = input(false);
  readonly errorValues = input<readonly unknown[] | null>();
  /** Read once, at the start. */
  readonly initialSelections = input<readonly unknown[] | null>();
  /** The last selected row can't be cleared, and at the start the first one is selected. */
  readonly atLeastOneRequired = input(false);
  /** May hold markup. */
  readonly hint = input<string>();
  readonly change = output<readonly string[]>();

  /** In the order in which they were selected. */
  readonly selectedValues = linkedSignal(() => untracked(() => this._firstSelection()));

  protected readonly rows = computed(() => {
    const selectedValues = new Set(this.selectedValues());
    return (this.options() ?? []).map((option) => ({
      option,
      isSelected: selectedValues.has(String(option.value)),
      isDisabled: this.disabled() || !!option.isDisabled,
      hasError: !!this.errorValues()?.includes(option.value),
      // To clean a text of unsafe markup takes far longer than to show it.
      hasMarkup: /[<&]/.test(option.label),
    }));
  });
  private readonly _focusedRow = signal(-1);
  /** The row that the tab key reaches in a single choice; the arrow keys lead on from there. */
  protected readonly tabRow = computed(() => {
    const row = this._focusedRow();
    const selectedRow = this.rows().findIndex(({ isSelected }) => isSelected);
    return this.rows()[row] ? row : Math.max(0, selectedRow);
  });
  protected readonly id = uniqueId('options');

  protected toggle(event: Event, { value, isDisabled }: FormOption): void {
    event.preventDefault();
    event.stopPropagation();
    if (this.disabled() || isDisabled) {
      return;
    }
    this.selectedValues.update((selection) => this._toggled(selection, String(value)));
    this.change.emit(this.selectedValues());
  }

  protected enterRow(index: number): void {
    this._focusedRow.set(index);
  }

  /** Moves only the focus: at a new choice, a page may drop what was entered for the last one. */
  protected leaveRow(
    event: Event,
    direction: 'nextElementSibling' | 'previousElementSibling',
  ): void {
    event.preventDefault();
    ((event.currentTarget as HTMLElement)[direction] as HTMLElement | null)?.focus();
  }

  private _toggled(selection: readonly string[], value: string): readonly string[] {
    if (!selection.includes(value)) {
      return this.multiselect() ? [...selection, value] : [value];
    }
    const rest = this.multiselect() ? selection.filter((other) => other !== value) : [];
    return this.atLeastOneRequired() && !rest.length ? [value] : rest;
  }

  private _firstSelection(): readonly string[] {
    const selection = (this.initialSelections() ?? []).map(String);
    const [firstOption] = this.options() ?? [];
    return this.atLeastOneRequired() && !selection.length && firstOption
      ? [String(firstOption.value)]
      : selection;
  }
}
