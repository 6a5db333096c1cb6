/*
 * Runs the event editor from loading to saving. An existing event, a copy of one occurrence, or
 * just a proposed timeline goes into the draft, which is then marked as unchanged so that later
 * edits can be recognised. A submit turns the draft and the rule of the series into a form and
 * sends it. Success emits one of three outputs and closes the editor; a failure puts the server's
 * messages into the errors. Which case applies follows from the timeslot passed in and from the
 * edit state at creation.
 */
import { HttpErrorResponse } from '@angular/common/http';
import {
  Component,
  computed,
  inject,
  input,
  OnInit,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { EMPTY, map, Observable, of, tap } from 'rxjs';

import { AttachmentsManagerComponent } from '@attachments/manager/attachments-manager/attachments-manager.component';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NavigationService } from '@core/navigation/navigation.service';
import { whenUnanswered } from '@core/server/or-find';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { HeaderLeftContentDirective } from '@shell/page/slots/header-content.directives';
import { hideNavigation, holdPage, showTitle } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { CreateSeriesComponent } from '../dates/create-series/create-series.component';
import { CustomRangeInputComponent } from '../dates/custom-range-input/custom-range-input.component';
import { isSameDay } from '../dates/days';
import { FaultyTimeComponent } from '../dates/faulty-time.component';
import { pageExit } from '../page-exit';
import {
  EventCreatedUpdatedMode as Mode,
  TimelineEditState,
  TimelineFeatureSettings,
  TimelineOverviewState,
  TimelineRoutePaths,
} from '../timeline.constants';
import { EventRecord, SeriesRecord, TimelineRecord, TimeslotRecord } from '../timeline.model';
import { TimelineService } from '../timelines/timeline.service';
import { TimelineStateService } from '../timelines/timeline-state.service';
import { canWriteIn } from '../timelines/timeline-state-entry';
import { errorBodyOf, messagesOf } from '../timelines/wire/error-text';
import { EventAudienceComponent } from './event-audience.component';
import { EventDraft } from './event-draft';
import { OccurrenceCopy } from './occurrence-copy';

/** The keys of the texts that confirm a save. */
export const SAVED_TEXTS = {
  [Mode.created]: 'event_created_dialog',
  [Mode.updated]: 'event_updated_dialog',
  [Mode.serieCreated]: 'serie_created_dialog',
};

