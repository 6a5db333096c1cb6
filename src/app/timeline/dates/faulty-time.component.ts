import { Component } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import '../timeline.texts';

/** Tells the user that a date or a time is missing or wrong. */
@Component({
  selector: 'zen-timeline-faulty-time',
  imports: [TranslatePipe],
  template: `{{ 'event_create_form_error_time_dialog' | translate: 'timeline' }}`,
  styles: `
    :host {
      display: block;
      color: var(--color-error);
    }
  `,
  host: { role: 'alert' },
})
export class FaultyTimeComponent {}
