import { Component } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import '../timeline.texts';

/** Says that a date or a time is missing, or none. */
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
