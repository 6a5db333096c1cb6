/*
 * Lists the participants of a group and carries out the actions on them, and on the group as a
 * whole. The contacts are loaded once, while roles and membership come from the chat, which is
 * shared with the parent through a model. Each action asks first and then sends; its answer
 * updates the chat, from which order and roles are computed anew. Leaving or deleting changes
 * nothing here but tells the parent that the group is over for the user.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, model, OnInit, output, signal } from '@angular/core';
import { Observable } from 'rxjs';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { byName } from '@contacts/contact-overview/contact-rows';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sendings } from '@shell/page/sendings';
import { ContactListItemComponent } from '@shell/widgets/people/contact-list-item/contact-list-item.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { ChatRecord } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';

/** Who is in a group, and what the user may do about them and about the group. */
@Component({
  selector: 'zen-chat-group-participants',
  imports: [ContactListItemComponent, LoadStateComponent, PersonNamePipe, TranslatePipe],
  templateUrl: './group-participants.component.html',
  styleUrl: './group-participants.component.scss',
})
export class GroupParticipantsComponent implements OnInit {
  private readonly _chatService = inject(ChatService);
  private readonly _contactService = inject(ContactService);
  private readonly _messageService = inject(MessageService);
  private readonly _personNamePipe = inject(PersonNamePipe);

  readonly chat = model.required<ChatRecord>();
  readonly addRequested = output();
  /** The user has left or deleted the group; gives the key of the text that says which. */
  readonly ended = output<string>();

  protected readonly ownId = this._chatService.ownId;
  protected readonly contacts = new Loading<readonly ContactRecord[]>();
  /**
   * The loaded contacts aren't changed or fetched again after a removal, so the list leaves out
   * these ids instead.
   */
  private readonly _removedIds = signal<readonly number[]>([]);
  /** The user, then the administrators, then the others. */
  protected readonly participants = computed(() => {
    // The user is tested first and so leads even as an administrator. For user 7, administrators 3
    // and 7 and contacts 5, 3, 7 the ranks are 2, 1, 0 and the order 7, 3, 5. Equal ranks are
    // sorted by name.
    const rank = ({ id }: ContactRecord) => (id === this.ownId() ? 0 : this.isAdmin(id) ? 1 : 2);
    return (this.contacts.value() ?? [])
      .filter(({ id }) => !this._removedIds().includes(id))
      .sort((one, other) => rank(one) - rank(other) || byName(one, other));
  });
  /** Those whose actions are shown. */
  protected readonly openIds = signal<readonly number[]>([]);
  /**
   * One sending for each contact id, so that several people can be handled at the same time, each
   * with a state of their own.
   */
  protected readonly sendings = new Sendings<number>();
  private readonly _question = new Question();

  /**
   * The chat is a required input and can't be read in the constructor yet.
   */
  ngOnInit(): void {
    this.contacts.load(this._chatService.chatParticipants$(this.chat().id));
  }

  /**
   * An id that isn't known, or a chat without administrators, gives false.
   */
  protected isAdmin(userId: number | undefined): boolean {
    return !!this.chat().administrators?.some((id) => id === userId);
  }

  protected toggleUserInfo({ id }: ContactRecord): void {
    this.openIds.update((ids) => (ids.includes(id) ? without(ids, [id]) : [...ids, id]));
  }

  protected showContact({ id }: ContactRecord): void {
    this._contactService.contactDetailOverlay$.next(id);
  }

  protected removeUser(contact: ContactRecord): void {
    const request$ = this._chatService.removeGroupParticipants$(this.chat().id, [contact.id]);
    this._ask$('dialog_remove_participants', contact).subscribe(() =>
      this.sendings.of(contact.id).send(request$, {
        done: () => {
          // Both are needed: this takes the person off the list shown here, and the update below
          // takes them out of the chat that the parent holds.
          this._removedIds.update((ids) => [...ids, contact.id]);
          this.chat.update((chat) => ({
            ...chat,
            participants: without(chat.participants, [contact.id]),
            administrators: without(chat.administrators, [contact.id]),
          }));
        },
      }),
    );
  }

  protected changeRole(contact: ContactRecord): void {
    // Fixed before the question, so that the wording, the request and the handling of the answer
    // agree on the direction even if the roles change meanwhile.
    const wasAdmin = this.isAdmin(contact.id);
    const request$ = wasAdmin
      ? this._chatService.changeGroupParticipantsToDefault$(this.chat().id, [contact.id])
      : this._chatService.changeGroupParticipantsToAdmin$(this.chat().id, [contact.id]);
    this._ask$(`dialog_${wasAdmin ? 'remove' : 'add'}_admin_perm`, contact).subscribe(() =>
      this.sendings.of(contact.id).send(request$, {
        // Uses the ids that the server reports. With administrators 3 and 5, promoting 8 gives 3,
        // 5, 8, and demoting 5 gives 3. Taking the ids out first keeps one that is already listed
        // from appearing twice.
        done: ({ users_role_changed: changed }) =>
          this.chat.update((chat) => ({
            ...chat,
            administrators: [
              ...without(chat.administrators, changed),
              ...(wasAdmin ? [] : changed),
            ],
          })),
      }),
    );
  }

  protected leaveGroup(): void {
    this._end(
      'dialog_leave_group',
      this._chatService.leaveGroupChat$(this.chat().id),
      'dialog_left_group',
    );
  }

  protected deleteGroup(): void {
    this._end(
      'dialog_delete_group',
      this._chatService.deleteChat$(this.chat().id),
      'dialog_deleted_group',
    );
  }

  private _end(question: string, request$: Observable<unknown>, result: string): void {
    // Leaving and deleting concern no other person, so their sending is filed under the user's own
    // id, or under 0 while that is unknown.
    this._ask$(question).subscribe(() =>
      this.sendings.of(this.ownId() ?? 0).send(request$, {
        done: () => this.ended.emit(`group_settings.${result}`),
        failed: (error) => this._tellRefusal(error),
      }),
    );
  }

  /**
   * Questions about one person get the name to put into the text; those about the whole group get
   * an empty list.
   */
  private _ask$(key: string, contact?: ContactRecord): Observable<unknown> {
    const names = contact ? [this._personNamePipe.transform(contact)] : [];
    return this._question.confirm$(`group_settings.${key}`, 'chat', names);
  }

  /**
   * Prefers the reason that the server gives in words. The body can be null or of another shape,
   * for instance when no answer came at all, so anything but a text that isn't empty gets the
   * general failure message.
   */
  private _tellRefusal(response: HttpErrorResponse): void {
    const detail = (response.error as { detail?: unknown } | null)?.detail;
    if (detail && typeof detail === 'string') {
      this._messageService.tellText(detail, { isFailure: true });
    } else {
      this._messageService.tellFailure(response);
    }
  }
}

/**
 * Gives a new list and leaves the old one as it is, as signals need for noticing a change. A
 * missing list counts as empty, and ids that aren't in it are ignored: 1, 2, 3 without 2 and 9
 * gives 1, 3.
 */
function without(ids: readonly number[] | null | undefined, removed: readonly number[]): number[] {
  return (ids ?? []).filter((id) => !removed.includes(id));
}
