import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';

import { ConversationComponent } from './conversation/conversation.component';

/** The page of one chat. The router keeps it from one chat to the next, so its content begins anew. */
@Component({
  selector: 'zen-chat',
  imports: [ConversationComponent],
  template: `
    @for (id of [parameters().get('id')]; track id) {
      <zen-chat-conversation />
    }
  `,
  styles: ':host { position: absolute; height: 100%; inset: 0; }',
})
export class ChatComponent {
  protected readonly parameters = toSignal(inject(ActivatedRoute).paramMap, { requireSync: true });
}
