/*
 * Prepares the options of a choice for the form and reports the chosen ids to the parent. It
 * stores no selection: choose emits, the parent puts the answer into the item, and options is
 * computed anew from it. limitsReachedOptions builds on options and picks the chosen ones that are
 * no longer available.
 */
import { Component, computed, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormOptionsComponent } from '@shell/inputs/form-options/form-options.component';
import { Nl2brPipe } from '@shell/widgets/text/nl2br.pipe';
import { SafeLinksDirective } from '@shell/widgets/text/safe-links.directive';
import { Poll, PollItemTranslation, PollMultipleChoice } from '../../poll.model';

/** A question that is answered by choosing one or several options. */
@Component({
  selector: 'zen-poll-page-view-multiple-choice',
  imports: [FormOptionsComponent, Nl2brPipe, TranslatePipe],
  templateUrl: './poll-page-view-multiple-choice.component.html',
  styleUrl: './view.scss',
  hostDirectives: [SafeLinksDirective],
})
export class PollPageViewMultipleChoiceComponent {
  readonly item = input.required<PollMultipleChoice>();
  readonly poll = input<Poll | null>();
  readonly answerMode = input(false);
  readonly fillable = input(false);
  readonly translation = input<PollItemTranslation>();
  readonly changeAnswer = output<readonly number[]>();

  protected readonly options = computed(() =>
    this.item().options.map(({ id, content, limit, is_available }) => {
      // With option 5 unavailable and the answer [5], it is chosen and stays enabled; once the
      // answer is [] it is disabled. Outside answer mode nothing counts as chosen.
      const isChosen = this.answerMode() && !!this.item().answer?.includes(id);
      return {
        value: id,
        label: this.translation()?.options?.find((option) => option.id === id)?.content ?? content,
        limit: limit ?? null,
        isChosen,
        isGone: is_available === false,
        // A chosen one can be given up, or the poll could never be completed.
        isDisabled: is_available === false && !isChosen,
      };
    }),
  );
  /** What the user has chosen, and others have filled since. */
  protected readonly limitsReachedOptions = computed(() => {
    // Without a poll, or for one who has completed it or is no participant, the list stays empty.
    const isOpen = this.poll()?.is_completable && !this.poll()?.is_completed;
    const gone = this.options().filter(({ isChosen, isGone }) => isOpen && isChosen && isGone);
    return gone.map(({ value }) => value);
  });

  protected choose(values: readonly string[]): void {
    // The form delivers strings, but the ids are numbers: '5' must become 5, or includes would not
    // find it in the answer.
    this.changeAnswer.emit(values.map(Number));
  }
}
