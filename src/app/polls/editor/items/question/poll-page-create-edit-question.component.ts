/*
 * Edits an open question as one object that has the shape of the request, so saving sends it as it
 * stands. The stored question, or the defaults for a new one, is kept beside it in the same shape,
 * and comparing the two tells whether there is something to save. A refusal is stored whole, and
 * the marks are read from it by field name.
 */
import { Component, computed, linkedSignal, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Observable } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import { PollPage, PollQuestion, PollQuestionChange } from '../../../poll.model';
import { ItemEditor, Problems } from '../item-editor';

/**
 * The field names serve three ends: reading a tick, toggling it, and finding the server's problem
 * with it.
 */
const ANSWER_KINDS = [
  { field: 'is_photo_allowed', key: 'photo_plural' },
  { field: 'is_video_allowed', key: 'video' },
  { field: 'is_text_allowed', key: 'text' },
] as const;

/** Creates or edits an open question. */
@Component({
  selector: 'zen-poll-page-create-edit-question',
  imports: [
    FormBooleanInputComponent,
    FormsModule,
    PagesPanelComponent,
    ProgressButtonComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './poll-page-create-edit-question.component.html',
  styleUrls: ['../item-editor.scss', './poll-page-create-edit-question.component.scss'],
  hostDirectives: [SlidingPanelDirective],
})
export class PollPageCreateEditQuestionComponent extends ItemEditor<PollQuestion> {
  /**
   * A new question allows text answers and nothing else. The order of the keys matters, since
   * changes compares the values by position.
   */
  private readonly _initialQuestion = computed((): PollQuestionChange => {
    const item = this.item();
    return {
      content: item?.content ?? '',
      is_video_allowed: item?.is_video_allowed ?? false,
      is_photo_allowed: item?.is_photo_allowed ?? false,
      is_text_allowed: item?.is_text_allowed ?? true,
      is_optional: item?.is_optional ?? false,
      text_answer_max_length: item?.text_answer_max_length ?? null,
      ...(item && { id: item.id }),
    };
  });
  protected readonly question = linkedSignal(this._initialQuestion);
  // As texts, so that a typed 200 equals the stored one.
  protected readonly changes = computed(() => {
    const initial = Object.values(this._initialQuestion()).map(String);
    // A stored 200 and a typed "200" both become "200" and count as equal, while "20" counts as a
    // change.
    return Object.values(this.question()).some((value, index) => String(value) !== initial[index]);
  });
  protected readonly problems = signal<Problems>({});
  /**
   * True as soon as the server objects to one of the three kinds of answer.
   */
  protected readonly lacksKind = computed(() =>
    ANSWER_KINDS.some(({ field }) => this.problems()[field]),
  );
  protected readonly answerKinds = ANSWER_KINDS;

  protected change(change: Partial<PollQuestionChange>): void {
    // Overwriting a key in a spread copy keeps its place, which the comparison by position relies
    // on.
    this.question.update((question) => ({ ...question, ...change }));
  }

  protected toggle(field: (typeof ANSWER_KINDS)[number]['field']): void {
    this.change({ [field]: !this.question()[field] });
  }

  protected save$(pageId: number): Observable<PollPage> {
    return this.pollPageService.pageSaveQuestion$(pageId, this.question());
  }

  protected markFields(problems: Problems): boolean {
    // Has to come before the return, because lacksKind reads this signal.
    this.problems.set(problems);
    return !!(problems.content ?? problems.text_answer_max_length) || this.lacksKind();
  }
}
