import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';

import { TextArguments, TranslatePipe } from '@core/i18n/translate.pipe';
import {
  FormOption,
  FormOptionsComponent,
} from '@shell/inputs/form-options/form-options.component';
import { SeriesFrequency } from '../../timeline.constants';
import { EventRecord, SeriesRecord } from '../../timeline.model';
import '../../timeline.texts';
import { DateFieldComponent } from '../date-field.component';
import { isSameDay } from '../days';
import { MonthlyDay, newRule, ruleOf, seriesOf, seriesToSend, storedSeriesOf } from './series-rule';

/** Makes a series of a first occurrence. The rule and its labels follow the start that it is given. */
@Component({
  selector: 'zen-timeline-create-series',
  imports: [DateFieldComponent, FormOptionsComponent, TranslatePipe],
  templateUrl: './create-series.component.html',
  styles: `
    @use 'unit' as *;

    :host {
      display: grid;
      gap: u(30);
    }
  `,
})
export class CreateSeriesComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly start = input.required<Date>();
  readonly end = input.required<Date>();
  /** Holds the rule to begin with, and if it is stored its occurrences; read once. */
  readonly eventEditSeries = input<Partial<Pick<EventRecord, 'series' | 'occurences'>> | null>();

  private readonly _endField = viewChild(DateFieldComponent);
  readonly isComplete = computed(() => this._endField()?.isComplete() ?? true);
  private readonly _firstRule = computed(() =>
    untracked(() => ruleOf(this.eventEditSeries()?.series) ?? newRule(this.end())),
  );
  private readonly _stored = computed(() =>
    untracked(() => storedSeriesOf(this.eventEditSeries() ?? {})),
  );
  protected readonly rule = linkedSignal(this._firstRule);
  protected readonly series = computed(() => seriesOf(this.rule(), this.start(), this.end()));
  protected readonly timeBasedOptions = computed(() => [
    this._option('weekly', 'weekly_on_day', [this._translatePipe.formatDate(this.start())]),
    this._option('monthly'),
    this._option('yearly'),
  ]);
  protected readonly dayBasedOptions = computed(() => {
    const rule = { ...this.rule(), monthlyDay: 'custom_day' as const };
    const { monthly } = seriesToSend(rule, this.start(), this.end(), this._stored());
    return [
      this._option('first_workday'),
      this._option('last_workday'),
      this._option('custom_day', 'custom_day', [monthly[0]?.day ?? this.start().getDate()]),
    ];
  });
  /** Another value draws the end date's field anew. */
  protected readonly endFieldKeys = signal([Symbol()]);

  isChanged(): boolean {
    this._endField()?.flush();
    return this.rule() !== this._firstRule();
  }

  /** The series as the form shows it now, for the dates that are about to be sent. */
  flush(start = this.start(), end = this.end()): SeriesRecord {
    this._endField()?.flush();
    return seriesToSend(this.rule(), start, end, this._stored());
  }

  protected chooseFrequency([value]: readonly string[]): void {
    const frequency = value as SeriesFrequency;
    if (frequency !== this.rule().frequency) {
      this.rule.update((rule) => ({ ...rule, frequency, monthlyDay: 'first_workday' }));
    }
  }

  protected chooseDay([value]: readonly string[]): void {
    this.rule.update((rule) => ({ ...rule, monthlyDay: value as MonthlyDay }));
  }

  protected changeEnd(enddate: Date): void {
    const before = this.series().enddate;
    this.rule.update((rule) => ({ ...rule, enddate }));
    // If the typed date was corrected to the former one, `enddate` is the same as before, and the
    // field would go on showing what was typed.
    if (isSameDay(before, this.series().enddate) && !isSameDay(before, enddate)) {
      this.endFieldKeys.set([Symbol()]);
    }
  }

  private _option(value: string, key = value, args: TextArguments = []): FormOption {
    return { value, label: this._translatePipe.transform(key, 'timeline', args) };
  }
}
