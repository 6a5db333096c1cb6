import { Component, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ProgressButtonComponent } from '../../widgets/buttons/progress/progress-button.component';

/** Stands in the place of what could not be loaded, and offers another try. */
@Component({
  selector: 'zen-base-load-failure',
  imports: [ProgressButtonComponent, TranslatePipe],
  template: `
    <p role="alert">{{ 'something_wrong' | translate }}</p>
    <zen-base-progress-button
      [primary]="true"
      [text]="'refresh' | translate"
      (click)="retry.emit()"
    />
  `,
  styleUrl: './load-failure.component.scss',
})
export class LoadFailureComponent {
  readonly retry = output();
}
