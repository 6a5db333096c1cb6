/*
 * Keeps the list of resources in `listChange` and sends the requests that read, save, delete and
 * book them. A login fetches the list and a logout empties it; a resource that is fetched or saved
 * alone is merged in by `updateList`. Saving takes two steps, the record and then its roles. A
 * booking instead empties the timeslot lists in the shared store.
 */
import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  catchError,
  finalize,
  map,
  Observable,
  of,
  share,
  switchMap,
  tap,
  throwError,
} from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { publishRecords } from '@core/records';
import { acceptGone } from '@core/server/accept-gone';
import { ApiService } from '@core/server/api.service';
import { ChangeOnce } from '@core/server/change-once';
import { expectReply, isRecord } from '@core/server/expect-reply';
import { PAGE_SIZE, TimelineApiBase, TimelineCategory } from '../timeline.constants';
import {
  BookingOutcome,
  BookingRange,
  ResourceForm,
  ResourceRecord,
  RoleConnection,
} from '../timeline.model';
import { TimelineService } from './timeline.service';
import { TimelineStateService } from './timeline-state.service';
import { resourceFormData } from './wire/form-data';
import { isBookingResult } from './wire/replies';

const RESOURCES = `${TimelineApiBase}/resources`;

/** The record was saved, but not its roles; the next try has to change it, not make another. */
export class RolesNotSavedError<T> extends Error {
  constructor(readonly saved: T) {
    super('the roles were not saved');
  }
}

/** Holds the resources that the user may see, and sends the requests about them. */
@Service()
export class ResourceService {
  private readonly _apiService = inject(ApiService);
  private readonly _stateService = inject(TimelineStateService);
  private readonly _timelineService = inject(TimelineService);

  readonly listChange = new BehaviorSubject<readonly ResourceRecord[]>([]);

  /**
   * `requireSync` holds because a `BehaviorSubject` emits on subscription; `listChange` must
   * therefore be initialised before this field.
   */
  private readonly _list = toSignal(this.listChange, { requireSync: true });
  private readonly _bookings = new ChangeOnce<BookingOutcome>();
  /**
   * Set only while a request for the whole list is under way.
   */
  private _loading$: Observable<readonly ResourceRecord[]> | undefined;

  constructor() {
    const authService = inject(AuthService);
    authService.logout$.subscribe(() => this.listChange.next([]));
    authService.login$.subscribe(() => this.refreshList());
    // A service first created during a session loads at once and doesn't wait for the next login.
    if (authService.is_logged_in) {
      this.refreshList();
    }
  }

  /** Reads a signal. */
  get list(): readonly ResourceRecord[] {
    return this._list();
  }

  /**
   * Undefined for an unknown id, and for any id until the list has been loaded.
   */
  withId(id: number): ResourceRecord | undefined {
    return this.list.find((resource) => resource.id === id);
  }

  /** Begins at the call. Who subscribes shares that request, or, once it is over, sends another. */
  refreshList(): Observable<readonly ResourceRecord[]> {
    // `finalize` stands before `share`, so it runs once for the request and not once for each
    // subscriber.
    this._loading$ ??= this._apiService.get$<readonly ResourceRecord[]>(RESOURCES).pipe(
      tap((resources) => publishRecords(this.listChange, resources)),
      finalize(() => (this._loading$ = undefined)),
      share(),
    );
    // Held in a local because `finalize` clears the field, possibly already during the
    // subscription below. That subscription also keeps `share` connected, so a caller who
    // unsubscribes doesn't cancel the request.
    const loading$ = this._loading$;
    // A failure is for the subscribers.
    loading$.subscribe({ error: () => undefined });
    return loading$;
  }

  resourceGet$(id: number): Observable<ResourceRecord> {
    return this._apiService
      .get$<ResourceRecord>(`${RESOURCES}/${id}`)
      .pipe(tap((resource) => this.updateList(resource)));
  }

  resourceRoleConnectionsGet$(id: number): Observable<readonly RoleConnection[]> {
    return this._apiService.get$(`${RESOURCES}/${id}/role_connections_list`);
  }

