import { Component, input } from '@angular/core';

/** A star, filled for a favourite. Whoever places it handles the tap. */
@Component({ selector: 'zen-base-favorite-star', template: '' })
export class FavoriteStarComponent {
  readonly isFavorite = input(false);
}
