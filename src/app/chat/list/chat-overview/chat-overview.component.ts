/*
 * Asks the chat service for an update at once and then every ten seconds, while the results come
 * back separately through its chat and sync streams. Rows, archived count and first load status
 * are derived from those streams. A single state signal says whether the header menu or the search
 * results are open, and the backdrop and the navigation follow it. Changes of that state go
 * through setState, because leaving the results must also end the search.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { interval, startWith, Subject } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { LoadStatus } from '@shell/page/loading/loading';
import {
  CustomDialogContentDirective,
  HeaderAdditionalContentDirective,
  HeaderRightContentDirective,
} from '@shell/page/slots/header-content.directives';
import { hideNavigation, showBackdrop } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { HeaderCreateButtonComponent } from '@shell/widgets/buttons/header/header-create-button.component';
import { ChatSearchResult } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';
import { ChatShareService } from '../../composer/chat-share.service';
import { ChatRowsComponent, hasRow } from '../chat-rows.component';
import { ChatSearchBarComponent } from '../search/chat-search-bar.component';
import { ChatSearchResultsComponent } from '../search/chat-search-results.component';
import { ChatOverviewMenuComponent } from './chat-overview-menu.component';

const SYNC_INTERVAL = 10_000;

type State = 'default' | 'headerMenu' | 'searchResults';

/** All chats of the user, kept current for as long as they are shown. */
@Component({
  selector: 'zen-chat-zentory-overview',
  imports: [
    ChatOverviewMenuComponent,
    ChatRowsComponent,
    ChatSearchBarComponent,
    ChatSearchResultsComponent,
    CustomDialogContentDirective,
    FocusLayerDirective,
    HeaderAdditionalContentDirective,
    HeaderCreateButtonComponent,
    HeaderRightContentDirective,
    LoadStateComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './chat-overview.component.html',
  styleUrl: './chat-overview.component.scss',
})
export class ChatOverviewComponent {
  private readonly _chatService = inject(ChatService);
  private readonly _router = inject(Router);
  protected readonly share = inject(ChatShareService);

  private readonly _allChats = toSignal(this._chatService.chats$);
  /**
   * Undefined until the stream gives its first value, which is how firstSync knows that nothing
   * has arrived yet.
   */
  private readonly _sync = toSignal(this._chatService.sync$);
  protected readonly chats = computed(() => this._allChats()?.filter(hasRow) ?? []);
  protected readonly archivedCount = computed(() => this._sync()?.chats_archived_count ?? 0);
  /**
   * Has a status and a load function, so that a load state can show the first sync and start it
   * again.
   */
  protected readonly firstSync = {
    status: computed((): LoadStatus => {
      // A failure counts only while there is no sync value. Once one is there the status is
      // 'ready', and a later failed update leaves the list on screen.
      const waiting = this._chatService.hasSyncFailed() ? 'failed' : 'loading';
      return this._sync() ? 'ready' : waiting;
    }),
    load: () => this._chatService.updateChats(),
  };

  protected readonly state = signal<State>('default');
  protected readonly searchResult = signal<ChatSearchResult | null>(null);
  protected readonly searchClearEmitter = new Subject<boolean>();
  protected readonly fade = SharedAnimations.fadeInOut;
  protected readonly slide = SharedAnimations.enterLeaveMenu;

  constructor() {
    // Without startWith the first update would come only after ten seconds. The polling ends with
    // the component, and takeUntilDestroyed without an argument has to be called in an injection
    // context such as this constructor.
    interval(SYNC_INTERVAL)
      .pipe(startWith(0), takeUntilDestroyed())
      .subscribe(() => this._chatService.updateChats());
    // A tap on the backdrop goes through setState, so closing the results this way clears the
    // search as well.
    showBackdrop(
      () => this.state() !== 'default',
      () => this.setState('default'),
    );
    hideNavigation(() => this.state() !== 'default');
  }

  protected setState(state: State): void {
    // Compares with the old state, so this must run before the new one is set. A newer result that
    // arrives while results are open goes from 'searchResults' to 'searchResults' and clears
    // nothing.
    if (this.state() === 'searchResults' && state !== 'searchResults') {
      this.searchClearEmitter.next(true);
      this.searchResult.set(null);
    }
    this.state.set(state);
  }

  /**
   * Null closes whatever is open, the header menu included. If results were open, setState also
   * sends the clear signal, so a failed search empties the field too.
   */
  protected setSearchResult(result: ChatSearchResult | null): void {
    this.searchResult.set(result);
    this.setState(result ? 'searchResults' : 'default');
  }

  protected open(path: string): void {
    void this._router.navigateByUrl(path);
  }
}
