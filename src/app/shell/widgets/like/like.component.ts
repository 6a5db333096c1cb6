/*
 * Draws an outline, a fill and a number; highlight decides whether the fill takes the colour and
 * whether the number turns white.
 */
import { Component, input } from '@angular/core';

/** A heart with the number of likes. Whoever places it handles the tap. */
@Component({
  selector: 'zen-base-like',
  template: `
    <span
      class="outline"
      style="--picture: url(assets/icons/zentory_heart_outline_thin.svg)"
    ></span>
    <span
      class="fill"
      style="--picture: url(assets/icons/zentory_heart.svg)"
      [style.background]="highlight() ? color() : 'transparent'"
    ></span>
    <span class="count" [class.long]="count() > 99" [style.color]="highlight() ? '#fff' : null">{{
      count()
    }}</span>
  `,
  styleUrl: './like.component.scss',
  host: { '[style.cursor]': "disabled() ? 'default' : 'pointer'" },
})
export class LikeComponent {
  /**
   * From 100 on the number gets the class "long"; 99 does not.
   */
  readonly count = input(0);
  /**
   * Seen only while highlight is set; otherwise the fill is transparent.
   */
  readonly color = input('#ffffff');
  readonly highlight = input(false);
  /** A look only. */
  readonly disabled = input(false);
}
