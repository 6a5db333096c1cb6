import { Component, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';

/** The arrow at the top left of an overlay that asks for what is shown as a file. */
@Component({
  selector: 'zen-base-overlay-download',
  imports: [TranslatePipe],
  template: `
    <button type="button" [attr.aria-label]="'download' | translate" (click)="report($event)">
      <span style="--picture: url(assets/icons/download_icon.svg)"></span>
    </button>
  `,
  styleUrl: './overlay-button.component.scss',
  styles: ':host { left: var(--edge); }',
})
export class OverlayDownloadComponent {
  readonly click = output<Event>();

  protected report(event: Event): void {
    event.stopPropagation();
    this.click.emit(event);
  }
}
