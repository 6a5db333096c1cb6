/*
 * Sorts the user's cards into received, scheduled and sent lists, and opens the editor, the
 * receivers or a question over them. The lists come from the service's subjects and from the
 * clock: a timer raises _dueCount, so a scheduled card moves to the sent ones when its time comes.
 * What lies over the page is held in one signal, sheet, so the editor and the receivers can't be
 * open together. Deletions and detail views are handed to the service, whose subjects then bring
 * the change back here.
 */
import { Component, computed, effect, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { distinctUntilChanged, filter, map, tap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { HeaderService } from '@shell/frame/header/header.service';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sendings } from '@shell/page/sendings';
import {
  CustomDialogContentDirective,
  HeaderAdditionalContentDirective,
  HeaderLeftContentDirective,
  HeaderRightContentDirective,
} from '@shell/page/slots/header-content.directives';
import { hideNavigation, showBackdrop, showTitle } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { HeaderCreateButtonComponent } from '@shell/widgets/buttons/header/header-create-button.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { ChannelBarItemComponent } from '@shell/widgets/tabs/channel-bar-item/channel-bar-item.component';
import { ChannelBarScrollerComponent } from '@shell/widgets/tabs/channel-bar-scroller/channel-bar-scroller.component';
import { ContactService } from '../../contact.service';
import { ContactOverviewComponent } from '../../contact-overview/contact-overview.component';
import { AppreciationRecord, isPublished } from '../appreciation.model';
import { AppreciationService } from '../appreciation.service';
import { AppreciationListItemComponent } from '../appreciation-list-item/appreciation-list-item.component';
import '../appreciations.texts';
import { AppreciationCreateItemComponent } from '../editor/appreciation-create-item/appreciation-create-item.component';
import { showNewCards } from '../show-new-cards';

/** A timer can't wait for months. */
const LONGEST_WAIT = 3_600_000;

const TABS = [
  { name: 'received', color: 'var(--style_btn_colored_bg)' },
  { name: 'unpublished', color: 'var(--style_news_channel_color_important)' },
  { name: 'sent', color: 'var(--style_btn_colored_bg)' },
] as const;

/** What hangs from the header, over the lists. */
type Sheet =
  | { readonly name: 'editor'; readonly card: AppreciationRecord | null }
  | { readonly name: 'receivers'; readonly card: AppreciationRecord };

/** The cards that the user got, has scheduled and has sent. */
@Component({
  selector: 'zen-base-appreciation-overview',
  imports: [
    AppreciationCreateItemComponent,
    AppreciationListItemComponent,
    ChannelBarItemComponent,
    ChannelBarScrollerComponent,
    ContactOverviewComponent,
    CustomDialogContentDirective,
    FocusLayerDirective,
    HeaderAdditionalContentDirective,
    HeaderCreateButtonComponent,
    HeaderLeftContentDirective,
    HeaderRightContentDirective,
    LoadStateComponent,
    RouterLink,
    StateIconComponent,
    TranslatePipe,
  ],
  templateUrl: './appreciation-overview.component.html',
  styleUrl: './appreciation-overview.component.scss',
})
export class AppreciationOverviewComponent {
  private readonly _appreciationService = inject(AppreciationService);
  private readonly _contactService = inject(ContactService);
  private readonly _isProfileOpen = inject(HeaderService).isCovered;
  private readonly _messageService = inject(MessageService);
  private readonly _translatePipe = inject(TranslatePipe);

  protected readonly loading = new Loading();
  protected readonly canCreate = toSignal(this._appreciationService.canCreate$);
  /** Without colours there is no card to write. */
  protected readonly hasThemes = toSignal(
    this._appreciationService.appreciationColorThemes$.pipe(map(({ length }) => length > 0)),
  );
  /**
   * requireSync holds because the subject is a BehaviorSubject, which emits at once on
   * subscription. The signal is therefore an array from the start and never undefined.
   */
  private readonly _received = toSignal(this._appreciationService.appreciationsReceived$, {
    requireSync: true,
  });
  private readonly _created = toSignal(this._appreciationService.appreciationsCreated$, {
    requireSync: true,
  });
  /** Rises when a scheduled card is due. */
  private readonly _dueCount = signal(0);
  /**
   * Both filters use the same now, so a card can't fall into both lists or into neither. Reading
   * _dueCount is what makes this run again, since the passing of time alone triggers nothing.
   */
  protected readonly lists = computed(() => {
    this._dueCount();
    const now = Date.now();
    return {
      received: this._received(),
      unpublished: this._created().filter((card) => !isPublished(card, now)),
      sent: this._created().filter((card) => isPublished(card, now)),
    };
  });
  /**
   * The received tab stays even when it is empty; the other two are there only while their list
   * holds a card.
   */
  protected readonly tabs = computed(() =>
    TABS.filter(({ name }) => name === 'received' || this.lists()[name].length),
  );
  protected readonly overviewTab = signal<(typeof TABS)[number]['name']>('received');

  protected readonly sheet = signal<Sheet | null>(null);
  protected readonly editor = viewChild(AppreciationCreateItemComponent);
  private readonly _question = new Question();
  private readonly _deletions = new Sendings<number>();
  /**
   * The profile counts for isOverview but not here, so it brings up no backdrop from this page.
   */
  private readonly _isCovered = computed(() => !!this.sheet() || this._question.isOpen());
  protected readonly isOverview = computed(() => !this._isCovered() && !this._isProfileOpen());
  protected readonly slide = SharedAnimations.fromToTopTranslate;

  constructor() {
    showTitle(() => ({
      text: this._translatePipe.transform('appreciation', 'appreciations'),
      backText: '',
    }));
    hideNavigation();
    // The handler closes only the receivers. An open editor stays, so the backdrop can't throw
    // away a draft.
    showBackdrop(this._isCovered, () => this.closeReceivers());
    showNewCards();
    // At the first start, the settings may come after this page.
    this._appreciationService.isActive$
      .pipe(distinctUntilChanged(), takeUntilDestroyed())
      .subscribe(() => this.loading.load(this._appreciationService.update$()));
    // An empty id takes the receivers sheet away. closeReceivers does nothing when that sheet
    // isn't open, so an emission at the start does no harm.
    this._contactService.contactDetailOverlay$
      .pipe(
        filter((id) => !id),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.closeReceivers());
    // Waits for the card that is due first. When the timer fires, lists is computed anew as a new
    // object, so this effect runs again and sets the next timer. With cards due in 10 minutes and
    // in 3 hours it waits 600,000 ms, and then 3,600,000 ms, as the 170 minutes left are over the
    // limit.
    effect((onCleanup) => {
      // A card whose date can't be parsed counts as unpublished and gives NaN here. It is filtered
      // out below, because Math.min would return NaN and the timer would then fire at once, again
      // and again.
      const waits = this.lists().unpublished.map(
        ({ publish_from }) => Date.parse(publish_from ?? '') - Date.now(),
      );
      // A time that has just passed gives a negative wait, which fires at once. Without scheduled
      // cards the limit alone remains. The limit also matters because setTimeout overflows beyond
      // about 24.8 days and would fire immediately.
      const timer = setTimeout(
        () => this._dueCount.update((count) => count + 1),
        Math.min(LONGEST_WAIT, ...waits.filter(Number.isFinite)),
      );
      // Each run of the effect sets a timer of its own, so the earlier one has to go, also when
      // the page is destroyed.
      onCleanup(() => clearTimeout(timer));
    });
  }

  protected showDetail(card: AppreciationRecord): void {
    this._appreciationService.appreciationDetail$.next(card);
  }

  /**
   * Null opens the editor for a new card.
   */
  protected openEditor(card: AppreciationRecord | null): void {
    this._open({ name: 'editor', card });
  }

  /** The user's cards are asked for anew, since one may have been stored without a reply. */
  protected closeEditor(): void {
    // Clears the sheet directly, since closeReceivers would leave the editor open.
    this.sheet.set(null);
    this._appreciationService.updateAppreciations('created');
  }

  protected showReceivers(card: AppreciationRecord): void {
    // Two or more receivers need the sheet. A single one is opened as a contact right away, unless
    // deleted, and a card without receivers opens nothing.
    const [first, second] = card.receivers;
    if (second) {
      this._open({ name: 'receivers', card });
    } else if (first && !first.is_deleted) {
      this._contactService.contactDetailOverlay$.next(first.id);
    }
  }

  protected closeReceivers(): void {
    // Checks the name because the backdrop and the contact overlay call this at times when the
    // editor may be the open sheet.
    this.sheet.update((sheet) => (sheet?.name === 'receivers' ? null : sheet));
  }

  protected askToDelete(card: AppreciationRecord): void {
    // Only built here; it is handed on for sending once the question below emits.
    const request$ = this._appreciationService
      .deleteAppreciation$(card)
      .pipe(
        tap(() =>
          this._messageService.tell('appreciation_create_item.card_deleted', 'appreciations'),
        ),
      );
    // Sendings are looked up by the card's id, so the deletions of two cards are kept apart.
    this._question
      .confirm$('appreciation_create_item.card_delete_dialog', 'appreciations', [], {
        action: ['yes'],
        staysOpen: true,
      })
      .subscribe(() => this._deletions.of(card.id).send(request$));
  }

  /** The keyboard can reach the cards behind the editor, which must keep what was typed. */
  private _open(sheet: Sheet): void {
    // While the editor is open, a wish for another sheet is dropped, even one to edit a different
    // card. An open receivers sheet is simply replaced.
    this.sheet.update((open) => (open?.name === 'editor' ? open : sheet));
  }
}
