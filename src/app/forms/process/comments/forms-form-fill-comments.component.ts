/*
 * Shows the comments of a fill with their number, and hands the list their machine translations.
 * Those are fetched here: a change in the wanted language starts a request, whose result goes down
 * beside the original comments. New comments aren't saved here but passed up as drafts. Without a
 * fill only the heading is left, with a count of 0.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, switchMap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { CommentDraft } from '@comments/comment.model';
import { CommentsComponent } from '@comments/comments/comments.component';
import '@comments/comments.texts';
import { FormFill } from '../../forms.model';
import { FormsService } from '../../forms.service';

/** The comments under a fill's process. Without a fill, it shows a template's author their place. */
@Component({
  selector: 'zen-forms-form-fill-comments',
  imports: [CommentsComponent, TranslatePipe],
  template: `
    <h2 class="heading">{{ count() }} {{ 'comments.comments_plural' | translate: 'comments' }}</h2>
    @if (fill(); as fill) {
      <zen-base-comments
        color="var(--style_btn_colored_bg)"
        [automatedTranslationLanguage]="language()"
        [automatedTranslations]="translations()"
        [comments]="fill.comments"
        [isAbilityLike]="false"
        [isAutomatedTranslationActive]="isAutomated()"
        [isShowHeader]="false"
        [total]="count()"
        (requestCreate)="requestCreate.emit($event)"
      />
    }
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: grid;
      padding: u(30);
      border-radius: var(--radius);
      background: var(--color-surface);
      box-shadow: var(--shadow);
      gap: u(20);
      grid-template-columns: minmax(0, 1fr);
    }

    .heading {
      font-size: var(--text-normal);
      font-weight: 600;
    }
  `,
})
export class FormsFormFillCommentsComponent {
  private readonly _formsService = inject(FormsService);

  readonly fill = input<FormFill | null>(null);
  /** The screen sends it, which outlasts this page. */
  readonly requestCreate = output<CommentDraft>();

  /**
   * Replies count too: two comments, one of them with three childs, give (1 + 3) + 1 = 5.
   */
  protected readonly count = computed(() =>
    (this.fill()?.comments ?? []).reduce((sum, { childs }) => sum + 1 + (childs?.length ?? 0), 0),
  );
  /**
   * With requireSync the signal has a value from the start and is never undefined, but the stream
   * must emit as soon as it is subscribed to, or toSignal throws. The same goes for the language
   * below.
   */
  protected readonly isAutomated = toSignal(
    inject(DynamicTranslationService).isAutomatedTranslationActive$,
    { requireSync: true },
  );
  protected readonly language = toSignal(this._formsService.activeTranslation$, {
    requireSync: true,
  });
  /**
   * False while automated translation is off, otherwise the language. Switching it off is thus a
   * change as well, and switchMap then drops a request that is still running.
   */
  private readonly _wantedLanguage = computed(() => this.isAutomated() && this.language());
  /**
   * Undefined until the first answer. EMPTY emits nothing, so the last translations stay here
   * after a failure or a switch-off. The error is caught on the inner stream; caught further out,
   * one failed request would end the translating for good.
   */
  protected readonly translations = toSignal(
    toObservable(this._wantedLanguage).pipe(
      switchMap((language) => {
        // Read here and not in the computed, so a changed fill alone, say with one more comment,
        // starts no new request.
        const fill = this.fill();
        return fill && language
          ? this._formsService
              .formFillCommentsTranslate$(fill, language)
              .pipe(catchError(() => EMPTY))
          : EMPTY;
      }),
    ),
  );
}
