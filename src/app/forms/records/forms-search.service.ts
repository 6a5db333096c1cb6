/*
 * Sends searches through one stream of requests and publishes the latest result. Plain and hidden
 * searches share a single subject, so each replaces the result of the other.
 */
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, catchError, EMPTY, Observable, of, Subject, switchMap } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { ApiService } from '@core/server/api.service';

/** Keeps the last result of the search over all forms. The overview searches its lists instead. */
@Service()
export class FormsSearchService {
  private readonly _apiService = inject(ApiService);

  /** The reply as the server sent it; null while there is none. */
  readonly search$ = new BehaviorSubject<unknown>(null);
  readonly searchHidden$ = this.search$;

  private readonly _request$ = new Subject<Observable<unknown>>();

  constructor() {
    // A newer request cancels the older one. The error is caught inside `switchMap`, so a failed
    // search leaves the last result in place and the stream alive for the next.
    this._request$
      .pipe(
        switchMap((request$) => request$.pipe(catchError(() => EMPTY))),
        takeUntilDestroyed(),
      )
      .subscribe((result) => this.search$.next(result));
    inject(AuthService)
      .logout$.pipe(takeUntilDestroyed())
      .subscribe(() => this.searchReset());
  }

  get activeSearch(): unknown {
    return this.search$.value;
  }

  search(text = ''): void {
    this._ask(text, {});
  }

  searchHidden(text = ''): void {
    this._ask(text, { is_hidden: true });
  }

  searchReset(): void {
    // Going through the request stream also cancels a running search, whose late reply would
    // otherwise overwrite the null.
    this._request$.next(of(null));
  }

  private _ask(text: string, params: Readonly<Record<string, boolean>>): void {
    const search = text.replaceAll('"', "'");
    this._request$.next(this._apiService.get$('/forms/search', { search, ...params }));
  }
}
