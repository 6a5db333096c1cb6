import {
  afterRenderEffect,
  ChangeDetectorRef,
  Component,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { CommentComponent } from '../comment/comment.component';
import { Comment, CommentDraft, CommentTranslationEntry } from '../comment.model';
import { CommentService } from '../comment.service';
import { CommentCreateEditComponent } from '../comment-create-edit/comment-create-edit.component';
import '../comments.texts';

/**
 * The comments of a post or of a filled-in form, with the composers for new ones. The page that shows
 * them makes a `CommentHost`, which does what they ask for.
 */
@Component({
  selector: 'zen-base-comments',
  imports: [CommentComponent, CommentCreateEditComponent, TranslatePipe],
  templateUrl: './comments.component.html',
  styleUrl: './comments.component.scss',
})
export class CommentsComponent {
  private readonly _changeDetector = inject(ChangeDetectorRef);
  private readonly _commentService = inject(CommentService);

  readonly comments = input<readonly Comment[]>([]);
  readonly total = input(0);
  readonly color = input('#000000');
  readonly isAbilityLike = input(true);
  /** The user may edit and delete the comments of others, too. */
  readonly isAbilityEdit = input(false);
  readonly isShowHeader = input(true);
  readonly isAutomatedTranslationActive = input(false);
  readonly automatedTranslationLanguage = input<string | null>(null);
  /** Each new list is shown, if the switch and the language are there by then. */
  readonly automatedTranslations = input<readonly CommentTranslationEntry[]>();
  readonly requestCreate = output<CommentDraft>();

  private readonly _account = toSignal(inject(ProfileService).account$, { requireSync: true });
  /** The comments with a composer for answers. The others have only a field, which costs little. */
  protected readonly begunAnswers = signal<ReadonlySet<number>>(new Set());

  constructor() {
    // After the view, because only a comment that is shown takes a translation.
    afterRenderEffect(() => {
      const translations = this.automatedTranslations() ?? [];
      untracked(() => this._showTranslations(translations));
    });
  }

  protected canEdit({ is_deleted, owner }: Comment): boolean {
    const account = this._account();
    return (
      !!account &&
      !is_deleted &&
      (this.isAbilityEdit() || owner === account.id || !!account.is_admin)
    );
  }

  /** Puts the composer in the place of the field that got the focus; at once, for the keys that follow. */
  protected beginAnswer({ id }: Comment, thread: HTMLElement | null): void {
    this.begunAnswers.update((ids) => new Set(ids).add(id));
    this._changeDetector.detectChanges();
    thread?.querySelector('textarea')?.focus();
  }

  private _showTranslations(translations: readonly CommentTranslationEntry[]): void {
    const language = this.automatedTranslationLanguage();
    if (language && this.isAutomatedTranslationActive()) {
      for (const { id, content } of translations) {
        this._commentService.setTranslation({ id }, { language, content });
      }
    }
  }
}
