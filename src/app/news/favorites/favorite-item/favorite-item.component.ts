/*
 * Draws the post of a favourite next to a button with a filled star. Without a post to show, only
 * the button is left, so such an entry can still be removed.
 */
import { Component, inject, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { Favorite } from '../favorite.model';
import { FavoriteService } from '../favorite.service';
import { FavoriteStarComponent } from '../favorite-star/favorite-star.component';
import { FavoriteItemPostComponent } from './favorite-item-post.component';

/** One favourite, with the star that removes it. */
@Component({
  selector: 'zen-base-favorite-item',
  imports: [FavoriteItemPostComponent, FavoriteStarComponent, TranslatePipe],
  template: `
    @if (item().favorite_obj_type === 'post' && item().favorite_obj; as post) {
      <zen-base-favorite-item-post [post]="post" />
    }
    <button
      type="button"
      class="star"
      [attr.aria-label]="'favorites_remove' | translate"
      (click)="remove()"
    >
      <zen-base-favorite-star [isFavorite]="true" />
    </button>
  `,
  styleUrl: './favorite-item.component.scss',
})
export class FavoriteItemComponent {
  private readonly _favoriteService = inject(FavoriteService);

  readonly item = input.required<Favorite>();

  /**
   * Only starts the removal: the item stays until the service publishes a list without it, after
   * the user's answer and the server's reply.
   */
  protected remove(): void {
    this._favoriteService.removeFavorite(this.item());
  }
}
