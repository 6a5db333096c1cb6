/*
 * Shows a box that archives a chat or brings it back and, above it for some direct chats, a box
 * that deletes it. Both buttons put their question through the same dialog object, and a request
 * is sent only once that question is answered with yes. After archiving, the record from the
 * answer replaces the chat, so the texts in the template turn round by themselves. After a
 * deletion the component only tells its parent, which has to leave the page.
 */
import { Component, computed, inject, model, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { showBackdrop } from '@shell/page/slots/page-frame';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { InfoBoxComponent } from '@shell/widgets/status/info-box/info-box.component';
import { ChatRecord } from '../chat.model';
import { ChatService } from '../chats/chat.service';

/** Archives a chat or brings it back, and deletes one whose partner has left the company. */
@Component({
  selector: 'zen-chat-archive-setting',
  imports: [InfoBoxComponent, ProgressButtonComponent, TranslatePipe],
  template: `
    @if (canDelete()) {
      <zen-base-info-box lang="de" [header]="'delete_chat.title' | translate: 'chat'">
        <p class="text">{{ 'delete_chat.text' | translate: 'chat' }}</p>
        <zen-base-progress-button
          [submitting]="deletion.isBusy()"
          [text]="'delete_chat.button' | translate: 'chat'"
          (click)="delete()"
        />
      </zen-base-info-box>
    }
    <zen-base-info-box [header]="'chat_archive_title' | translate: 'chat'">
      @let isArchived = chat().is_archived;
      <p class="text">
        {{ 'chat_archive_state_' + (isArchived ? 'archived' : 'not_archived') | translate: 'chat' }}
      </p>
      <zen-base-progress-button
        [submitting]="archiving.isBusy()"
        [text]="
          (isArchived ? 'chat_archive_state_archived_reset' : 'chat_archive_title')
            | translate: 'chat'
        "
        (click)="toggleArchive()"
      />
    </zen-base-info-box>
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: grid;
      gap: u(30);
    }

    .text {
      margin-bottom: u(24);
    }
  `,
})
export class ChatArchiveSettingComponent {
  private readonly _chatService = inject(ChatService);

  readonly chat = model.required<ChatRecord>();
  /** The chat is deleted. */
  readonly chatCloseRequest = output<boolean>();

  /**
   * Both conditions must hold: a group never gets the delete box, even if some of its participants
   * are deleted. A missing or empty list of deleted participants gives false.
   */
  protected readonly canDelete = computed(
    () => this.chat().category === 'direct' && !!this.chat().participants_deleted?.length,
  );
  /**
   * Kept apart from the deletion, so that only the button that was pressed shows its progress.
   */
  protected readonly archiving = new Sending();
  protected readonly deletion = new Sending();
  private readonly _question = new Question();

  constructor() {
    showBackdrop(this._question.isOpen, () => this._question.close());
  }

  protected toggleArchive(): void {
    // Read before the question is asked, so that the request does what the question said even if
    // the chat changes meanwhile. For a chat that isn't archived the key is
    // chat_archive.dialog_archive_chat and the request carries true.
    const { id, is_archived } = this.chat();
    this._question
      .confirm$(`chat_archive.dialog_${is_archived ? 'show' : 'archive'}_chat`, 'chat')
      .subscribe(() =>
        this.archiving.send(this._chatService.archive$(id, !is_archived), {
          done: (chat) => this.chat.set(chat),
        }),
      );
  }

  protected delete(): void {
    this._question.confirm$('delete_chat.dialog', 'chat').subscribe(() =>
      this.deletion.send(this._chatService.deleteChat$(this.chat().id), {
        // Emitted only when the request is done, so a deletion that fails leaves the settings
        // open.
        done: () => this.chatCloseRequest.emit(true),
      }),
    );
  }
}
