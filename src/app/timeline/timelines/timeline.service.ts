/*
 * Methods that return an observable change the store in a tap behind the reply checks, so a
 * request that fails leaves the store as it was. Pages of timeslots take another path:
 * updateTimeslots and search hand them to one TimeslotLoader, which queues them and writes to the
 * same store. Deletes of timeslots, series and bookings meet in _removing$, which also tells the
 * history service. Logging out, or settings that leave the feature switched off, empties the
 * shared state.
 */
import { inject, Service } from '@angular/core';
import { catchError, EMPTY, filter, merge, Observable, share, Subject, tap } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { acceptGone } from '@core/server/accept-gone';
import { ApiService, QueryParams } from '@core/server/api.service';
import { expectReply, isRecord } from '@core/server/expect-reply';
import { SettingsService } from '@core/settings/settings.service';
import { ComponentLoader } from '@shell/frame/features/feature.model';
import { FeatureService } from '@shell/frame/features/feature.service';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { startOfDay } from '../dates/days';
import {
  TimelineApiBase,
  TimelineCategory,
  TimelineOverviewState,
  TimelineRoutePaths,
  TimeslotDirection,
} from '../timeline.constants';
import {
  BookingResult,
  EventForm,
  EventRecord,
  NormalizedTimeslot,
  OrderSetting,
  RoleConnection,
  SubscriptionRecord,
  TimelineForm,
  TimelineRecord,
  TimeslotQuery,
  TimeslotRecord,
} from '../timeline.model';
import { TIMELINE_FEATURE } from '../timeline.module';
import { TimelineAttachmentService } from './timeline-attachment.service';
import { TimelineStateService } from './timeline-state.service';
import { TimeslotLoader } from './timeslot-loader';
import { eventFormData } from './wire/form-data';
import { isEvent, isSubscription } from './wire/replies';

const TIMELINES = `${TimelineApiBase}/timelines`;
const RESOURCES = `${TimelineApiBase}/resources`;
const TIMESLOTS = `${TimelineApiBase}/timeslots`;
const EVENTS = `${TimelineApiBase}/events`;

/**
 * Sends the requests about timelines, timeslots and events, and keeps the store current with the
 * replies. Those that change a timeslot or an event tell their failure themselves.
 */
@Service()
export class TimelineService {
  private readonly _apiService = inject(ApiService);
  private readonly _historyService = inject(HistoryRoutingService);
  private readonly _stateService = inject(TimelineStateService);
  private readonly _timelineAttachmentService = inject(TimelineAttachmentService);

  /** Asks the overview to show a timeslot. */
  readonly requestTimslotDetail$ = new Subject<TimeslotRecord>();
  /** Asks the overview to open the editor for a timeslot. */
  readonly requestTimslotEdit$ = new Subject<TimeslotRecord>();
  readonly requestTimelineScrollTop$ = new Subject<boolean>();

  private readonly _store = this._stateService.store;
  /**
   * One loader for the whole service, since its queue only orders the loads that go through the
   * same instance.
   */
  private readonly _loader = new TimeslotLoader();

  constructor() {
    const featureService = inject(FeatureService);
    // The feature is looked up anew with each emission of the settings, so switching it off while
    // the app runs clears the timelines as well.
    const switchedOff$ = inject(SettingsService).settings$.pipe(
      filter(() => !featureService.isOn(TIMELINE_FEATURE)),
    );
    merge(inject(AuthService).logout$, switchedOff$).subscribe(() => this.cleanup());
  }

  /** Takes the component in which the user chooses what to attach. */
  init(attachmentPicker: ComponentLoader | null = null): void {
    this._timelineAttachmentService.init(attachmentPicker);
  }

  /**
   * Clears the view state and the booking draft along with the store, as these are kept outside of
   * it.
   */
  cleanup(): void {
    this._stateService.state = TimelineOverviewState.default;
    this._stateService.bookingDraft = null;
    this._store.reset();
  }

