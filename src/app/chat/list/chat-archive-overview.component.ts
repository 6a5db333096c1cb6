/*
 * Wraps the archived chats of the chat service in one loading object, which supplies the rows and
 * also drives the load state below them. Chats that get no row are filtered out first, so the
 * empty text also shows when the archive holds nothing but direct chats without a message.
 */
import { Component, computed, inject } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { showTitle } from '@shell/page/slots/page-frame';
import { ChatService } from '../chats/chat.service';
import { ChatRowsComponent, hasRow } from './chat-rows.component';

/** The chats that the user has put away. */
@Component({
  selector: 'zen-chat-archive-overview',
  imports: [ChatRowsComponent, LoadStateComponent, TranslatePipe],
  template: `
    <zen-chat-rows [chats]="chats()" />
    <zen-base-load-state [loading]="archive" [isEmpty]="!chats().length">
      {{ 'no_archived_chat_available' | translate: 'chat' }}
    </zen-base-load-state>
  `,
})
export class ChatArchiveOverviewComponent {
  protected readonly archive = new Loading(inject(ChatService).archivedChats$);
  /**
   * Until a value has arrived this is an empty list, so the rows can be drawn from the start
   * without a check of their own.
   */
  protected readonly chats = computed(() => this.archive.value()?.filter(hasRow) ?? []);

  constructor() {
    const translatePipe = inject(TranslatePipe);
    showTitle(() => ({
      text: translatePipe.transform('chats_archived', 'chat'),
      backLink: 'chat',
    }));
  }
}
