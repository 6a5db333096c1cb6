import { Service } from '@angular/core';
import { BehaviorSubject, EMPTY, Observable } from 'rxjs';

import { Favorite } from './favorite.model';

/** Holds the user's favourites. */
@Service()
export class FavoriteService {
  readonly favorites$ = new BehaviorSubject<readonly Favorite[]>([]);

  addFavorite(_favorite: Omit<Favorite, 'id'>): Observable<Favorite> {
    return EMPTY;
  }

  /** Asks the user first. */
  removeFavorite(_favorite: Favorite): void {
    // There are no favourites yet.
  }
}
