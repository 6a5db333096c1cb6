/*
 * Shows the favourites as a list, or a load state with a hint while there are none. The entries
 * come from the list that the service shares, so adding or removing one elsewhere shows here at
 * once. Opening the page also loads them anew, and the result takes the same way through the
 * service.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { followBackLink } from '@shell/page/slots/back-link';
import { BEHIND_CARDS } from '@shell/page/slots/backgrounds';
import { hideNavigation, showBackground, showTitle } from '@shell/page/slots/page-frame';
import { ContentWrapperComponent } from '@shell/widgets/layout/content-wrapper.component';
import { FavoriteService } from './favorite.service';
import { FavoriteItemComponent } from './favorite-item/favorite-item.component';

/** What the user has marked with a star. */
@Component({
  selector: 'zen-base-favorites',
  imports: [ContentWrapperComponent, FavoriteItemComponent, LoadStateComponent, TranslatePipe],
  template: `
    <zen-base-content-wrapper context="zero">
      @if (favorites().length) {
        <ul class="list">
          @for (favorite of favorites(); track favorite.id) {
            <li><zen-base-favorite-item [item]="favorite" /></li>
          }
        </ul>
      } @else {
        <zen-base-load-state [loading]="loading" [isEmpty]="true">
          {{ 'service.no_favorites_available' | translate: 'favorites' }}
        </zen-base-load-state>
      }
    </zen-base-content-wrapper>
  `,
  styles: `
    @use 'unit' as *;

    .list {
      display: grid;
      max-width: u(1500);
      padding: u(20);
      margin: auto;
      gap: u(20);
      grid-template-columns: minmax(0, 1fr);
    }
  `,
})
export class FavoritesComponent {
  private readonly _favoriteService = inject(FavoriteService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  /**
   * `requireSync` holds because a BehaviorSubject emits on subscription; the template therefore
   * never meets undefined.
   */
  protected readonly favorites = toSignal(this._favoriteService.favorites$, { requireSync: true });
  /**
   * Serves only the load state, which the template shows while the list is empty. Entries held
   * from before stay visible during the load.
   */
  protected readonly loading = new Loading(this._favoriteService.loadFavorites$());

  constructor() {
    showTitle(() => ({ text: this._translatePipe.transform('favorites'), backLink: null }));
    showBackground(() => BEHIND_CARDS);
    hideNavigation();
    // Back leads to the root of the app, from wherever the user came.
    followBackLink(() => this._router.navigateByUrl('/'));
  }
}
