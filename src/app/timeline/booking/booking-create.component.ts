/*
 * Takes a booking from the form to the reply of the server. The draft holds the range and the
 * selection, but the range input and the series editor may have edits pending, so both are flushed
 * before a request is built. A reply without failed dates leaves for the overview, one with failed
 * dates opens the infobox by way of `failedBooking`, and an error loads the calendar again.
 * Whether leaving needs a question follows from `_isSafe`, `failedBooking` and the draft together.
 */
import { Component, computed, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, EMPTY, tap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import {
  CustomDialogContentDirective,
  HeaderRightContentDirective,
} from '@shell/page/slots/header-content.directives';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { hideNavigation, holdPage, showBackdrop, showTitle } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { SharedAnimations } from '@shell/shared-animations';
import { HeaderCloseButtonComponent } from '@shell/widgets/buttons/header/header-close-button.component';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { CreateSeriesComponent } from '../dates/create-series/create-series.component';
import { CustomRangeInputComponent } from '../dates/custom-range-input/custom-range-input.component';
import { MINUTE } from '../dates/instants';
import { SHORTEST } from '../setup/availability/availability';
import { TimelineOverviewState, TimelineRoutePaths } from '../timeline.constants';
import { BookingOutcome, BookingRange, BookingResult, ResourceRecord } from '../timeline.model';
import { ResourceService } from '../timelines/resource.service';
import { addressOf, TimelineService } from '../timelines/timeline.service';
import { TimelineStateService } from '../timelines/timeline-state.service';
import { BookingDraft } from './booking-draft';
import { BookingResourceCalendarComponent } from './calendar/booking-resource-calendar.component';
import { TimelineInfoboxComponent } from './infobox/timeline-infobox.component';
import { ResourceSelectorComponent } from './resource-selector/resource-selector.component';

/** Books one resource for a range of time, once or as a series. Up to five can be compared first. */
@Component({
  selector: 'zen-timeline-booking-create',
  imports: [
    BookingResourceCalendarComponent,
    CreateSeriesComponent,
    CustomDialogContentDirective,
    CustomRangeInputComponent,
    FocusLayerDirective,
    FormBooleanInputComponent,
    HeaderCloseButtonComponent,
    HeaderRightContentDirective,
    NavigationContentDirective,
    ProgressButtonComponent,
    ResourceSelectorComponent,
    TimelineInfoboxComponent,
    TranslatePipe,
  ],
  templateUrl: './booking-create.component.html',
  styles: `
    @use 'unit' as *;
    @use '../setup/form-page';

    .series {
      padding-left: u(28);
      border-left: u(6) solid var(--color-border);
    }
  `,
})
export class BookingCreateComponent {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _messageService = inject(MessageService);
  private readonly _resourceService = inject(ResourceService);
  private readonly _router = inject(Router);
  private readonly _stateService = inject(TimelineStateService);
  private readonly _timelineService = inject(TimelineService);
  private readonly _translatePipe = inject(TranslatePipe);

  private readonly _rangeInput = viewChild.required(CustomRangeInputComponent);
  /**
   * Optional, unlike the range input: without an editor there is no series, and its dates count as
   * complete.
   */
  private readonly _seriesEditor = viewChild(CreateSeriesComponent);
  private readonly _calendar = viewChild(BookingResourceCalendarComponent);
  /**
   * Takes up the draft that `showDetail` has parked, or begins a new one. Field initialisers run
   * before the constructor's body, which clears the parked draft, so it is taken up once.
   */
  protected readonly draft = this._stateService.bookingDraft ?? new BookingDraft();
  /**
   * An id for which `withId` finds nothing drops out, and the others stay in the order in which
   * they were picked.
   */
  protected readonly selectedResources = computed(() =>
    this.draft.selectedIds().flatMap((id) => this._resourceService.withId(id) ?? []),
  );
  /**
   * Undefined while nothing is chosen, and also when the chosen id has no resource in the list
   * above.
   */
  protected readonly bookingResource = computed(() =>
    this.selectedResources().find(({ id }) => id === this.draft.chosenId()),
  );
  /** The reply that lists dates which are taken, until the user has answered it. */
  protected readonly failedBooking = signal<BookingResult | null>(null);
  protected readonly areDatesComplete = computed(
    () => this._rangeInput().isComplete() && (this._seriesEditor()?.isComplete() ?? true),
  );
  protected readonly booking = new Sending();
  protected readonly shortest = SHORTEST * MINUTE;
  protected readonly animations = SharedAnimations;

  /** Leaving loses nothing: the booking is made, or the form will come back as it is. */
  private _isSafe = false;

  constructor() {
    this._stateService.bookingDraft = null;
    this._stateService.state = TimelineOverviewState.createBooking;
    showTitle(() => ({
      text: this._translatePipe.transform('booking_create', 'timeline'),
      backText: null,
    }));
    showBackdrop(() => !!this.failedBooking());
    hideNavigation();
    holdPage(this.booking.isBusy);
    askBeforeLeaving(() => this._isUnsaved());
  }

  /**
   * `_range` is read once, so the request and the later question whether this was a series rest on
   * the same values.
   */
  protected submit(resource: ResourceRecord): void {
    const range = this._range();
    const request$ = this._resourceService.createBooking(resource, range).pipe(
      // Who has left the page can't be asked any more whether the free dates shall stay.
      tap((result) => {
        // This check sits in the request's own pipe, so it doesn't depend on `done` being called
        // after the page is gone.
        if (result.failed.length && this._destroyRef.destroyed) {
          this._takeBack(resource, result);
        }
      }),
    );
    this.booking.send(request$, {
      done: (result) =>
        result.failed.length ? this._ask(result) : void this._finish(result, !!range.series),
      // The service tells why. A colleague may have been quicker, which the chart should show.
      failed: () => this._calendar()?.refresh(),
    });
  }

  /** Opens the page of a resource. When the user comes back from it, the form is as it was. */
  protected showDetail(resourceId: number): void {
    // The open editor holds the rule, and it goes away with the page. Copied into the draft, the
    // rule is there for the next editor to begin with. `_range` also flushes the range input
    // before the draft is parked.
    this.draft.series.set(this._range().series ?? null);
    this._stateService.bookingDraft = this.draft;
    // Must be set before the navigation, or the user would be asked about a draft that is kept
    // anyway.
    this._isSafe = true;
    this._stateService.previousState(TimelineOverviewState.createBooking);
    this._stateService.navigateResourceDetail(resourceId);
  }

  /** Leaves for the overview, which shows the timeslot if one is given. */
  protected requestClose(timeslotId?: number): Promise<boolean> {
    // Without a booked timeslot, as when the user just closes the page, the plain overview opens.
    const address = timeslotId ? addressOf(timeslotId) : `/${TimelineRoutePaths.timeline}`;
    // Replaces the form in the browser's history, so that going back doesn't lead to it again.
    return this._router.navigateByUrl(address, { replaceUrl: true });
  }

  /**
   * Needs no `_isSafe`: `failedBooking` is still set here, and `_isUnsaved` says no for as long as
   * it is.
   */
  protected keepBooking(): void {
    void this._router.navigate(['/', TimelineRoutePaths.timeline], {
      queryParams: { query: 'book' },
      replaceUrl: true,
    });
  }

  /**
   * With the reply cleared, the form counts as unsaved again, as the draft still has its values.
   * The calendar has to ask anew because the dates that were taken back may still show as booked.
   */
  protected returnToForm(): void {
    this.failedBooking.set(null);
    this._stateService.state = TimelineOverviewState.createBooking;
    this._calendar()?.refresh();
    this._messageService.tell('remove_booking', 'timeline');
  }

  /**
   * Flushes first, so that an edit still pending counts as a change. A draft that came back from a
   * resource page is compared with the values it first began with, not with those it was parked
   * with.
   */
  private _isUnsaved(): boolean {
    this._rangeInput().flush();
    // If some dates of a series were taken, the infobox asks what becomes of the others.
    return !this._isSafe && !this.failedBooking() && this.draft.isChanged();
  }

  /**
   * The problem is told at once, without waiting for the deletion. An error of the deletion itself
   * ends in `EMPTY`, since an uncaught one would surface as an unhandled error.
   */
  private _takeBack(resource: ResourceRecord, result: BookingResult): void {
    this._messageService.tellProblem('not_available', 'timeline');
    this._timelineService
      .bookingDelete$(resource.id, result, true)
      .pipe(catchError(() => EMPTY))
      .subscribe();
  }

  /** What the form shows, with the edits that are still pending. */
  private _range(): BookingRange {
    this._rangeInput().flush();
    const [start, end] = [this.draft.start(), this.draft.end()];
    // The dates are handed over because the editor's own inputs follow the draft only with the
    // next change detection. After the flush above, they could still be the former ones.
    const series = this._seriesEditor()?.flush(start, end);
    // Without an editor the key `series` is left out altogether, and `submit` takes its absence
    // for a single booking.
    return { start, end, ...(series && { series }) };
  }

  private async _finish({ booked, isFound }: BookingOutcome, isSeries: boolean): Promise<void> {
    this._isSafe = true;
    // Waits for the navigation, so that the message below is told after the change of page. For a
    // series, the first booked date is the one that the overview shows.
    await this.requestClose(booked[0]?.id);
    if (isFound && isSeries) {
      this._messageService.tellProblem('series_found', 'timeline');
    }
  }

  private _ask(result: BookingResult): void {
    this.failedBooking.set(result);
    this._stateService.state = TimelineOverviewState.infoboxbookingseries;
  }
}