  /**
   * The reply replaces the whole list, so a timeline that is missing from it is dropped. Errors go
   * on to the subscriber.
   */
  loadTimelines$(): Observable<readonly TimelineRecord[]> {
    return this._apiService
      .get$<readonly TimelineRecord[]>(TIMELINES)
      .pipe(tap((timelines) => this._store.setTimelines(timelines)));
  }

  /** For callers who don't wait for it: if it fails, the timelines stay as they are. */
  updateTimelines(): void {
    // Without the catchError a failure would surface as an unhandled error, as this subscribe has
    // no error callback.
    this.loadTimelines$()
      .pipe(catchError(() => EMPTY))
      .subscribe();
  }

  timelineGet$(id: number, category?: TimelineCategory): Observable<TimelineRecord> {
    return this._apiService.get$(pathOf(id, category));
  }

  /**
   * With `edit` the timeline is replaced at the path of its category; without it a new one is
   * posted to the timelines, and `category` plays no part. The reply is checked before the tap, so
   * what the check refuses doesn't get into the store.
   */
  timelineCreateUpdate$(
    form: TimelineForm,
    edit: Pick<TimelineRecord, 'id'> | null = null,
    category?: TimelineCategory,
  ): Observable<TimelineRecord> {
    const request$ = edit
      ? this._apiService.put$(pathOf(edit.id, category), form)
      : this._apiService.post$(TIMELINES, form);
    return request$.pipe(
      expectReply(isRecord<TimelineRecord>),
      tap((timeline) => this._store.updateTimelines([timeline])),
    );
  }

  timelineDelete$(id: number, category?: TimelineCategory): Observable<unknown> {
    // acceptGone comes before the tap, so a reply that it turns into a success removes the
    // timeline here too.
    return this._apiService.delete$(pathOf(id, category)).pipe(
      acceptGone(),
      tap(() => this._store.removeTimeline(id)),
    );
  }

  timelineRoleConnectionsGet$(
    id: number,
    category?: TimelineCategory,
  ): Observable<readonly RoleConnection[]> {
    return this._apiService.get$(`${pathOf(id, category)}/role_connections_list`);
  }

  timelineRoleConnectionsUpdate$(
    id: number,
    connections: readonly RoleConnection[],
    category?: TimelineCategory,
  ): Observable<unknown> {
    // Sends user and role alone, whatever else the connections carry.
    const body = connections.map(({ user, role }) => ({ user, role }));
    return this._apiService.post$(`${pathOf(id, category)}/role_connections`, body);
  }

  timelineOrderGet$(): Observable<readonly OrderSetting[]> {
    return this._apiService.get$(`${TIMELINES}/order`);
  }

  timelineOrderUpdate$(settings: readonly OrderSetting[]): Observable<readonly OrderSetting[]> {
    return this._apiService.post$(`${TIMELINES}/order`, settings).pipe(
      expectReply((reply): reply is readonly OrderSetting[] => Array.isArray(reply)),
      tap((saved) => {
        // Applies what the server saved, not what was sent.
        this._store.applyOrder(saved);
        // What the pseudo timeline gathers has changed with what is hidden.
        this._store.resetTimeslots(this._store.currentCategory);
      }),
    );
  }

  timelineSubscriptionGet$(
    timeline: number,
    category: TimelineCategory,
  ): Observable<SubscriptionRecord | null> {
    return this._apiService.get$(`${TIMELINES}/subscription`, subjectOf(timeline, category));
  }

  /**
   * An id that isn't above zero goes out as null rather than being left out as in the other two
   * subscription requests: { timeline: -1, category: 'events' } is posted as { timeline: null,
   * category: 'events' }. The later key wins, so `timeline` has to stay behind the spread.
   */
  timelineSubscriptionPost$(subject: {
    readonly timeline: number;
    readonly category: TimelineCategory;
  }): Observable<SubscriptionRecord> {
    const timeline = subject.timeline > 0 ? subject.timeline : null;
    return this._apiService
      .post$(`${TIMELINES}/subscription`, { ...subject, timeline })
      .pipe(expectReply(isSubscription));
  }

