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
import { ApiService } from '@core/server/api.service';
import { TimelineApiBase } from '../timeline.constants';
import {
  BookingRange,
  BookingResult,
  ResourceForm,
  ResourceRecord,
  RoleConnection,
} from '../timeline.model';
import { TimelineStateService } from './timeline-state.service';
import { resourceFormData } from './wire/form-data';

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

  readonly listChange = new BehaviorSubject<readonly ResourceRecord[]>([]);

  private readonly _list = toSignal(this.listChange, { requireSync: true });
  private _loading$: Observable<readonly ResourceRecord[]> | undefined;

  constructor() {
    const authService = inject(AuthService);
    authService.logout$.subscribe(() => this.listChange.next([]));
    authService.login$.subscribe(() => this.refreshList());
    if (authService.is_logged_in) {
      this.refreshList();
    }
  }

  /** Reads a signal. */
  get list(): readonly ResourceRecord[] {
    return this._list();
  }

  withId(id: number): ResourceRecord | undefined {
    return this.list.find((resource) => resource.id === id);
  }

  /** Begins at the call. Who subscribes shares that request, or, once it is over, sends another. */
  refreshList(): Observable<readonly ResourceRecord[]> {
    this._loading$ ??= this._apiService.get$<readonly ResourceRecord[]>(RESOURCES).pipe(
      tap((resources) => publishRecords(this.listChange, resources)),
      finalize(() => (this._loading$ = undefined)),
      share(),
    );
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
    const body = resourceFormData(form);
    const headers = this._apiService.multipartHeaders();
    const request$ = edit
      ? this._apiService.put$<ResourceRecord>(`${RESOURCES}/${edit.id}`, body, headers)
      : this._apiService.post$<ResourceRecord>(RESOURCES, body, headers);
    return request$.pipe(
      tap((saved) => this.updateList(saved)),
      switchMap((saved) =>
        roleConnections ? this._saveRoles$(saved, roleConnections) : of(saved),
      ),
    );
  }

  resourceDelete$(id: number): Observable<unknown> {
    return this._apiService
      .delete$(`${RESOURCES}/${id}/`)
      .pipe(tap(() => this.listChange.next(this.list.filter((resource) => resource.id !== id))));
  }

  /** Books what is free of the range or its series. It tells its failure itself. */
  createBooking({ id }: ResourceRecord, range: BookingRange): Observable<BookingResult> {
    return this._apiService
      .post$<BookingResult>(`${RESOURCES}/${id}/book`, range)
      .pipe(this._stateService.linkErrorHandler());
  }

  updateList(resource: ResourceRecord): void {
    const resources = [...this.list.filter(({ id }) => id !== resource.id), resource];
    publishRecords(
      this.listChange,
      resources.sort((one, other) => one.timeline - other.timeline),
    );
  }

  private _saveRoles$(saved: ResourceRecord, connections: readonly RoleConnection[]) {
    return this._apiService.post$(`${RESOURCES}/${saved.id}/role_connections`, connections).pipe(
      map((roleConnections) => ({ ...saved, roleConnections })),
      catchError(() => throwError(() => new RolesNotSavedError(saved))),
    );
  }
}
