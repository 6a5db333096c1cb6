import {
  BehaviorSubject,
  distinctUntilChanged,
  filter,
  map,
  Observable,
  takeUntil,
  timer,
} from 'rxjs';

import { createService } from '../create-service';

const TIMEOUT = 60_000;

/** Names one operation, several, or, without an id, whatever runs under the subject. */
export interface TrackedOperation {
  readonly subject: string;
  readonly id?: string | readonly string[];
}

/** "SOME" asks whether any of the operations runs, "ALL" whether each one does. */
export type TrackingMode = 'SOME' | 'ALL';

/** Knows which operations are under way. */
class Tracker extends createService('Tracker') {
  /** The ids of the running operations by subject. */
  declare ongoing: BehaviorSubject<ReadonlyMap<string, ReadonlySet<string>>>;

  override init(): void {
    this.ongoing = new BehaviorSubject<ReadonlyMap<string, ReadonlySet<string>>>(new Map());
  }

  /** An operation that nobody finishes counts as finished after the time-out, in milliseconds. */
  start(subject: string, id: string, timeout = TIMEOUT): void {
    this._publish(subject, new Set(this.ongoing.value.get(subject)).add(id));
    const finished$ = this.isOngoingObservable(subject, id).pipe(filter((isOngoing) => !isOngoing));
    timer(timeout)
      .pipe(takeUntil(finished$))
      .subscribe(() => this.finish(subject, id));
  }

  finish(subject: string, id: string): void {
    const ids = new Set(this.ongoing.value.get(subject));
    ids.delete(id);
    this._publish(subject, ids);
  }

  isOngoing(subject: string, id?: string): boolean {
    const ids = this.ongoing.value.get(subject);
    return id === undefined ? !!ids?.size : !!ids?.has(id);
  }

  areOngoing(operations: readonly TrackedOperation[], mode: TrackingMode = 'SOME'): boolean {
    const method = mode === 'SOME' ? 'some' : 'every';
    return operations[method](({ subject, id }) =>
      [id].flat()[method]((single) => this.isOngoing(subject, single)),
    );
  }

  isOngoingObservable(subject: string, id?: string): Observable<boolean> {
    return this.areOngoingObservable([{ subject, id }]);
  }

  areOngoingObservable(
    operations: readonly TrackedOperation[],
    mode?: TrackingMode,
  ): Observable<boolean> {
    return this.ongoing.pipe(
      map(() => this.areOngoing(operations, mode)),
      distinctUntilChanged(),
    );
  }

  private _publish(subject: string, ids: ReadonlySet<string>): void {
    this.ongoing.next(new Map(this.ongoing.value).set(subject, ids));
  }
}

export const tracker = new Tracker();
