import { Component, computed, model, viewChildren } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { CustomRangeInputComponent } from '../../dates/custom-range-input/custom-range-input.component';
import { DAY, MINUTE, thisMinute } from '../../dates/instants';
import { DatetimeAvailability } from '../../timeline.model';
import { SHORTEST } from './availability';

/** Edits a list of ranges between exact dates. */
@Component({
  selector: 'zen-timeline-custom-range-input-array',
  imports: [CustomRangeInputComponent, StateIconComponent, TranslatePipe],
  template: `
    @for (row of rows(); track $index) {
      <div class="entry">
        <div class="fields">
          <zen-timeline-custom-range-input
            [end]="row.end"
            [maximumRange]="longest"
            [minimumRequiredSeparation]="shortest"
            [showtimeDiff]="true"
            [start]="row.start"
            (endChange)="change($index, { end: $event })"
            (startChange)="change($index, { start: $event })"
          />
        </div>
        <button
          type="button"
          class="remove"
          [attr.aria-label]="'remove' | translate"
          (click)="remove($index)"
        >
          <zen-base-state-icon state="remove" />
        </button>
      </div>
    }
    <button type="button" class="add" (click)="add()">
      <zen-base-state-icon state="create" />
      {{ 'add' | translate }}
    </button>
  `,
  styleUrl: './rows.scss',
})
export class CustomRangeInputArrayComponent {
  readonly custom_availabilities = model.required<readonly DatetimeAvailability[]>();

  private readonly _inputs = viewChildren(CustomRangeInputComponent);
  protected readonly rows = computed(() =>
    this.custom_availabilities().map(({ start, end }) => ({
      start: new Date(start),
      end: new Date(end),
    })),
  );
  protected readonly shortest = SHORTEST * MINUTE;
  protected readonly longest = 365.2425 * DAY;

  flush(): void {
    this._inputs().forEach((input) => input.flush());
  }

  protected add(): void {
    this.custom_availabilities.update((rows) => [
      ...rows,
      { start: thisMinute(), end: thisMinute() },
    ]);
  }

  protected change(index: number, change: Partial<DatetimeAvailability>): void {
    this.custom_availabilities.update((rows) =>
      rows.map((row, place) => (place === index ? { ...row, ...change } : row)),
    );
  }

  protected remove(index: number): void {
    // A pending edit would land in the row that moves up.
    this.flush();
    this.custom_availabilities.update((rows) => rows.toSpliced(index, 1));
  }
}
