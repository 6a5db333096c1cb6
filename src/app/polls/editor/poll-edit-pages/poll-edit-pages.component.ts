/*
 * Loads the poll named by the route and lets the user build its pages, with one panel at a time
 * for choosing a type or editing an item. The poll signal is shared with PollPages, which works on
 * the same state, and updatePoll is where a loaded poll enters it and a page gets chosen. A poll
 * that can't be edited is sent on to its detail page. Deletions of items and pages wait for a
 * confirmation.
 */
import { Component, inject, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { tap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { idOfRoute$ } from '@shell/page/loading/id-of-route';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { Question } from '@shell/page/question';
import { BEHIND_CARDS } from '@shell/page/slots/backgrounds';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { holdPage, showBackground } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { PagesNavigatorComponent } from '@shell/widgets/pages/pages-navigator/pages-navigator.component';
import { NoContentComponent } from '@shell/widgets/status/no-content/no-content.component';
import { PollFrameComponent } from '../../frame/poll-frame.component';
import { PollEditPageComponent } from '../../page/poll-edit-page.component';
import { Poll, PollPage, PollPageItem } from '../../poll.model';
import { PollService } from '../../polls/poll.service';
import { PollPageCreateEditInformationComponent } from '../items/information/poll-page-create-edit-information.component';
import { ItemEditor } from '../items/item-editor';
import { PollPageCreateEditMultipleChoiceComponent } from '../items/multiple-choice/poll-page-create-edit-multiple-choice.component';
import { PollPageCreateEditQuestionComponent } from '../items/question/poll-page-create-edit-question.component';
import { PollPageContentMenuComponent } from '../poll-page-content-menu.component';
import { PollPages } from '../poll-pages';

/** The editor of an item, or of a new one of that type, or the choice of the type. */
type Panel =
  | PollPageItem
  | { readonly type: PollPageItem['type'] | 'content_menu'; readonly item?: undefined };

/** Builds the pages of a poll that is not published yet. */
@Component({
  selector: 'zen-poll-edit-pages',
  imports: [
    LoadStateComponent,
    NavigationContentDirective,
    NoContentComponent,
    PagesNavigatorComponent,
    PollEditPageComponent,
    PollFrameComponent,
    PollPageContentMenuComponent,
    PollPageCreateEditInformationComponent,
    PollPageCreateEditMultipleChoiceComponent,
    PollPageCreateEditQuestionComponent,
    TranslatePipe,
  ],
  templateUrl: './poll-edit-pages.component.html',
  styles: "@use '../../poll'; .banner { @include poll.banner; }",
})
export class PollEditPagesComponent {
  private readonly _pollService = inject(PollService);
  private readonly _router = inject(Router);

  protected readonly loading = new Loading<Poll>();
  protected readonly poll = signal<Poll | null>(null);
  protected readonly pages = new PollPages(this.poll);
  /**
   * Null while no panel is open. A panel without an item stands for a new one of its type, or for
   * the menu of types.
   */
  protected readonly panel = signal<Panel | null>(null);
  /**
   * Undefined while no item editor is open, which also covers the menu of types.
   */
  private readonly _editor = viewChild<ItemEditor<unknown>>('editor');
  private readonly _question = new Question();
  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    showBackground(() => BEHIND_CARDS);
    // While the server deletes the page, the user can begin nothing on it: that would be saved on
    // the page that is shown next.
    holdPage(this.pages.isGoing);
    // The route can change to another poll while this component lives on. Panel and poll are
    // emptied before loading, so that nothing of the old poll is shown or edited under the new id.
    idOfRoute$().subscribe((id) => {
      this.panel.set(null);
      this.poll.set(null);
      this.loading.load(this._pollService.poll$(id).pipe(tap((poll) => this.updatePoll(poll))));
    });
  }

  /**
   * Sets the poll first and then repairs the selection. The active page stays if the poll still
   * contains that very object; otherwise the first page is shown, or none when the poll is null or
   * has no pages.
   */
  protected updatePoll(poll: Poll | null): void {
    this.poll.set(poll);
    if (poll && !poll.is_editable) {
      // Replaces the entry in the history, so that going back does not lead to the editor and
      // straight out again.
      void this._router.navigate(['/polls/detail', poll.id], { replaceUrl: true });
    } else if (!poll?.pages.includes(this.pages.activePage())) {
      this.pages.show(poll?.pages[0]);
    }
  }

  protected closeClicked(): void {
    // Without a loaded poll there is no detail page to return to, so the list is the target.
    const poll = this.poll();
    void this._router.navigateByUrl(poll ? `/polls/detail/${poll.id}` : '/polls');
  }

  protected closePanel(): void {
    const editor = this._editor();
    if (editor) {
      // The editor may ask about unsaved changes or be in the middle of a save, so the panel is
      // not cleared here. It answers through requestAbort once it may go.
      editor.close();
    } else {
      this.panel.set(null);
    }
  }

  /**
   * The id is taken when the user taps, so the confirmed removal applies to that page even if
   * another is active by then.
   */
  protected removeItem({ id }: PollPage, item: PollPageItem): void {
    this._question
      .confirm$('poll_edit_page.dialog_delete_item', 'poll')
      .subscribe(() => this.pages.removeItem(id, item));
  }

  protected removePage(id: number): void {
    this._question
      .confirm$('poll_edit_page.dialog_confirm_delete_page', 'poll')
      .subscribe(() => this.pages.removePage(id));
  }
}
