/*
 * Offers the contacts to pick from and turns the one picked into a direct chat. The picker waits
 * for the user's own id, because that contact has to be disabled in it. A pick sends the request,
 * and the id in its answer leads to the chat's page. Until then the loading item is shown and the
 * page is held.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';

import { ContactRecord } from '@contacts/contact.model';
import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { Sending } from '@shell/page/sending';
import { followBackLink } from '@shell/page/slots/back-link';
import { hideNavigation, holdPage } from '@shell/page/slots/page-frame';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { ChatService } from '../chats/chat.service';

/** Opens the chat with the colleague who is picked. */
@Component({
  selector: 'zen-chat-direct-create',
  imports: [ContactOverviewComponent, LoadingItemComponent, TranslatePipe],
  template: `
    @if (ownId(); as ownId) {
      <zen-base-contact-overview
        [disabledSelectionContactIds]="[ownId]"
        [selectionContext]="true"
        [selectionContextTitle]="'new_chat' | translate: 'chat'"
        (contactSelected)="createDirectChat($event)"
      />
    }
    @if (creation.isBusy()) {
      <zen-base-loading-item [positioning]="true" />
    }
  `,
})
export class ChatDirectCreateComponent {
  private readonly _chatService = inject(ChatService);
  private readonly _router = inject(Router);

  protected readonly ownId = this._chatService.ownId;
  protected readonly creation = new Sending();

  constructor() {
    const historyService = inject(HistoryRoutingService);
    hideNavigation();
    // Takes the signal itself and not its value, which is still that of a request not yet sent.
    holdPage(this.creation.isBusy);
    // Without an entry in the app's own history there is nothing to go back to, so the list of
    // chats is opened instead.
    followBackLink(() =>
      historyService.history.length
        ? historyService.historyBack$.next(true)
        : void this._router.navigateByUrl('/chat'),
    );
  }

  protected createDirectChat(contact: ContactRecord): void {
    this.creation.send(this._chatService.createDirectChat$(contact.id), {
      // Replaces the picker in the browser's history, so that going back from the new chat doesn't
      // end up here again.
      done: ({ id }) => void this._router.navigate(['/chat/chat', id], { replaceUrl: true }),
    });
  }
}
