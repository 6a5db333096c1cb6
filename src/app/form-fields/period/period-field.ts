import { computed, Directive } from '@angular/core';

import { DatetimeComponent } from '@shell/inputs/date-time-input/datetime.component';
import { EMPTY_PERIOD } from '../answers';
import { FormComponentErrorBase } from '../base/error-base';
import { ErrorLinesComponent } from '../base/error-lines.component';
import { FormComponentInfoBoxComponent } from '../base/info-box.component';
import { PeriodAnswer } from '../form-field.model';

export type PeriodKind = 'formdate' | 'formtime' | 'formdatetime';

type Member = keyof PeriodAnswer;

export const PERIOD_IMPORTS = [
  DatetimeComponent,
  ErrorLinesComponent,
  FormComponentInfoBoxComponent,
] as const;

/** Asks for a day, a time or both: once, or for a beginning and an end. */
@Directive()
export abstract class PeriodField extends FormComponentErrorBase<PeriodAnswer> {
  protected abstract readonly kind: PeriodKind;

  private readonly _isPeriod = computed(() => !!this.item().is_until_enabled);
  protected readonly parts = computed((): { member: Member; label: string | null }[] =>
    this._isPeriod()
      ? [
          { member: 'content_from', label: this.text('from') },
          { member: 'content_until', label: this.text('until') },
        ]
      : [{ member: 'content_from', label: null }],
  );
  protected readonly description = computed(() =>
    [this.kind, ...(this._isPeriod() ? ['from_until'] : [])]
      .map((key) => this.text(key))
      .join(' | '),
  );

  /** What the boxes hold, in the form in which this kind of field sends it. */
  protected abstract read(boxes: DatetimeComponent): PeriodAnswer[Member];

  /** Follows the user's input, not the reports of the boxes, which also tell what they began with. */
  protected enter(member: Member, boxes: DatetimeComponent, { currentTarget }: Event): void {
    this.store({ ...(this.answer() ?? EMPTY_PERIOD), [member]: this.read(boxes) });
    // A time without its day is no answer. The box is marked as invalid, as the browser does with
    // half a date, and a form looks for such boxes before it goes on.
    const isDayMissing = boxes.dateEnabled() && !boxes.date && !!boxes.time;
    (currentTarget as HTMLElement)
      .querySelector('input')
      ?.setCustomValidity(isDayMissing ? this.description() : '');
  }
}
