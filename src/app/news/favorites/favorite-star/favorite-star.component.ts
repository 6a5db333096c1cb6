import { Component, input } from '@angular/core';

/** A star, filled for a favourite. Whoever places it handles the tap. */
@Component({
  selector: 'zen-base-favorite-star',
  template: `
    <svg viewBox="0 0 24 24" [class.filled]="isFavorite()">
      <path
        d="M12 17.75l-6.172 3.245l1.179 -6.873l-5 -4.867l6.9 -1l3.086 -6.253l3.086 6.253l6.9 1l-5 4.867l1.179 6.873l-6.158 -3.245z"
      />
    </svg>
  `,
  styleUrl: './favorite-star.component.scss',
})
export class FavoriteStarComponent {
  readonly isFavorite = input(false);
}
