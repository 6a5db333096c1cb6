/*
 * Holds the card being written as a draft and sends it as a new card or as a change to the one in
 * editItem. The state signal switches between form, picker and preview, while the draft lives on
 * through all of them. submit() turns the draft into data and gives the request to sending; while
 * that is busy, neither close() nor leavePreview() does anything. The component doesn't remove
 * itself: it emits requestClose, and the parent takes it away.
 */
import { Component, inject, input, OnInit, output, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { tap } from 'rxjs';

import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import '@form-fields/form-components.texts';
import { DatetimeComponent } from '@shell/inputs/date-time-input/datetime.component';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { holdPage, pauseButtons } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { SharedAnimations } from '@shell/shared-animations';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { ContactRecord } from '../../../contact.model';
import { ContactListHorizontalComponent } from '../../../contact-list-horizontal/contact-list-horizontal.component';
import { ContactOverviewComponent } from '../../../contact-overview/contact-overview.component';
import { AppreciationRecord } from '../../appreciation.model';
import { AppreciationService } from '../../appreciation.service';
import { AppreciationListItemComponent } from '../../appreciation-list-item/appreciation-list-item.component';
import '../../appreciations.texts';
import { AppreciationThemeIconSelectorComponent } from '../appreciation-theme-icon-selector/appreciation-theme-icon-selector.component';
import { CardDraft } from '../card-draft';

/** Writes a new card or changes a scheduled one: a form, the choice of receivers, and a preview. */
@Component({
  selector: 'zen-base-appreciation-create-item',
  imports: [
    AppreciationListItemComponent,
    AppreciationThemeIconSelectorComponent,
    ContactListHorizontalComponent,
    ContactOverviewComponent,
    DatetimeComponent,
    FocusLayerDirective,
    FormBooleanInputComponent,
    FormsModule,
    PagesPanelComponent,
    ProgressButtonComponent,
    StateIconComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './appreciation-create-item.component.html',
  styleUrl: './appreciation-create-item.component.scss',
})
export class AppreciationCreateItemComponent implements OnInit {
  private readonly _appreciationService = inject(AppreciationService);
  private readonly _messageService = inject(MessageService);
  private readonly _ownId = inject(ProfileService).account?.id;

  /** The own card to change; read once, at the start. */
  readonly editItem = input<AppreciationRecord | null>(null);
  readonly requestClose = output();

  protected readonly maxLengths = { title: 160, message: 255 };
  /**
   * Empty when there is no account, so the list never holds undefined.
   */
  protected readonly ownIds = this._ownId ? [this._ownId] : [];
  /**
   * Created as a field, because CardDraft needs an injection context.
   */
  protected readonly draft = new CardDraft();
  protected readonly state = signal<'default' | 'addReceiver' | 'preview'>('default');
  /** Who is ticked in the picker; they become the receivers only when the user says so. */
  protected readonly picked = signal<readonly ContactRecord[]>([]);
  protected readonly sending = new Sending();
  protected readonly slide = SharedAnimations.enterLeaveMenu;
  private readonly _question = new Question();

  constructor() {
    // Passed as a function, so the draft is looked at when the user leaves and not now.
    askBeforeLeaving(() => this.draft.isChanged());
    // This and the next line pass the signals themselves, not their present values, so the page
    // can follow each change.
    holdPage(this.sending.isBusy);
    pauseButtons(this.draft.pictureUpload.isBusy);
  }

  ngOnInit(): void {
    // Inputs aren't bound yet in the constructor, so the draft can be filled here at the earliest.
    // A later change of editItem doesn't reach the draft.
    const card = this.editItem();
    if (card) {
      this.draft.takeOver(card);
    }
  }

  /** Does nothing while the card is being sent, since the server may yet refuse it. */
  close(): void {
    if (!this.sending.isBusy()) {
      // The answer depends on whether the draft differs from its start; requestClose follows only
      // when confirmIf$ emits.
      this._question
        .confirmIf$(this.draft.isChanged(), 'discard_changes')
        .subscribe(() => this.requestClose.emit());
    }
  }

  protected leavePreview(): void {
    // The preview stays in place until the sending has ended, as close() does with the whole
    // editor.
    if (!this.sending.isBusy()) {
      this.state.set('default');
    }
  }

  protected openPicker(): void {
    // Starts from the present receivers, so they are ticked already. Until receiversAdd() runs,
    // changes in the picker leave the draft alone.
    this.picked.set(this.draft.receivers());
    this.state.set('addReceiver');
  }

  protected receiversAdd(): void {
    // Replaces the whole list, so whoever was unticked is dropped as well.
    this.draft.receivers.set(this.picked());
    this.state.set('default');
  }

  /**
   * A preview has id 0, which the full-screen view doesn't report as read.
   */
  protected showDetail(card: AppreciationRecord): void {
    this._appreciationService.appreciationDetail$.next(card);
  }

  protected submit(): void {
    const card = this.editItem();
    const data = this.draft.createData();
    // With a card in editItem the request goes to that card's id, without one it creates a new
    // card. The choice of message below follows the same test.
    const request$ = card
      ? this._appreciationService.updateAppreciation$(data, card)
      : this._appreciationService.createAppreciation$(data);
    const result = card ? 'appreciation_create_item.edited' : 'appreciation_create_item.created';
    // tap runs only on a reply, so a refused card brings no message of success. Closing is left to
    // done, past the question in close(), since by then the draft has been stored.
    this.sending.send(
      request$.pipe(tap(() => this._messageService.tell(result, 'appreciations'))),
      { done: () => this.requestClose.emit() },
    );
  }
}
