/*
 * Keeps one list of favourites for the whole app in `favorites$`, which is loaded at login and
 * emptied at logout. Adding and removing wait for the server and then change the list here,
 * without loading it again. Such a change also restarts a load that is under way, so that an older
 * reply cannot overwrite it.
 */
import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  defer,
  EMPTY,
  finalize,
  merge,
  Observable,
  startWith,
  Subject,
  switchMap,
  take,
  takeUntil,
  tap,
} from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { publishRecords } from '@core/records';
import { acceptGone } from '@core/server/accept-gone';
import { ApiService } from '@core/server/api.service';
import { untilAnswered } from '@core/server/until-answered';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Favorite } from './favorite.model';

/** Holds the user's favourites. */
@Service()
export class FavoriteService {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _messageService = inject(MessageService);

  readonly favorites$ = new BehaviorSubject<readonly Favorite[]>([]);

  private readonly _question = new Question();
  /** The ids of the posts that are being added. */
  private readonly _adding = new Set<number>();
  private readonly _updateRequested$ = new Subject<void>();
  /** The user has added or removed one. */
  private readonly _changed$ = new Subject<void>();

  constructor() {
    this._authService.logout$.subscribe(() => this.favorites$.next([]));
    this._authService.login$.subscribe(() => this.updateFavorites());
    // Covers a user who was logged in before this service was created.
    if (this._authService.is_logged_in) {
      this.updateFavorites();
    }
  }

  /** Asks until they have come: without them every star would stay empty. */
  updateFavorites(): void {
    // Comes before the new load subscribes, so it reaches only an earlier one that is still
    // asking.
    this._updateRequested$.next();
    this.loadFavorites$()
      .pipe(
        untilAnswered(merge(this._updateRequested$, this._authService.logout$)),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe();
  }

  /**
   * Each subscription sends its own request. A change before the reply cancels that request and
   * sends another; the first reply ends the stream, and null counts as an empty list.
   */
  loadFavorites$(): Observable<unknown> {
    return this._changed$.pipe(
      startWith(undefined),
      // What is on its way was perhaps written before the change.
      switchMap(() => this._apiService.get$<readonly Favorite[] | null>('/favorites')),
      take(1),
      takeUntil(this._authService.logout$),
      tap((favorites) => publishRecords(this.favorites$, favorites ?? [])),
    );
  }

  /** Tells the user how it went. */
  addFavorite(favorite: Omit<Favorite, 'id'>): Observable<Favorite> {
    const id = favorite.favorite_obj_id;
    // The check runs on subscription, not on the call. While a post is being added, a second
    // attempt completes without a value; `finalize` frees the id after success, failure or
    // unsubscribing.
    return defer(() => {
      if (this._adding.has(id)) {
        return EMPTY;
      }
      this._adding.add(id);
      return this._apiService.post$<Favorite>('/favorites', favorite).pipe(
        tap({
          next: (added) => this._append(added),
          error: (error) => this._messageService.tellFailure(error),
        }),
        finalize(() => this._adding.delete(id)),
      );
    });
  }

  /** Asks the user first. */
  removeFavorite({ id }: Pick<Favorite, 'id'>): void {
    this._question
      .confirm$('service.dialog_remove', 'favorites', [], { startsWithNo: true })
      .pipe(switchMap(() => this._apiService.delete$(`/favorites/${id}`).pipe(acceptGone())))
      .subscribe({
        // Filters the list as it is when the reply comes, so entries added in the meantime stay.
        next: () => this._change(this.favorites$.value.filter((other) => other.id !== id)),
        error: (error) => this._messageService.tellFailure(error),
      });
  }

  /**
   * A load may have brought the new entry already; then neither the list nor the user hears of it
   * twice.
   */
  private _append(favorite: Favorite): void {
    if (!this.favorites$.value.some(({ id }) => id === favorite.id)) {
      this._change([...this.favorites$.value, favorite]);
      this._messageService.tell('service.entry_added', 'favorites');
    }
  }

  private _change(favorites: readonly Favorite[]): void {
    this.favorites$.next(favorites);
    this._changed$.next();
  }
}
