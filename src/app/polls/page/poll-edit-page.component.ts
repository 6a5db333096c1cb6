/*
 * Connects the views of a page's items with the parent that owns the page. An answer from a view
 * enters changeAnswer, which writes a new page into the two-way model; a new order is only emitted
 * and shows once the parent passes it back. Items are matched by type and id together, for answers
 * as for translations.
 */
import { Component, computed, inject, input, model, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PageItemListComponent } from '@shell/widgets/pages/page-item-list/page-item-list.component';
import { PageTranslation } from '@shell/widgets/pages/page-translation/page-translation';
import { PageTranslationComponent } from '@shell/widgets/pages/page-translation/page-translation.component';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { Poll, PollItemTranslation, PollPage, PollPageItem } from '../poll.model';
import { PollService } from '../polls/poll.service';
import { PollPageService } from '../polls/poll-page.service';
import { getPollIsFillable } from '../polls/poll-state';
import { PollPageViewInformationComponent } from './views/poll-page-view-information.component';
import { PollPageViewMultipleChoiceComponent } from './views/poll-page-view-multiple-choice.component';
import { PollPageViewQuestionComponent } from './views/poll-page-view-question.component';

/** The items of one page, to be answered or to be edited. */
@Component({
  selector: 'zen-poll-edit-page',
  imports: [
    LoadingItemComponent,
    PageItemListComponent,
    PageTranslationComponent,
    PollPageViewInformationComponent,
    PollPageViewMultipleChoiceComponent,
    PollPageViewQuestionComponent,
    TranslatePipe,
  ],
  templateUrl: './poll-edit-page.component.html',
  styles: ':host { display: block; }',
})
export class PollEditPageComponent {
  private readonly _pollPageService = inject(PollPageService);
  private readonly _pollService = inject(PollService);

  /** Is replaced at each answer. */
  readonly page = model.required<PollPage>();
  readonly poll = input<Poll | null>();
  readonly answerMode = input(false);
  readonly requestContentMenu = output();
  readonly requestItemEdit = output<PollPageItem>();
  readonly requestItemRemove = output<PollPageItem>();
  /** The page with its items in the new order. */
  readonly updateOrder = output<PollPage>();

  /**
   * Answering needs all three: answer mode, a loaded poll and a state that allows it. Without a
   * poll it is false.
   */
  protected readonly fillable = computed(() => {
    const poll = this.poll();
    return this.answerMode() && !!poll && getPollIsFillable(poll);
  });
  /**
   * Outside answer mode the page id is null, so there is no page to translate while editing. The
   * active language lives in PollService and not here, so it is shared by all who use the same
   * service instance.
   */
  protected readonly translation = new PageTranslation({
    pageId: () => (this.answerMode() ? this.page().id : null),
    activeLanguage: this._pollService.translationActive,
    setActiveLanguage: (language) => this._pollService.translationActive.set(language),
    request$: (id, language, isManual) =>
      this._pollPageService.pageTranslate$(id, language, isManual),
  });
  /**
   * Gives "question 1" and "multiple_choice 1" for two items with id 1, where the bare id would
   * confuse them. As an arrow function it can be handed on without losing its context.
   */
  protected readonly keyOf = ({ type, id }: PollPageItem) => `${type} ${id}`;

  /**
   * Undefined while no translation is loaded or when it has no entry for the item; the views then
   * show the original text.
   */
  protected getTranslation({ type, id }: PollPageItem): PollItemTranslation | undefined {
    return this.translation.value()?.find((entry) => entry.type === type && entry.id === id);
  }

  /**
   * The answer has a different shape for each item type, and the cast below switches off the
   * compiler's check. The caller must pass one that suits the entry.
   */
  protected changeAnswer(entry: PollPageItem, answer: unknown): void {
    const answered = { ...entry, item: { ...entry.item, answer } } as PollPageItem;
    // Only the matching item is replaced; the others keep their identity. If the entry is no
    // longer on the page, no item changes.
    this.page.update((page) => ({
      ...page,
      items: page.items.map((item) => (this.keyOf(item) === this.keyOf(entry) ? answered : item)),
    }));
  }

  /**
   * Leaves the page model as it is, unlike changeAnswer, so the parent decides whether the new
   * order holds.
   */
  protected reorder(items: readonly PollPageItem[]): void {
    this.updateOrder.emit({ ...this.page(), items });
  }
}
