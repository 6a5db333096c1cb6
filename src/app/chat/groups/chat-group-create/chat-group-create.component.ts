/*
 * Collects the participants, subject and picture of a new group and sends them as one form. The
 * state signal says which of the two steps is shown, and the chosen values live in signals outside
 * the steps, so they outlast a change between them. When the group has been created, its id is
 * remembered and its page opened. From then on the same button only opens that group.
 */
import { Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Router } from '@angular/router';

import { ContactRecord } from '@contacts/contact.model';
import { ContactListHorizontalComponent } from '@contacts/contact-list-horizontal/contact-list-horizontal.component';
import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SettingsService } from '@core/settings/settings.service';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { Sending } from '@shell/page/sending';
import { followBackLink } from '@shell/page/slots/back-link';
import { HeaderRightContentDirective } from '@shell/page/slots/header-content.directives';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { holdPage, showTitle } from '@shell/page/slots/page-frame';
import { askAfterInput } from '@shell/page/unsaved-work';
import { SharedAnimations } from '@shell/shared-animations';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { ChatService } from '../../chats/chat.service';
import { GroupPictureComponent } from '../group-picture.component';

/** Creates a group in two steps: who is in it, then its subject and picture. */
@Component({
  selector: 'zen-chat-group-create',
  imports: [
    ContactListHorizontalComponent,
    ContactOverviewComponent,
    FormsModule,
    GroupPictureComponent,
    HeaderRightContentDirective,
    LoadingItemComponent,
    NavigationContentDirective,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './chat-group-create.component.html',
  styleUrl: './chat-group-create.component.scss',
})
export class ChatGroupCreateComponent {
  private readonly _chatService = inject(ChatService);
  private readonly _router = inject(Router);

  protected readonly account = this._chatService.account;
  protected readonly state = signal<'selectParticipants' | 'setupGroup'>('selectParticipants');
  protected readonly participants = signal<readonly ContactRecord[]>([]);
  protected readonly title = signal('');
  protected readonly image = signal<File | null>(null);
  /**
   * Only chosen participants count as input worth asking about; a subject or picture alone
   * doesn't. It must be forgotten before each intended way out of the page.
   */
  private readonly _input = askAfterInput(() => this.participants().length > 0);
  protected readonly creation = new Sending();
  /** The picker shows only what was searched for, so those chosen so far need a place of their own. */
  protected readonly hideList = !!inject(SettingsService).getContentByKey('HIDE_CONTACT_LIST');
  protected readonly slide = SharedAnimations.fromToBottomTranslate;

  /** Of the group that is there already, although its page could not be fetched. */
  private _createdId: number | undefined;

  constructor() {
    const translatePipe = inject(TranslatePipe);
    holdPage(this.creation.isBusy);
    showTitle(() => ({
      text: translatePipe.transform('new_group', 'chat'),
      backText: translatePipe.transform('cancel'),
      backShowArrow: false,
      backLink: 'chat',
    }));
    // The back link is labelled as cancelling, so whoever follows it has already decided to drop
    // the input.
    followBackLink(() => this._input.forget());
  }

  protected removeContact(contact: ContactRecord): void {
    // Compares ids and not objects, since the same contact may come as another record.
    this.participants.update((participants) => participants.filter(({ id }) => id !== contact.id));
    // The second step makes no sense without participants, so removing the last one leads back to
    // the first. With two chosen, removing one changes nothing about the step.
    if (!this.participants().length) {
      this.state.set('selectParticipants');
    }
  }

  protected createGroup(): void {
    // The group exists although this page is still open, so sending the form again would create a
    // second one. Only the navigation is repeated.
    if (this._createdId) {
      this._openGroup(this._createdId);
      return;
    }
    const image = this.image();
    const form = new FormData();
    form.append('title', this.title());
    form.append('category', 'group');
    if (image) {
      form.append('image', image, image.name);
    }
    // Repeats the field for each person: the ids 4 and 9 give two fields named participants, with
    // the texts 4 and 9. It has to be append, as set would keep the last one only.
    this.participants().forEach(({ id }) => form.append('participants', String(id)));
    this.creation.send(this._chatService.createGroupChat$(form), {
      done: ({ id }) => {
        // Has to come before the navigation, because the participants are still chosen and would
        // count as unsaved input.
        this._input.forget();
        // Stored before the page is opened, so that it is there for the next press if the
        // navigation fails.
        this._createdId = id;
        this._openGroup(id);
      },
    });
  }

  private _openGroup(id: number): void {
    void this._router.navigate(['/chat/chat', id], { replaceUrl: true });
  }
}