/** Writes a new event, or changes an event, a series, or one occurrence of a series. */
@Component({
  selector: 'zen-timeline-event-create',
  imports: [
    AttachmentsManagerComponent,
    CreateSeriesComponent,
    CustomRangeInputComponent,
    DatePipe,
    EventAudienceComponent,
    FaultyTimeComponent,
    FormBooleanInputComponent,
    FormsModule,
    HeaderLeftContentDirective,
    LoadStateComponent,
    ProgressButtonComponent,
    StateIconComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './event-create.component.html',
  styleUrl: './event-create.component.scss',
})
export class EventCreateComponent implements OnInit {
  private readonly _messageService = inject(MessageService);
  private readonly _stateService = inject(TimelineStateService);
  private readonly _timelineService = inject(TimelineService);

  /** Proposed for a new event. */
  readonly timeline = input<TimelineRecord>();
  /** None for a new event. */
  readonly timeslotEdit = input<TimeslotRecord | null>();
  readonly eventCreated = output<EventRecord>();
  readonly serieCreated = output<EventRecord>();
  readonly eventUpdated = output<EventRecord>();

  /**
   * This and the series editor are undefined while the template doesn't show them, so each use
   * needs a fallback.
   */
  private readonly _rangeInput = viewChild(CustomRangeInputComponent);
  private readonly _seriesEditor = viewChild(CreateSeriesComponent);
  /**
   * May be undefined. Then closing navigates nowhere and no message confirms the save, and the
   * outputs are all a parent has to go by.
   */
  private readonly _leavePage = pageExit(TimelineRoutePaths.eventCreate);
  private readonly _question = new Question();
  private readonly _copy = new OccurrenceCopy();
  /**
   * Read once, at creation, so the edit state has to be set before the editor opens. A later
   * change of it doesn't switch the mode halfway through an edit.
   */
  private readonly _isSeriesChosen =
    this._stateService.getEditState() === TimelineEditState.editSeries;
  /**
   * Never true together with _isWholeSeries. If both are false, the event is new or isn't part of
   * a series.
   */
  protected readonly isSingleSeriesItemEdit = computed(
    () => !!this.timeslotEdit()?.is_series && !this._isSeriesChosen,
  );
  private readonly _isWholeSeries = computed(
    () => !!this.timeslotEdit()?.is_series && this._isSeriesChosen,
  );
  protected readonly draft = new EventDraft();
  protected readonly loading = new Loading<EventRecord | null>();
  /** Null until the user or the event has said it. */
  protected readonly isSeries = signal<boolean | null>(null);
  /** The end of a whole-day event that lasts several days. */
  protected readonly lastDay = computed(() => {
    // From the 15th to the 15th gives null, from the 15th to the 16th gives the 16th.
    const { start, end } = this.draft.occurrence.range();
    return this.draft.occurrence.isFullDay() && !isSameDay(start, end) ? end : null;
  });
  /**
   * A part that isn't shown counts as complete, or an event without a series could never be
   * submitted.
   */
  protected readonly isSubmittable = computed(
    () =>
      this.draft.isSubmittable() &&
      (this._rangeInput()?.isComplete() ?? true) &&
      (this._seriesEditor()?.isComplete() ?? true),
  );
  protected readonly errors = signal<{ title?: string; timelines?: string }>({});
  protected readonly saving = new Sending();
  /** Something isn't in the event yet, such as a photo that is being prepared. */
  protected readonly isPaused = toSignal(inject(NavigationService).contentsPaused$, {
    requireSync: true,
  });
  protected readonly timelineSettings = TimelineFeatureSettings;

  /**
   * The occurrence that a save changes: the first of a whole series, or the only one of a single
   * event. It stays null for a new event and for one occurrence of a series, which _copy saves
   * with the help of its timeslot.
   */
  private _occurrenceId: number | null = null;
  /**
   * Once set, nothing counts as unsaved any more, so leaving the page after a save or a confirmed
   * discard doesn't ask again.
   */
  private _isClosed = false;

  constructor() {
    const translatePipe = inject(TranslatePipe);
    showTitle(() => ({
      text: translatePipe.transform(
        this.timeslotEdit() ? 'event_edit' : 'event_create',
        'timeline',
      ),
      backText: null,
    }));
    hideNavigation();
    // Handed over without being called, so that holdPage can follow the save as it starts and
    // ends.
    holdPage(this.saving.isBusy);
    askBeforeLeaving(() => this._isUnsaved());
  }

  ngOnInit(): void {
    const timeslot = this.timeslotEdit();
    // Left out only for a new event while the store is still empty, because _begin$ then loads the
    // timelines itself.
    if (timeslot || this._stateService.store.isInit) {
      this._timelineService.updateTimelines();
    }
    const event$ = timeslot ? this._load$(timeslot) : this._begin$();
    // Comes after the draft is filled, so that loaded values and the proposed timeline count as
    // the starting point and not as changes by the user.
    this.loading.load(event$.pipe(tap(() => this.draft.markUnchanged())));
  }

  /** Asks first when something would be lost. */
  requestClose(): void {
    this._question.confirmIf$(this._isUnsaved(), 'discard_changes').subscribe(() => this._close());
  }

  protected submit(): void {
    // Has to come first, as toForm and _series both read the draft and would miss a time that is
    // still pending in the input.
    this._rangeInput()?.flush();
    const form = this.draft.toForm(this._occurrenceId, this._series());
    const timeslot = this.timeslotEdit();
    // One occurrence of a series goes through _copy. Anything else goes to the timeline service
    // together with the event as loaded, which is null for a new one.
    const request$ =
      timeslot && this.isSingleSeriesItemEdit()
        ? this._copy.save$(form, timeslot)
        : this._timelineService.eventCreateUpdate$(form, this.loading.value());
    // Clears the messages of the last try, so they don't stand beside fields that are fine by now.
    this.errors.set({});
    this.saving.send(request$.pipe(whenUnanswered(this._arrivedFiles$())), {
      done: (event) => this._finish(event),
      failed: (error) => this._showErrors(error),
    });
  }

  /** After a save without an answer: shows what has arrived beside what the next try would send. */
  private _arrivedFiles$(): Observable<unknown> {
    // A new event has nothing on record to ask for, so EMPTY completes without a request.
    const edited = this.loading.value();
    return edited
      ? this._timelineService
          .eventGet$(edited.id)
          .pipe(tap((event) => this.draft.showArrived(event)))
      : EMPTY;
  }

  private _isUnsaved(): boolean {
    // A time that is still pending has to count as a change too, so asking whether something is
    // unsaved can itself update the draft.
    this._rangeInput()?.flush();
    // Null counts as no series here, so a new event starts without a change. Switching a series
    // on, or a loaded one off, is a change, as is any edit of its rule.
    const isSeriesChanged =
      !!this.isSeries() !== this._isWholeSeries() || !!this._seriesEditor()?.isChanged();
    // While the event is loading, or after that has failed, there is no work to lose.
    const isOpen = this.loading.status() === 'ready' && !this._isClosed;
    return isOpen && (this.draft.isChanged() || isSeriesChanged);
  }

  private _close(): void {
    // Must be set before the navigation below, which may bring up the question about unsaved work
    // again.
    this._isClosed = true;
    this._stateService.state = TimelineOverviewState.default;
    void this._leavePage?.();
  }

  private _begin$(): Observable<EventRecord | null> {
    const timeline = this.timeline();
    // A proposed timeline the user can't write in is dropped, and the event starts without one.
    this.draft.chooseTimeline(timeline && canWriteIn(timeline) ? timeline : undefined);
    // At its own address the editor may be the first to need the timelines.
    return this._stateService.store.isInit
      ? of(null)
      : this._timelineService.loadTimelines$().pipe(map(() => null));
  }

  private _load$(timeslot: TimeslotRecord): Observable<EventRecord | null> {
    // One occurrence is edited as the copy that _copy makes of it; otherwise the event itself is
    // fetched by its id.
    const event$ = this.isSingleSeriesItemEdit()
      ? this._copy.make$(timeslot)
      : this._timelineService.eventGet$(timeslot.type_info.object_id);
    return event$.pipe(tap((event) => this._fill(event, timeslot)));
  }

  private _fill(event: EventRecord, timeslot: TimeslotRecord): void {
    // The list isn't trusted to be in order. toSorted returns a new array and leaves the event as
    // it came.
    const [first] = event.occurences.toSorted(
      (one, other) => Date.parse(one.start) - Date.parse(other.start),
    );
    const isWholeSeries = this._isWholeSeries();
    // The timelines are taken from the timeslot and override those of the event.
    this.draft.fill({ ...event, timelines: timeslot.timelines });
    // A whole series shows its first occurrence, whichever was opened: with the 1st, 8th and 15th,
    // opening the 15th still shows the 1st. If the list is empty, the timeslot is used.
    this.draft.occurrence.fill(isWholeSeries && first ? first : timeslot);
    // Null and not false, as false stands for a "No" of the user, after which _series sends
    // nothing.
    this.isSeries.set(isWholeSeries || null);
    if (!this.isSingleSeriesItemEdit()) {
      this._occurrenceId = isWholeSeries && first ? first.id : timeslot.id;
    }
  }

  /**
   * Null if neither the event nor the user has made it a series. Undefined, and so not sent, for a
   * single occurrence and after a "No" of the user.
   */
  private _series(): SeriesRecord | null | undefined {
    if (this.isSingleSeriesItemEdit() || this.isSeries() === false) {
      return undefined;
    }
    // The rule is completed with the dates of the occurrence as they are now, so this relies on
    // the range input having been flushed before.
    const { start, end } = this.draft.occurrence.range();
    return this._seriesEditor()?.flush(start, end) ?? null;
  }

  private _finish(event: EventRecord): void {
    // Counts only for a new event. An existing one that is turned into a series is still reported
    // as updated.
    const newMode = this.isSeries() ? Mode.serieCreated : Mode.created;
    const mode = this.timeslotEdit() ? Mode.updated : newMode;
    const outputs = {
      [Mode.created]: this.eventCreated,
      [Mode.updated]: this.eventUpdated,
      [Mode.serieCreated]: this.serieCreated,
    };
    // Emits before closing, because the navigation can destroy this component, and an output can't
    // emit after that.
    outputs[mode].emit(event);
    this._close();
    if (this._leavePage) {
      this._messageService.tell(SAVED_TEXTS[mode], 'timeline', [event.title]);
    }
  }

  /**
   * Takes only the messages on the title and the timelines from the answer. Several for one field
   * are joined into one text, such as "a, b".
   */
  private _showErrors(error: HttpErrorResponse): void {
    const { title, timelines } = errorBodyOf(error);
    this.errors.set({
      title: messagesOf(title).join(', '),
      timelines: messagesOf(timelines).join(', '),
    });
  }
}
