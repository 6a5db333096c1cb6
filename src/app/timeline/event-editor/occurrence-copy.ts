import { DestroyRef, inject } from '@angular/core';
import { catchError, defer, EMPTY, finalize, Observable, shareReplay, tap } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { isUnanswered } from '@core/server/unanswered';
import { EventForm, EventRecord, TimeslotRecord } from '../timeline.model';
import { TimelineService } from '../timelines/timeline.service';

/**
 * One occurrence of a series is edited as a copy of its event. Saved, the copy takes the place of
 * the occurrence; otherwise it is deleted when the editor and its requests have ended.
 */
export class OccurrenceCopy {
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _timelineService = inject(TimelineService);

  private _unsaved: EventRecord | null = null;
  private _isSaving = false;

  constructor() {
    this._destroyRef.onDestroy(() => this._discardIfLeft());
  }

  /** Goes on when the editor is closed, since only the reply says what there is to delete. */
  make$({ type_info }: TimeslotRecord): Observable<EventRecord> {
    return this._timelineService.eventClone$(type_info.object_id).pipe(
      tap((copy) => {
        this._unsaved = copy;
        this._discardIfLeft();
      }),
      shareReplay(1),
    );
  }

  save$(form: EventForm, original: TimeslotRecord): Observable<EventRecord> {
    return defer(() => {
      this._isSaving = true;
      return this._timelineService.eventCreateUpdate$(form, this._unsaved);
    }).pipe(
      tap({
        next: () => {
          this._unsaved = null;
          sendAlone(this._timelineService.timeslotDelete$(original));
        },
        error: (error) => {
          // The editor is closed, and the copy may have been saved all the same: it must stay.
          if (isUnanswered(error) && this._destroyRef.destroyed) {
            this._unsaved = null;
          }
        },
      }),
      finalize(() => {
        this._isSaving = false;
        this._discardIfLeft();
      }),
    );
  }

  private _discardIfLeft(): void {
    const copy = this._unsaved;
    if (copy && this._destroyRef.destroyed && !this._isSaving && this._authService.is_logged_in) {
      this._unsaved = null;
      // The occurrences that it names may be those of the series, which stay in the lists.
      sendAlone(this._timelineService.seriesDelete$({ ...copy, occurences: [] }));
    }
  }
}

/** The service tells the failure. */
function sendAlone(request$: Observable<unknown>): void {
  request$.pipe(catchError(() => EMPTY)).subscribe();
}
