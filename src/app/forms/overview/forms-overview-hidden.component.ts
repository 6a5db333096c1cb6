/*
 * Shows the shared channel view in its `hidden` context, under a title that links back to the
 * overview.
 */
import { Component, inject } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { showTitle } from '@shell/page/slots/page-frame';
import { FormsRoutes } from '../forms.model';
import { FormsChannelDataService } from '../records/forms-channel-data.service';
import { FormsChannelsComponent } from './channels/forms-channels.component';

/** What the user has hidden. Nothing opens here; it can only be shown again. */
@Component({
  selector: 'zen-forms-overview-hidden',
  imports: [FormsChannelsComponent],
  template: '<zen-forms-channels context="hidden" />',
  styles: ':host { position: absolute; height: 100%; inset: 0; }',
})
export class FormsOverviewHiddenComponent {
  constructor() {
    // Runs at each creation, before the child view is rendered and asks for its data.
    inject(FormsChannelDataService).resetAll('hidden');
    // Translated once, at construction, so the title keeps this text for as long as the page
    // lives.
    const text = inject(TranslatePipe).transform('hidden_forms', 'forms');
    showTitle(() => ({ text, backLink: FormsRoutes.formsOverview }));
  }
}
