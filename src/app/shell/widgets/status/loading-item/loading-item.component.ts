import { Component, input } from '@angular/core';

/** A turning circle in the company's colours, shown until a page has its content. */
@Component({
  selector: 'zen-base-loading-item',
  template: `
    <svg viewBox="0 0 66 66">
      @for (color of COLORS; track color) {
        <circle
          cx="33"
          cy="33"
          r="28"
          [style.animation-delay.s]="0.2 * ($index + 1)"
          [style.stroke]="'var(--style_' + color + ')'"
        />
      }
    </svg>
  `,
  styleUrl: './loading-item.component.scss',
  host: { 'aria-hidden': 'true', '[attr.positioned]': 'positioning() || null' },
})
export class LoadingItemComponent {
  /** Stands in the upper part of the screen instead of where it is placed. */
  readonly positioning = input(false);

  protected readonly COLORS = [
    'btn_colored_bg',
    'navigation_border_color',
    'news_channel_color_all',
    'btn_grey_bg',
  ];
}
