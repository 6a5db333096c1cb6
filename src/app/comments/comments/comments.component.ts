import {
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ListEndComponent } from '@shell/page/loading/list-end.component';
import { CommentComponent } from '../comment/comment.component';
import { Comment, CommentDraft, CommentTranslationEntry } from '../comment.model';
import { CommentService } from '../comment.service';
import { CommentCreateEditComponent } from '../comment-create-edit/comment-create-edit.component';
import '../comments.texts';

/** So many are drawn at first, and more each time their end comes near. */
const STEP = 10;

/**
 * The comments of a post or of a filled-in form, with the composers for new ones. The page that shows
 * them makes a `CommentHost`, which does what they ask for.
 */
@Component({
  selector: 'zen-base-comments',
  imports: [CommentComponent, CommentCreateEditComponent, ListEndComponent, TranslatePipe],
  templateUrl: './comments.component.html',
  styleUrl: './comments.component.scss',
})
export class CommentsComponent {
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
  /** New translations are shown if the switch is on and the language known when they come. */
  readonly automatedTranslations = input<readonly CommentTranslationEntry[]>();
  readonly requestCreate = output<CommentDraft>();

  private readonly _account = toSignal(inject(ProfileService).account$, { requireSync: true });
  /** Counted from the end: a new comment stands first, and must not push out one that is being answered. */
  private readonly _undrawnCount = linkedSignal<number, number>({
    source: () => this.comments().length,
    computation: (count, previous) =>
      previous?.source ? Math.min(previous.value, count) : Math.max(0, count - STEP),
  });
  protected readonly drawn = computed(() =>
    this.comments().slice(0, this.comments().length - this._undrawnCount()),
  );

  constructor() {
    effect(() => {
      const translations = this.automatedTranslations() ?? [];
      untracked(() => this._showTranslations(translations));
    });
    inject(DestroyRef).onDestroy(() =>
      this.automatedTranslations()?.forEach((entry) =>
        this._commentService.clearTranslation(entry),
      ),
    );
  }

  protected drawMore(): void {
    this._undrawnCount.update((count) => Math.max(0, count - STEP));
  }

  protected canEdit({ is_deleted, owner }: Comment): boolean {
    const account = this._account();
    return (
      !!account &&
      !is_deleted &&
      (this.isAbilityEdit() || owner === account.id || !!account.is_admin)
    );
  }

  private _showTranslations(translations: readonly CommentTranslationEntry[]): void {
    const language = this.automatedTranslationLanguage();
    if (language && this.isAutomatedTranslationActive()) {
      for (const { id, content } of translations) {
        // Without this, `setTranslation` would skip a comment that isn't drawn yet.
        this._commentService.translation$({ id });
        this._commentService.setTranslation({ id }, { language, content });
      }
    }
  }
}