  timelineSubscriptionDelete$(timeline: number, category: TimelineCategory): Observable<unknown> {
    const subject = subjectOf(timeline, category);
    return this._apiService
      .delete$(`${TIMELINES}/subscription`, undefined, subject)
      .pipe(acceptGone());
  }

  /**
   * Loads a page into the store; what `params` leaves open is as for the first page of the current
   * timeline. It waits for a page that is under way, and gives null when by then another timeline
   * is current or this one was reset.
   */
  updateTimeslots(
    params: TimeslotQuery = {},
    reset = false,
  ): Promise<readonly NormalizedTimeslot[] | null> {
    if (reset) {
      // Without a date the first day is cleared, so a reset doesn't keep the day of an earlier
      // jump.
      const firstDay = params.origin_datetime ? new Date(params.origin_datetime) : null;
      this._store.change(this._store.currentState, (entry) => entry.reset().with({ firstDay }));
    }
    // Has to be read after the reset, as this is the mark by which the load later knows its list.
    // If the user changes the timeline while the call waits, the comparison fails and no request
    // is sent. With no current timeline both sides are undefined, which counts as wanted, and the
    // loader falls back to the pseudo timeline.
    const filling = this._store.currentState?.filling;
    return this._loader.load(params, () => this._store.currentState?.filling === filling);
  }

  /** An empty text ends the search. */
  search(text: string | null): Promise<unknown> {
    // Set before the load, because the loader takes the search text from the current entry and not
    // from an argument.
    this._stateService.search = text;
    return this.updateTimeslots();
  }

  /** A page of the timeslots from the midnight before the start on; the store is left alone. */
  getTimeslotForRange(
    timeline: number,
    start: Date,
    { perPage = 10, page = 1, isOwn = false } = {},
  ): Observable<readonly TimeslotRecord[]> {
    // share() lets subscribers that arrive during the request use the same one; a subscription
    // after it has completed asks again. The midnight is local but sent in UTC: at UTC+1, a start
    // of 2024-03-05T14:00 is sent as 2024-03-04T23:00:00.000Z.
    return this._apiService
      .get$<readonly TimeslotRecord[]>(TIMESLOTS, {
        timelines: timeline,
        origin_datetime: startOfDay(start).toISOString(),
        direction: TimeslotDirection.future,
        per_page: perPage,
        page,
        ...(isOwn && { owned_only: true }),
      })
      .pipe(share());
  }

  timeslotGet$(id: number): Observable<TimeslotRecord> {
    return this._apiService.get$(`${TIMESLOTS}/${id}`);
  }

  timeslotDelete$({ id }: Pick<TimeslotRecord, 'id'>): Observable<unknown> {
    return this._removing$(this._apiService.delete$(`${TIMESLOTS}/${id}`), [{ id }]);
  }

  /**
   * One request deletes the event, but only the occurrences listed in the record given here are
   * taken out of the store.
   */
  seriesDelete$({ id, occurences }: EventRecord): Observable<unknown> {
    return this._removing$(this._apiService.delete$(`${EVENTS}/${id}`), occurences);
  }

  /** Takes back a booking that is shown, or all that a request has just booked. */
  bookingDelete$(
    resourceId: number,
    subject: TimeslotRecord | BookingResult,
    series = false,
  ): Observable<unknown> {
    // A fresh booking result has `booked`, a timeslot that is shown doesn't; the same test decides
    // below whether the list is renewed.
    const timeslots = 'booked' in subject ? subject.booked : [subject];
    // With nothing booked there is no request, and the observable completes without a value, so a
    // next callback doesn't run.
    if (!timeslots[0]) {
      return EMPTY;
    }
    // Only the first timeslot is named to the server, with `series` beside it. All timeslots of
    // the subject leave the store after the reply. For a booking that was shown, the resources are
    // then renewed from its start on.
    const body = { timeslot: timeslots[0].id, series };
    const request$ = this._apiService.post$(`${RESOURCES}/${resourceId}/unbook`, body);
    return this._removing$(request$, timeslots).pipe(
      tap(
        () =>
          'booked' in subject ||
          this._store.renewTimeslots(TimelineCategory.resources, subject.start),
      ),
    );
  }

