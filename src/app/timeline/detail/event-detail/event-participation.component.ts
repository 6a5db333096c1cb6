/*
 * Offers the two answers to a participant who hasn't given one, and sums up the answers of all as
 * rows with a share. It sends nothing itself: an answer, or the list behind a selected row, goes
 * out to the parent. The parent passes in a changed timeslot, from which the buttons and the rows
 * are derived again.
 */
import { Component, computed, inject, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ButtonComponent } from '@shell/widgets/buttons/button.component';
import { UserParticipationAnalysisComponent } from '@shell/widgets/people/user-participation-analysis/user-participation-analysis.component';
import { TimeslotRecord } from '../../timeline.model';

export interface ParticipantList {
  readonly title: string;
  /** User ids. */
  readonly list: readonly number[];
}

/**
 * An id does more than name a row: it is the key of the user list in the participants' info, the
 * end of the key of its count, and the middle of the key of its title. The order is that of the
 * rows.
 */
const ROWS = [
  { id: 'attending', label: 'participation_attending' },
  { id: 'absent', label: 'participation_absend' },
  { id: 'pending', label: 'participation_pending' },
] as const;

/** Asks a participant whether they come, and shows how the others have answered. */
@Component({
  selector: 'zen-timeline-event-participation',
  imports: [ButtonComponent, TranslatePipe, UserParticipationAnalysisComponent],
  template: `
    @if (isParticipant() && (timeslot().participation ?? null) === null) {
      <div class="actions">
        <zen-base-button
          backgroundColor="var(--style_btn_colored_bg)"
          size="full-width"
          type="square"
          [disabled]="isBusy()"
          (shortClick)="answered.emit(true)"
        >
          {{ 'accept' | translate: 'timeline' }}
        </zen-base-button>
        <zen-base-button
          backgroundColor="#757575"
          size="full-width"
          type="square"
          [disabled]="isBusy()"
          (shortClick)="answered.emit(false)"
        >
          {{ 'decline' | translate: 'timeline' }}
        </zen-base-button>
      </div>
    }
    <zen-base-user-participation-analysis
      [title]="'participations' | translate: 'timeline'"
      [values]="analysisValues()"
      (userDetailSelection)="selectList($event)"
    />
  `,
  styles: `
    @use 'unit' as *;

    :host,
    .actions {
      display: grid;
      gap: u(28);
    }

    .actions {
      grid-template-columns: 1fr 1fr;
    }
  `,
})
export class EventParticipationComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly timeslot = input.required<TimeslotRecord>();
  readonly isParticipant = input(false);
  /** An answer is on its way. */
  readonly isBusy = input(false);
  /**
   * True accepts and false declines. Both end the question, since the buttons show only while the
   * participation is null or missing.
   */
  readonly answered = output<boolean>();
  readonly participantListSelected = output<ParticipantList>();

  protected readonly analysisValues = computed(() => {
    const info = this.timeslot().participants_info ?? {};
    const total = info.participants?.length ?? 0;
    // A row is left out when its list is missing, but an empty list keeps it, with its count.
    return ROWS.filter(({ id }) => info[id]).map(({ id, label }) => {
      // The count is taken from its own field, not from the length of the list. With 3 of 12
      // participants the share is 25; without participants it is 0 instead of a division by zero.
      const count = info[`count_${id}`] ?? 0;
      return {
        id,
        label: this._translatePipe.transform(label, 'timeline', [count, total]),
        percentage: total && (count * 100) / total,
      };
    });
  });

  protected selectList(id: string): void {
    // The id comes back from the analysis as a plain string, so the cast relies on it being one of
    // those handed over in the values. A list that is gone by now becomes an empty one.
    this.participantListSelected.emit({
      title: this._translatePipe.transform(`participation_${id}_title`, 'timeline'),
      list: this.timeslot().participants_info?.[id as (typeof ROWS)[number]['id']] ?? [],
    });
  }
}
