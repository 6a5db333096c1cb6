/*
 * Offers two buttons and reports a press through the output that belongs to it. It holds no state
 * and neither opens nor creates anything itself; that is left to the host that listens.
 */
import { Component, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';

/** Asks which kind of chat is to be begun. */
@Component({
  selector: 'zen-chat-overview-menu',
  imports: [TranslatePipe],
  template: `
    <button type="button" class="entry" (click)="requestCreateGroup.emit(true)">
      <span class="icon" style="--icon: url(assets/icons/chat_outline.svg)"></span>
      {{ 'create_new_group_chat' | translate: 'chat' }}
    </button>
    <button type="button" class="entry" (click)="requestCreateChat.emit(true)">
      <span class="icon" style="--icon: url(assets/icons/edit.svg)"></span>
      {{ 'create_new_direct_chat' | translate: 'chat' }}
    </button>
  `,
  styles: `
    @use 'unit' as *;
    @use '../../chat' as *;

    :host {
      padding: u(20) u(40);
    }

    .entry {
      @include panel-entry;
    }

    .icon {
      @include icon(24);

      color: var(--color-text-muted);
    }
  `,
})
export class ChatOverviewMenuComponent {
  /**
   * Both outputs send true from the template, so the event itself is the message and the value
   * tells the host nothing more.
   */
  readonly requestCreateGroup = output<boolean>();
  readonly requestCreateChat = output<boolean>();
}