  timeslotRemind(id: number): Observable<unknown> {
    return this._apiService
      .post$(`${TIMESLOTS}/${id}/remind`, null)
      .pipe(this._stateService.linkErrorHandler());
  }

  /** Null takes the answer back. */
  eventAttend(id: number, isAttending: boolean | null = null): Observable<TimeslotRecord> {
    // The updated timeslot is only returned; the store is not touched here, so the caller has to
    // pass it on where it is shown.
    return this._apiService
      .put$(`${TIMESLOTS}/${id}/attend`, { is_attending: isAttending })
      .pipe(expectReply(isRecord<TimeslotRecord>), this._stateService.linkErrorHandler());
  }

  /** Gives the address of a CSV file. */
  exportParticipation(id: number): Observable<{ readonly url: string }> {
    return this._apiService.get$(`${TIMESLOTS}/${id}/export_token_data/`);
  }

  eventGet$(id: number): Observable<EventRecord> {
    return this._apiService.get$(`${EVENTS}/${id}`);
  }

  /**
   * The copy is returned without being added to the store.
   */
  eventClone$(id: number): Observable<EventRecord> {
    const headers = this._apiService.multipartHeaders();
    return this._apiService
      .post$(`${EVENTS}/${id}/clone`, new FormData(), headers)
      .pipe(expectReply(isEvent));
  }

  eventCreateUpdate$(
    form: EventForm,
    edit: Pick<EventRecord, 'id'> | null = null,
  ): Observable<EventRecord> {
    // The headers, the body and the place to renew are all fixed when the method is called, so
    // later edits to the form or another active timeslot don't alter them.
    const headers = this._apiService.multipartHeaders();
    const body = eventFormData(form);
    // A series may have begun long before the occurrence at which the user is.
    const place = (form.series && this._stateService.timeslotEditActive) || form.occurences[0];
    // Either way, the events are renewed after the reply at the chosen place. For a series from
    // January that is edited at its occurrence in June, that is June; without a series or an
    // active timeslot it is the first occurrence, and with no occurrence at all the start is
    // undefined.
    const request$ = edit
      ? this._apiService.put$(`${EVENTS}/${edit.id}`, body, headers)
      : this._apiService.post$(EVENTS, body, headers);
    return request$.pipe(
      expectReply(isEvent),
      this._stateService.linkErrorHandler(),
      tap(() => this._store.renewTimeslots(TimelineCategory.events, place?.start)),
    );
  }

  /**
   * The way out for every timeslot that is deleted or unbooked. The order matters: acceptGone may
   * turn an error into a success before the error handler sees it, and the store changes only
   * after both.
   */
  private _removing$(
    request$: Observable<unknown>,
    timeslots: readonly { readonly id: number }[],
  ): Observable<unknown> {
    const ids = timeslots.map(({ id }) => id);
    return request$.pipe(
      acceptGone(),
      this._stateService.linkErrorHandler(),
      tap(() => {
        // The store also remembers these ids, which is how the loader keeps a page requested
        // before the delete from bringing them back.
        this._store.removeTimeslots(ids);
        // The detail page of a removed timeslot has nothing left to show, so its address is given
        // to the history service as one to ignore.
        ids.forEach((id) => this._historyService.addHistoryIgnoreRoute(addressOf(id)));
      }),
    );
  }
}

/** Where the timeslot is shown. */
export function addressOf(timeslotId: number): string {
  return `/${TimelineRoutePaths.timelineDetail}/${timeslotId}`;
}

/**
 * Any category other than resources, and none at all, leads to the timelines.
 */
function pathOf(id: number, category: TimelineCategory = TimelineCategory.events): string {
  return `${category === TimelineCategory.resources ? RESOURCES : TIMELINES}/${id}`;
}

/** Without a real timeline, a subscription is that of the whole category. */
function subjectOf(timeline: number, category: TimelineCategory): QueryParams {
  // The pseudo timeline -1 gives { category } alone, with no timeline key.
  return timeline > 0 ? { timeline, category } : { category };
}
