/*
 * Keeps the question about a series open until it is answered. Keeping sets `isKept` and emits
 * `kept`, while cancelling and leaving both go through `_takeBack$`, which deletes the booked
 * dates. `removed` follows a cancellation only once nothing is booked any more.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { Observable, of, ReplaySubject } from 'rxjs';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { Sending } from '@shell/page/sending';
import { saveBeforeLeaving } from '@shell/page/unsaved-work';
import { ButtonsComponent, ButtonsItem } from '@shell/widgets/buttons/buttons.component';
import { InfoBoxComponent } from '@shell/widgets/status/info-box/info-box.component';
import { BookingResult, ResourceRecord } from '../../timeline.model';
import { TimelineService } from '../../timelines/timeline.service';

/**
 * Lists the dates of a series that could not be booked, and asks whether the others shall stay. They
 * are taken back when the user leaves without an answer.
 */
@Component({
  selector: 'zen-timeline-infobox',
  imports: [ButtonsComponent, DatePipe, InfoBoxComponent, TranslatePipe],
  templateUrl: './timeline-infobox.component.html',
  styleUrl: './timeline-infobox.component.scss',
  host: { role: 'alertdialog', '[attr.aria-label]': 'resource().name' },
})
export class TimelineInfoboxComponent {
  private readonly _timelineService = inject(TimelineService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly failedBooking = input.required<BookingResult>();
  readonly resource = input.required<ResourceRecord>();
  readonly kept = output();
  /** Nothing of the series is booked any more. */
  readonly removed = output();

  protected readonly removal = new Sending();
  protected readonly hasBooked = computed(() => this.failedBooking().booked.length > 0);
  protected readonly buttons = computed(() => {
    const cancel = { id: 'remove', text: this._translatePipe.transform('cancel'), is_dark: true };
    const text = this._translatePipe.transform('resource_infobox_dialog_button', 'timeline');
    // If no date could be booked, there is nothing to keep, and cancelling is the only answer.
    return this.hasBooked() ? [cancel, { id: 'book', text }] : [cancel];
  });

  protected readonly isKept = signal(false);

  constructor() {
    // Both functions read `isKept` when they are called, so an answer given in the meantime
    // counts.
    saveBeforeLeaving(
      () => !this.isKept(),
      () => (this.isKept() ? of(true) : this._takeBack$()),
    );
  }

  cancel(): void {
    if (!this.isKept()) {
      // With nothing booked, this emits at once and without a request. After a failed deletion the
      // box stays unanswered, and the user can try again.
      this._takeBack$().subscribe((isGone) => isGone && this.removed.emit());
    }
  }

  protected answer({ id }: ButtonsItem): void {
    if (id === 'book') {
      // Set before `kept` is emitted: a listener may navigate at once, and leaving would otherwise
      // delete the dates that were just kept.
      this.isKept.set(true);
      this.kept.emit();
    } else {
      this.cancel();
    }
  }

  /** Says whether nothing is booked any more; a failure has been told then. */
  private _takeBack$(): Observable<boolean> {
    // A call during a running deletion sends no second one and gets false, because the dates are
    // not known to be gone yet.
    if (!this.hasBooked() || this.removal.isBusy()) {
      return of(!this.hasBooked());
    }
    // The request starts before the caller subscribes to the returned stream. The replay keeps a
    // result that arrives earlier, which a plain `Subject` would lose.
    const isGone$ = new ReplaySubject<boolean>(1);
    this.removal.send(
      this._timelineService.bookingDelete$(this.resource().id, this.failedBooking(), true),
      { done: () => isGone$.next(true), failed: () => isGone$.next(false) },
    );
    return isGone$;
  }
}
