/*
 * Loads one chat and lets the user change its font size, subject, picture, participants and
 * archive state. The chat signal is the shared copy: it starts from the loaded record and is then
 * overwritten with what saving or adding people brings. Subject and picture are edited beside it
 * and count as changes until they are saved. Those changes decide whether the user is asked before
 * leaving, except when the chat itself has ended.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PersistanceService } from '@core/storage/persistance.service';
import { SelectFieldComponent } from '@shell/inputs/select-field/select-field.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { followBackLink } from '@shell/page/slots/back-link';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { holdPage, showTitle } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { SharedAnimations } from '@shell/shared-animations';
import { ButtonsComponent } from '@shell/widgets/buttons/buttons.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { shortMarkup } from '@shell/widgets/text/short-markup';
import { ChatFontSize, FONT_SIZE_KEY } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';
import { chatName } from '../../chats/chat-people';
import { ChatArchiveSettingComponent } from '../chat-archive-setting.component';
import { GroupPictureComponent } from '../group-picture.component';
import { ChatGroupSettingsAddUserComponent } from '../participants/chat-group-settings-add-user.component';
import { GroupParticipantsComponent } from '../participants/group-participants.component';

/** The settings of one chat; a group has its picture, subject and participants here, too. */
@Component({
  selector: 'zen-chat-group-settings',
  imports: [
    ButtonsComponent,
    ChatArchiveSettingComponent,
    ChatGroupSettingsAddUserComponent,
    FocusLayerDirective,
    FormsModule,
    GroupParticipantsComponent,
    GroupPictureComponent,
    LoadStateComponent,
    NavigationContentDirective,
    SelectFieldComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './chat-group-settings.component.html',
  styleUrl: './chat-group-settings.component.scss',
})
export class ChatGroupSettingsComponent {
  private readonly _chatService = inject(ChatService);
  private readonly _messageService = inject(MessageService);
  private readonly _persistanceService = inject(PersistanceService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  /**
   * Read once, so an instance belongs to one chat for its whole life. The page around it builds a
   * new instance when the id in the address changes.
   */
  private readonly _chatId = Number(inject(ActivatedRoute).snapshot.paramMap.get('id'));
  protected readonly loading = new Loading(this._chatService.knownChat$(this._chatId));
  /**
   * Linked and not computed, because it is also written to after saving and after adding people.
   * The next value from loading replaces what was written. A failed load gives undefined, even if
   * a value had come before.
   */
  protected readonly chat = linkedSignal(() =>
    this.loading.status() === 'failed' ? undefined : this.loading.value(),
  );
  /**
   * False as long as the chat isn't there or has no list of administrators.
   */
  protected readonly isAdmin = computed(
    () => !!this.chat()?.administrators?.some((id) => id === this._chatService.ownId()),
  );
  protected readonly state = signal<'showList' | 'showAddUser'>('showList');

  // On its own, so that what is being typed stays when something else of the chat changes.
  private readonly _savedTitle = computed(() => this.chat()?.title ?? '');
  /**
   * Follows the saved subject until the user edits it. Say the source was "Team" and the field
   * holds "Team A": the two differ, so a new subject "Crew" from the server leaves "Team A"
   * standing. Had the field still held "Team", it would now show "Crew".
   */
  protected readonly changeTitle = linkedSignal<string, string>({
    source: this._savedTitle,
    // The server's record may come after the first key, and with another subject than the list's.
    computation: (title, previous) =>
      previous && previous.value !== previous.source ? previous.value : title,
  });
  protected readonly image = signal<File | null>(null);
  /**
   * Compares with the saved subject, so typing the old one again takes the change back.
   */
  protected readonly hasChanges = computed(
    () => this.changeTitle() !== this._savedTitle() || !!this.image(),
  );
  protected readonly saving = new Sending();
  protected readonly saveButtons = computed(() => [
    {
      id: 'save',
      text: this._translatePipe.transform('group_settings.save_changes', 'chat'),
      is_submit: true,
    },
  ]);

  protected readonly currentFontSize = signal(
    this._persistanceService.get<ChatFontSize>(FONT_SIZE_KEY, 'default'),
  );
  /**
   * The left side is the value that is stored, the right side the key of its label: default is
   * shown with the text for normal.
   */
  protected readonly fontSizes = computed(() =>
    Object.entries({ default: 'normal', big: 'big', extrabig: 'extrabig' }).map(([value, key]) => ({
      value,
      label: this._translatePipe.transform(key, 'fontsize'),
    })),
  );
  protected readonly fade = SharedAnimations.fadeInOut;
  protected readonly slide = SharedAnimations.editButtonAnimation;

  /**
   * Set once the chat has ended, when edits to it no longer matter.
   */
  private _isClosed = false;

  constructor() {
    holdPage(this.saving.isBusy);
    // Given as a function, so that the flag and the changes are looked at when the user leaves and
    // not now.
    askBeforeLeaving(() => !this._isClosed && this.hasChanges());
    const personNamePipe = inject(PersonNamePipe);
    showTitle(() => {
      const chat = this.chat();
      const name = chat ? chatName(chat, this._chatService.ownId(), personNamePipe) : '';
      return { text: shortMarkup(name, 20) };
    });
    // While people are being added, going back only closes that view; otherwise it opens the chat.
    followBackLink(() =>
      this.state() === 'showAddUser'
        ? this.state.set('showList')
        : void this._router.navigate(['/chat/chat', this._chatId]),
    );
  }

  protected setFontSize(size: ChatFontSize): void {
    this.currentFontSize.set(size);
    // The key holds no chat id, so the size applies to every chat. It is stored at once, without
    // the save button.
    this._persistanceService.set(FONT_SIZE_KEY, size);
  }

  protected updateChat(): void {
    // Remembered as it is sent, to be compared with the choice when the answer comes.
    const image = this.image();
    const form = new FormData();
    form.append('title', this.changeTitle());
    if (image) {
      form.append('image', image, image.name);
    }
    this.saving.send(this._chatService.updateGroupChat$(this._chatId, form), {
      done: (chat) => {
        this.chat.set(chat);
        // Without this the field would keep what was typed if the server stored it differently.
        // With " Crew " typed and "Crew" saved, the page would go on reporting a change.
        this.changeTitle.set(chat.title ?? '');
        // Clears only the picture that was sent. Another one chosen in the meantime stays and
        // still counts as a change.
        this.image.update((chosen) => (chosen === image ? null : chosen));
        this._messageService.tell('group_settings.dialog_saved_changes', 'chat');
      },
    });
  }

  protected usersAdded(ids: readonly number[]): void {
    // The set drops ids that were there already: 1, 2 and the added 2, 3 give 1, 2, 3. A chat that
    // is undefined stays so.
    this.chat.update(
      (chat) => chat && { ...chat, participants: [...new Set([...chat.participants, ...ids])] },
    );
    this.state.set('showList');
    const text = this._translatePipe.transform('group_settings.dialog_participants_added', 'chat');
    this._messageService.tellText(`${ids.length} ${text}`);
  }

  protected closeChat(messageKey: string): void {
    // Must precede the navigation, or the user would be asked about unsaved changes to a chat that
    // has ended.
    this._isClosed = true;
    void this._router.navigateByUrl('/chat', { replaceUrl: true });
    this._messageService.tell(messageKey, 'chat');
  }
}
