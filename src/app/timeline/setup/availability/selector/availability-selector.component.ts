/*
 * Joins the choice of a kind of availability with the editor for that kind. The two models are the
 * only result: both empty stands for always, and the chosen kind itself is never reported. The
 * kind is derived from the models once, and from then on the user's choice leads and empties them.
 * A form flushes first, then looks at the completeness and reads the models.
 */
import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  untracked,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormOptionsComponent } from '@shell/inputs/form-options/form-options.component';
import { DatetimeAvailability, WeeklyAvailability } from '../../../timeline.model';
import '../../../timeline.texts';
import { AvailabilityOption } from '../availability';
import { CustomRangeInputArrayComponent } from '../custom-range-input-array.component';
import { WeeklyInputComponent } from '../weekly/weekly-input.component';
import { AvailabilityTextComponent } from './availability-text.component';

/** Chooses when a resource can be booked: always, on weekdays, or between exact dates. */
@Component({
  selector: 'zen-timeline-availability-selector',
  imports: [
    AvailabilityTextComponent,
    CustomRangeInputArrayComponent,
    FormOptionsComponent,
    TranslatePipe,
    WeeklyInputComponent,
  ],
  template: `
    @if (readonly()) {
      <zen-timeline-availability-text
        [dated]="datetime_availabilities()"
        [weekly]="weekly_availabilities()"
      />
    } @else {
      <zen-base-form-options
        [initialSelections]="[selectedOption()]"
        [label]="'availability' | translate: 'timeline'"
        [options]="options()"
        (change)="choose($event)"
      />
      @if (selectedOption() === Option.weekly) {
        <zen-timeline-weekly-input #editor [(weekly_availabilities)]="weekly_availabilities" />
      } @else if (selectedOption() === Option.specific) {
        <zen-timeline-custom-range-input-array
          #editor
          [(custom_availabilities)]="datetime_availabilities"
        />
      }
    }
  `,
  styles: ':host { display: block; }',
})
export class AvailabilitySelectorComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly readonly = input(false);
  readonly datetime_availabilities = model<readonly DatetimeAvailability[]>([]);
  readonly weekly_availabilities = model<readonly WeeklyAvailability[]>([]);

  /**
   * The name stands in two branches that exclude each other, so at most one editor is found; there
   * is none for always or when the selector is readonly.
   */
  private readonly _editor = viewChild<WeeklyInputComponent | CustomRangeInputArrayComponent>(
    'editor',
  );
  /** Without a row, the resource would be saved as one that can always be booked. */
  readonly isComplete = computed(() => {
    // Reading the editor through a signal makes this follow a change of kind, when one editor goes
    // and another comes. Without an editor there is nothing to check.
    const editor = this._editor();
    const rows = [...this.datetime_availabilities(), ...this.weekly_availabilities()];
    return !editor || (rows.length > 0 && editor.isComplete());
  });
  // Decided once: a kind whose last row is removed stays chosen.
  protected readonly selectedOption = linkedSignal(() => untracked(() => this._firstOption()));
  /**
   * The form options get numbers as values, but the choice comes back as text.
   */
  protected readonly options = computed(() =>
    [
      { value: AvailabilityOption.always, key: 'always' },
      { value: AvailabilityOption.weekly, key: 'weekly' },
      { value: AvailabilityOption.specific, key: 'exact_date' },
    ].map(({ value, key }) => ({ value, label: this._translatePipe.transform(key, 'timeline') })),
  );
  protected readonly Option = AvailabilityOption;

  /** Reports pending edits now; a form calls it before it is sent. */
  flush(): void {
    // Does nothing when no editor is shown.
    this._editor()?.flush();
  }

  protected choose([value]: readonly string[]): void {
    // The text is tested before it becomes a number: "0", which means always, is a non-empty
    // string and passes, whereas testing the number 0 would turn it into null. An empty selection
    // gives null.
    this.selectedOption.set(value ? (Number(value) as AvailabilityOption) : null);
    // Both lists are emptied, so rows of the former kind aren't saved along with the new one;
    // choosing back and forth therefore loses what was entered.
    this.datetime_availabilities.set([]);
    this.weekly_availabilities.set([]);
  }

  /**
   * Exact dates win if both lists have rows.
   */
  private _firstOption(): AvailabilityOption | null {
    if (this.datetime_availabilities().length) {
      return AvailabilityOption.specific;
    }
    return this.weekly_availabilities().length
      ? AvailabilityOption.weekly
      : AvailabilityOption.always;
  }
}
