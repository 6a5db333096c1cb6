/*
 * Edits the dates of a poll and publishes it with them. What the user enters is kept in `fields`,
 * and two switches say whether the end date and the closing date count. `publishingData` combines
 * both into what is sent, and `dateRelationError` checks that same result, so the warning and the
 * request rest on the same values. After a successful request the input is forgotten, the dialog
 * asks to be closed, and a message tells the outcome.
 */
import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
} from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DatetimeComponent } from '@shell/inputs/date-time-input/datetime.component';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { holdPage } from '@shell/page/slots/page-frame';
import { askAfterInput } from '@shell/page/unsaved-work';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import { InfoBoxComponent } from '@shell/widgets/status/info-box/info-box.component';
import { Poll, PollPublishingData } from '../../poll.model';
import { PollService } from '../../polls/poll.service';
import { PollTextService } from '../../polls/poll-text.service';

/**
 * These names double as keys of the publishing data, which lets `begin` and `setDate` serve all
 * three fields.
 */
type DateField = 'closing_date' | 'publishing_date' | 'publishing_date_until';

/** Sets when a poll is out and can be answered, and publishes it. */
@Component({
  selector: 'zen-poll-publish-dialog',
  imports: [
    DatetimeComponent,
    FormBooleanInputComponent,
    InfoBoxComponent,
    PagesPanelComponent,
    ProgressButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './poll-publish-dialog.component.html',
  hostDirectives: [SlidingPanelDirective],
})
export class PollPublishDialogComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _pollService = inject(PollService);
  private readonly _pollTextService = inject(PollTextService);

  readonly poll = input.required<Poll>();
  readonly requestCancel = output();

  /** What stands in the fields, also in those that are switched off. The poll may change below them. */
  protected readonly fields = linkedSignal((): PollPublishingData => {
    // Untracked, so that an update of the poll doesn't reset the user's entries.
    const { closing_date, publishing_date, publishing_date_until, is_uncompletable } = untracked(
      this.poll,
    );
    // A poll that isn't published yet starts with the present moment; one that is keeps its date.
    const start = publishing_date ?? new Date().toISOString();
    return { closing_date, publishing_date: start, publishing_date_until, is_uncompletable };
  });
  /**
   * A switch starts on if the poll already has that date. Afterwards only the user's choice
   * counts, not a change of the poll.
   */
  protected readonly isDatePublishingUntil = linkedSignal(
    () => !!untracked(this.poll).publishing_date_until,
  );
  protected readonly isClosingDate = linkedSignal(() => !!untracked(this.poll).closing_date);
  /**
   * A date that is switched off is sent as null but stays in `fields`, so it is back when the
   * switch is turned on again. Without a closing date, `is_uncompletable` is false whatever its
   * field holds.
   */
  protected readonly publishingData = computed((): PollPublishingData => {
    const { closing_date, publishing_date, publishing_date_until, is_uncompletable } =
      this.fields();
    return {
      closing_date: this.isClosingDate() ? closing_date : null,
      publishing_date,
      publishing_date_until: this.isDatePublishingUntil() ? publishing_date_until : null,
      is_uncompletable: this.isClosingDate() && !!is_uncompletable,
    };
  });
  /** The key of the warning. */
  protected readonly dateRelationError = computed(() => {
    // The checks go from missing to contradictory dates, and the first hit wins: an empty field is
    // reported before any wrong order. A date counts as missing only if its switch is on; the
    // start is needed in each case.
    const { closing_date, publishing_date, publishing_date_until } = this.publishingData();
    if (
      !publishing_date ||
      (this.isDatePublishingUntil() && !publishing_date_until) ||
      (this.isClosingDate() && !closing_date)
    ) {
      return 'page_create_edit_info.no_empty_field';
    }
    // The comparison is strict: with a start at 12:00, an end at 11:59 gives a warning and one at
    // 12:00 doesn't. A date that is null gives none either.
    const isBeforeStart = (date: string | null) =>
      Date.parse(date ?? '') < Date.parse(publishing_date);
    if (isBeforeStart(publishing_date_until)) {
      return 'poll.publishing_until_before_from_warning';
    }
    return isBeforeStart(closing_date) ? 'poll.poll_never_fillable_warning' : null;
  });
  private readonly _destroyRef = inject(DestroyRef);
  protected readonly sending = new Sending();
  private readonly _input = askAfterInput();

  constructor() {
    holdPage(this.sending.isBusy);
  }

  /** For Escape, Android's button and the arrow of the header. */
  dismiss(): void {
    this._input.mayClose$().subscribe(() => this.requestCancel.emit());
  }

  /** A field that is switched on begins with the present moment. */
  protected begin(field: DateField): void {
    // A date that was entered before is kept; the present moment only fills a gap.
    this.change({ [field]: this.fields()[field] ?? new Date().toJSON() });
  }

  /** An emptied time would be midnight, which the user doesn't see; and half a date gives null, too. */
  protected setDate(field: DateField, date: Date | null, time: string): void {
    // The null stays in the field, and `dateRelationError` reports it for as long as the field is
    // switched on.
    this.change({ [field]: (time && date?.toJSON()) || null });
  }

  protected change(change: Partial<PollPublishingData>): void {
    // Makes a new object, since a signal doesn't notify its readers when the same object is
    // changed in place.
    this.fields.update((fields) => ({ ...fields, ...change }));
  }

  protected publish(): void {
    // Read before sending: by the time the reply is handled, the poll in the input may already
    // carry its new publishing date, and a first publication would look like an update.
    const wasPublished = !!this.poll().publishing_date;
    const isOpen = () => !this._destroyRef.destroyed;
    const request$ = this._pollService.publish$(this.poll(), this.publishingData(), isOpen);
    this.sending.send(request$, {
      done: (poll) => {
        this._input.forget();
        this.requestCancel.emit();
        this._tell(poll, wasPublished);
      },
    });
  }

  /**
   * An update has its own message, even if the poll has a period. For a first publication, the
   * period is told if there is one.
   */
  private _tell(poll: Poll, wasPublished: boolean): void {
    const period = this._pollTextService.period(poll);
    if (wasPublished) {
      this._messageService.tell('poll.publishing_updated', 'poll');
    } else if (period) {
      // The period is finished text, whereas `tell` takes a key and its scope.
      this._messageService.tellText(period);
    } else {
      this._messageService.tell('poll_menu.message_poll_published', 'poll');
    }
  }
}
