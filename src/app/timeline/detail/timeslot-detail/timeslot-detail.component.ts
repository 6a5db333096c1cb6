/*
 * Loads one timeslot by its id and derives the rest from it with computed signals: the event or
 * booking, the user's role and the page's title. Editing and deleting begin in the same method,
 * which for a series only opens a choice between occurrence and series. An edit is then handed on
 * through the state service and a subject of the timeline service. A deletion is confirmed and
 * sent here, and ends by asking the parent to close.
 */
import { Location } from '@angular/common';
import { Component, computed, inject, input, OnInit, output, signal } from '@angular/core';
import { Observable, tap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { escapeMarkup } from '@core/safety/escape-markup';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { HeaderRightContentDirective } from '@shell/page/slots/header-content.directives';
import { showTitle } from '@shell/page/slots/page-frame';
import { HeaderCloseButtonComponent } from '@shell/widgets/buttons/header/header-close-button.component';
import { DropdownComponent } from '@shell/widgets/menu/dropdown.component';
import { shortMarkup } from '@shell/widgets/text/short-markup';
import { TranslationInfoBarComponent } from '@shell/widgets/translation/translation-info-bar.component';
import { TimelineEditState, TimelineOverviewState, TimelineRole } from '../../timeline.constants';
import { TimelineRecord, TimeslotRecord } from '../../timeline.model';
import { readableColorOf } from '../../timelines/readable-color';
import { addressOf, TimelineService } from '../../timelines/timeline.service';
import { TimelineStateService, TOLD_ALREADY } from '../../timelines/timeline-state.service';
import { ResourceBookingDetailComponent } from '../booking-detail/resource-booking-detail.component';
import { EventDetailComponent } from '../event-detail/event-detail.component';
import { TimeslotDetailEditBarComponent } from './timeslot-detail-edit-bar.component';

const TITLE_LENGTH = 30;

type Action = 'edit' | 'delete';

/** Loads one timeslot and shows its event or booking; its administrators may edit or delete it. */
@Component({
  selector: 'zen-timeline-timeslot-detail',
  imports: [
    DropdownComponent,
    EventDetailComponent,
    FocusLayerDirective,
    HeaderCloseButtonComponent,
    HeaderRightContentDirective,
    LoadStateComponent,
    ResourceBookingDetailComponent,
    TimeslotDetailEditBarComponent,
    TranslationInfoBarComponent,
  ],
  templateUrl: './timeslot-detail.component.html',
  styleUrl: './timeslot-detail.component.scss',
})
export class TimeslotDetailComponent implements OnInit {
  private readonly _location = inject(Location);
  private readonly _stateService = inject(TimelineStateService);
  private readonly _timelineService = inject(TimelineService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly timeslotId = input.required<number>();
  /** The one from whose list it was opened. */
  readonly timeline = input<TimelineRecord>();
  /**
   * Emits true both when the user closes the page and after a deletion, so the parent can't tell
   * the two apart.
   */
  readonly requestClose = output<boolean>();

  protected readonly loading = new Loading<TimeslotRecord>();
  protected readonly timeslotDetail = this.loading.value;
  /**
   * Undefined for a booking, which _delete$ uses to tell the two kinds apart.
   */
  protected readonly event = computed(() => this.timeslotDetail()?.occurences?.events?.[0]);
  protected readonly resourceBooking = computed(
    () => this.timeslotDetail()?.occurences?.resources?.[0],
  );
  protected readonly isAdmin = computed(() => this.timeslotDetail()?.role === TimelineRole.admin);
  protected readonly isCovered = computed(
    () => this._stateService.state === TimelineOverviewState.createEdit,
  );
  protected readonly color = computed(() => readableColorOf(this.timeline()));
  /** For which action the user is choosing between the occurrence and its series. */
  protected readonly openOptions = signal<Action | null>(null);
  /**
   * Null while no choice is open. For 'delete' the texts are looked up as delete-event and
   * delete-serie, while the values are event-delete and series-delete: the order is reversed, and
   * one says serie, the other series.
   */
  protected readonly dropdownItems = computed(() => {
    const action = this.openOptions();
    const label = (key: string) => this._translatePipe.transform(`${action}-${key}`, 'timeline');
    return (
      action && [
        { label: label('event'), value: `event-${action}` },
        { label: label('serie'), value: `series-${action}` },
      ]
    );
  });
  private readonly _question = new Question();
  private readonly _deletion = new Sending();

  constructor() {
    // Until the timeslot has arrived, the timeline's name stands in for the title. The line below
    // stays empty then, so that the name doesn't appear twice.
    showTitle(() => {
      const title = this.event()?.title ?? this.resourceBooking()?.name;
      const { id = 0, name = '' } = this.timeline() ?? {};
      // A timeline with a negative id has a translation key for its name; the others are shown as
      // they are called. With no timeline the id counts as 0 and the name is empty.
      const timelineName = id < 0 ? this._translatePipe.transform(name, 'timeline') : name;
      return {
        text: shortMarkup(title ?? timelineName, TITLE_LENGTH),
        subText: title && escapeMarkup(timelineName),
        backText: null,
      };
    });
  }

  ngOnInit(): void {
    // A required input can't be read in the constructor yet. It is read once here, so a later
    // change of the id loads nothing.
    const id = this.timeslotId();
    // The address changes only when the timeslot has arrived. replaceState neither navigates nor
    // adds to the history, so going back still leads to where the user was before.
    this.loading.load(
      this._timelineService
        .timeslotGet$(id)
        .pipe(tap(() => this._location.replaceState(addressOf(id)))),
    );
  }

  /**
   * Closes one layer at a time: while a list of users is set, only that is cleared, and it takes
   * another call to close the timeslot.
   */
  protected close(): void {
    if (this._stateService.userListForDisplay) {
      this._stateService.userListForDisplay = null;
    } else {
      this.requestClose.emit(true);
    }
  }

  /**
   * In a series, a second click on the same button closes the choice again, and a click on the
   * other one switches to it. Without a series there is nothing to choose, and the action starts
   * at once for the single timeslot.
   */
  protected begin(action: Action, timeslot: TimeslotRecord): void {
    if (timeslot.is_series) {
      this.openOptions.update((open) => (open === action ? null : action));
    } else if (action === 'edit') {
      this.requestEdit(timeslot, false);
    } else {
      this.requestDelete(timeslot, false);
    }
  }

  protected requestEdit(timeslot: TimeslotRecord, isWholeSeries: boolean): void {
    this.openOptions.set(null);
    // Has to come before the timeslot is sent on, because the editor reads this state once, while
    // it is being created, to tell a series from a single occurrence.
    this._stateService.setEditState(
      isWholeSeries ? TimelineEditState.editSeries : TimelineEditState.editEvent,
    );
    this._timelineService.requestTimslotEdit$.next(timeslot);
  }

  protected requestDelete(timeslot: TimeslotRecord, isWholeSeries: boolean): void {
    this.openOptions.set(null);
    // Gives series_delete_confirmation_dialog or event_delete_confirmation_dialog, so both need a
    // text under 'timeline'.
    const key = `${isWholeSeries ? 'series' : 'event'}_delete_confirmation_dialog`;
    // Nothing is sent before the user agrees. The parent is asked to close only once the deletion
    // is done, so after a failure the timeslot stays on the page.
    this._question
      .confirm$(key, 'timeline', [], { startsWithNo: true, staysOpen: true })
      .subscribe(() =>
        this._deletion.send(this._delete$(timeslot, isWholeSeries), {
          ...TOLD_ALREADY,
          done: () => this.requestClose.emit(true),
        }),
      );
  }

  /**
   * One occurrence is deleted by its timeslot, whether it is an event or a booking. For a whole
   * series the ways part: an event is passed as it was loaded, a booking by the id of its object.
   */
  private _delete$(timeslot: TimeslotRecord, isWholeSeries: boolean): Observable<unknown> {
    const event = this.event();
    if (!isWholeSeries) {
      return this._timelineService.timeslotDelete$(timeslot);
    }
    return event
      ? this._timelineService.seriesDelete$(event)
      : this._timelineService.bookingDelete$(timeslot.type_info.object_id, timeslot, true);
  }
}
