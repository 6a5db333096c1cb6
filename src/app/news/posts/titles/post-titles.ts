/*
 * Collects the ids of posts whose titles are wanted and loads the translations in batches once the
 * calls pause. `want` notes ids and gives a signal; the stream set up in the constructor waits,
 * takes the ids not yet asked for, requests them and merges the answers into `titles$`. Each
 * change of language starts this over with the same wanted ids. Creation needs an injection
 * context, whose end also ends the stream.
 */
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  catchError,
  debounceTime,
  distinctUntilChanged,
  EMPTY,
  from,
  map,
  mergeMap,
  Observable,
  of,
  startWith,
  Subject,
  switchMap,
  tap,
} from 'rxjs';

import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { ApiService } from '@core/server/api.service';
import { PostTranslationTitle } from '../../news.model';
import { inBatches } from '../in-batches';

const REQUEST_DELAY = 150;

/** The titles of the posts in the language into which the user has content translated. */
export class PostTitles {
  private readonly _apiService = inject(ApiService);

  /**
   * Holds one entry per id. A null title means that the post was asked for but no translation
   * came.
   */
  readonly titles$ = new BehaviorSubject<readonly PostTranslationTitle[]>([]);

  // Kept without a language, too: one may be chosen while the posts are shown.
  private readonly _wantedIds = new Set<number>();
  /**
   * Ids that were requested in the current language and are running or answered. A failed request
   * takes its ids out again.
   */
  private readonly _askedIds = new Set<number>();
  private readonly _wanted$ = new Subject<void>();

  constructor() {
    // The old titles and asked ids go first, then `switchMap` drops running requests, so no late
    // answer mixes two languages. Without a language nothing listens to `_wanted$`.
    inject(DynamicTranslationService)
      .automatedTranslationLanguage$.pipe(
        distinctUntilChanged(),
        tap(() => this._forgetTitles()),
        switchMap((language) => (language ? this._translate$(language) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe((titles) => this._publish(titles));
  }

  /** Asks for the titles that are not there yet, together with those of the next calls. */
  want(postIds: readonly number[]): void {
    postIds.forEach((id) => this._wantedIds.add(id));
    this._wanted$.next();
  }

  /** Asks anew for the title of a post whose own title changed. */
  renew(postId: number): void {
    this._askedIds.delete(postId);
    this.want([postId]);
  }

  clear(): void {
    this._wantedIds.clear();
    this._forgetTitles();
  }

  private _translate$(language: string): Observable<readonly PostTranslationTitle[]> {
    // The first value stands in for signals given before a language was set. Every further signal
    // restarts the wait, and `mergeMap` lets earlier requests finish while later ones start.
    return this._wanted$.pipe(
      startWith(undefined),
      debounceTime(REQUEST_DELAY),
      mergeMap(() => from(inBatches(this._takeOpenIds()))),
      mergeMap((ids) => this._load$(ids, language)),
    );
  }

  private _takeOpenIds(): readonly number[] {
    const ids = [...this._wantedIds].filter((id) => !this._askedIds.has(id));
    // Marked before the request leaves, so that a call made while it runs doesn't ask for the same
    // ids twice.
    ids.forEach((id) => this._askedIds.add(id));
    return ids;
  }

  private _load$(
    ids: readonly number[],
    language: string,
  ): Observable<readonly PostTranslationTitle[]> {
    return this._apiService
      .get$<readonly PostTranslationTitle[]>('/news/posts/translate', {
        language,
        ignore_preferred: '1',
        post_ids: ids,
      })
      .pipe(
        catchError(() => {
          // Nothing is retried by itself: the ids go out again with the next signal. The empty
          // list keeps the stream alive, as an error would end it for good.
          ids.forEach((id) => this._askedIds.delete(id));
          return of([]);
        }),
        map((titles) => {
          const titleById = new Map(titles.map((title) => [title.id, title]));
          return ids.map((id) => titleById.get(id) ?? { id, title: null });
        }),
      );
  }

  private _publish(titles: readonly PostTranslationTitle[]): void {
    // The last entry for an id wins but keeps the place of the first: 1 and 2 with null titles,
    // merged with "Two" for 2, give 1 with null and then 2 with "Two".
    const titleById = new Map([...this.titles$.value, ...titles].map((title) => [title.id, title]));
    this.titles$.next([...titleById.values()]);
  }

  private _forgetTitles(): void {
    this._askedIds.clear();
    if (this.titles$.value.length) {
      this.titles$.next([]);
    }
  }
}
