import { Component, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';

/** The cross at the top right of an overlay. Whoever opened the overlay closes it. */
@Component({
  selector: 'zen-base-overlay-close',
  imports: [TranslatePipe],
  template: `
    <button type="button" [attr.aria-label]="'close' | translate" (click)="report($event)">
      <span style="--picture: url(assets/icons/close.svg)"></span>
    </button>
  `,
  styleUrl: './overlay-button.component.scss',
  styles: ':host { right: var(--edge); }',
})
export class OverlayCloseComponent {
  readonly click = output<Event>();

  protected report(event: Event): void {
    event.stopPropagation();
    this.click.emit(event);
  }
}