  /** Saves the resource and then its roles; when only they fail, with a `RolesNotSavedError`. */
  resourceCreateUpdate$(
    form: ResourceForm,
    edit: Pick<ResourceRecord, 'id'> | null = null,
    roleConnections: readonly RoleConnection[] | null = null,
  ): Observable<ResourceRecord & { readonly roleConnections?: unknown }> {
    const headers = this._apiService.multipartHeaders();
    const body = resourceFormData(form);
    // With an `edit` of id 7 the form is put to `/7` under the resources' address; without one it
    // is posted to that address and makes a new record.
    const request$ = edit
      ? this._apiService.put$(`${RESOURCES}/${edit.id}`, body, headers)
      : this._apiService.post$(RESOURCES, body, headers);
    // The list is updated before the roles are sent, so it has the saved record even if they fail.
    // Null skips the roles, but an empty array is still sent.
    return request$.pipe(
      expectReply(isRecord<ResourceRecord>),
      tap((saved) => this.updateList(saved)),
      switchMap((saved) =>
        roleConnections ? this._saveRoles$(saved, roleConnections) : of(saved),
      ),
    );
  }

  resourceDelete$(id: number): Observable<unknown> {
    // The list is read when the reply arrives, not at the call, so changes made in between are
    // kept.
    return this._apiService.delete$(`${RESOURCES}/${id}/`).pipe(
      acceptGone(),
      tap(() => this.listChange.next(this.list.filter((resource) => resource.id !== id))),
    );
  }

  /** Books what is free of the range or its series. It tells its failure itself. */
  createBooking(
    resource: Pick<ResourceRecord, 'id' | 'timeline'>,
    range: BookingRange,
  ): Observable<BookingOutcome> {
    // Identifies the booking by resource and times in milliseconds: resource 7 from 1000 to 2000
    // gives `7,1000,2000`. Equal moments give the same key even from different `Date` objects.
    const place = [resource.id, range.start.getTime(), range.end.getTime()].join();
    const request$ = this._apiService
      .post$(`${RESOURCES}/${resource.id}/book`, range)
      .pipe(expectReply(isBookingResult));
    // A failure skips the reset, is told by the handler and still reaches the subscriber.
    return this._bookings.send$(place, request$, this._findBooking$(resource, range)).pipe(
      // Who has left the form may be looking at the list already.
      tap(() => this._stateService.store.resetTimeslots(TimelineCategory.resources)),
      this._stateService.linkErrorHandler(),
    );
  }

  updateList(resource: ResourceRecord): void {
    // The old version is taken out and the new one appended, so an unknown id is simply added. The
    // array is a fresh copy, which lets `sort` work in place without touching the published list.
    // Among equal `timeline` values the updated resource comes last.
    const resources = [...this.list.filter(({ id }) => id !== resource.id), resource];
    publishRecords(
      this.listChange,
      resources.sort((one, other) => one.timeline - other.timeline),
    );
  }

  /**
   * Looks among the user's own bookings for one with exactly this start and end, and gives null if
   * the fetched page has none. `isFound` marks such a result as looked up, not newly booked.
   */
  private _findBooking$(
    { timeline }: Pick<ResourceRecord, 'timeline'>,
    { start, end }: BookingRange,
  ): Observable<BookingOutcome | null> {
    // Compares moments, not texts: the string may be written in another time zone than the `Date`.
    const isSame = (one: string | Date, other: Date) => new Date(one).getTime() === other.getTime();
    return this._timelineService
      .getTimeslotForRange(timeline, start, { perPage: PAGE_SIZE, isOwn: true })
      .pipe(
        map((bookings) => bookings.find((one) => isSame(one.start, start) && isSame(one.end, end))),
        map((found) => (found ? { booked: [found], failed: [], isFound: true } : null)),
      );
  }

  private _saveRoles$(saved: ResourceRecord, connections: readonly RoleConnection[]) {
    // `catchError` sits on this request alone, so a failure to save the record itself never
    // becomes a `RolesNotSavedError`. The server's own error is replaced here and doesn't reach
    // the caller.
    return this._apiService.post$(`${RESOURCES}/${saved.id}/role_connections`, connections).pipe(
      map((roleConnections) => ({ ...saved, roleConnections })),
      catchError(() => throwError(() => new RolesNotSavedError(saved))),
    );
  }
}
