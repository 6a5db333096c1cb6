import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';

import { ChatGroupSettingsComponent } from './chat-group-settings.component';

/** The router keeps this page from one chat's settings to the next, so its content begins anew. */
@Component({
  selector: 'zen-chat-settings-page',
  imports: [ChatGroupSettingsComponent],
  template: `
    @for (id of [parameters().get('id')]; track id) {
      <zen-chat-group-settings />
    }
  `,
})
export class ChatSettingsPageComponent {
  protected readonly parameters = toSignal(inject(ActivatedRoute).paramMap, { requireSync: true });
}
