/*
 * Shows one comment with its author, its change note and its menu, and supplies the data for
 * reporting the comment or its author. Likes and menu choices leave as events of `CommentService`;
 * the comment itself is not changed here. A translation comes back through the service's stream
 * for the comment's id and is put in `activeTranslation`, which the menu reads as well. On
 * destruction the shared state is cleared again.
 */
import { Component, computed, DestroyRef, inject, input, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';

import { ContactService } from '@contacts/contact.service';
import { ReportData } from '@contacts/reports/report.model';
import { ReportOptionWrapperComponent } from '@contacts/reports/report-option-wrapper/report-option-wrapper.component';
import { ProfileService } from '@core/account/profile.service';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { SharedAnimations } from '@shell/shared-animations';
import { TopMenuIconComponent } from '@shell/widgets/buttons/header/top-menu-icon.component';
import { LikeComponent } from '@shell/widgets/like/like.component';
import { OptionsMenuComponent } from '@shell/widgets/menu/options-menu.component';
import { OwnerShortInfoComponent } from '@shell/widgets/people/owner-short-info/owner-short-info.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { Comment, CommentTranslation } from '../comment.model';
import { CommentService } from '../comment.service';
import '../comments.texts';
import { CommentBodyComponent } from './comment-body.component';
import { CommentOptions } from './comment-options';

/** One comment or answer. What the user asks of it goes through `CommentService`. */
@Component({
  selector: 'zen-base-comment',
  imports: [
    CommentBodyComponent,
    FocusLayerDirective,
    LikeComponent,
    OptionsMenuComponent,
    OwnerShortInfoComponent,
    ReportOptionWrapperComponent,
    TopMenuIconComponent,
    TranslatePipe,
  ],
  templateUrl: './comment.component.html',
  styleUrl: './comment.component.scss',
  host: { '[class.faded-out]': 'options.isFadedOut()', '(click)': 'options.closeOther()' },
})
export class CommentComponent implements OnInit {
  private readonly _commentService = inject(CommentService);
  private readonly _contactService = inject(ContactService);
  private readonly _datePipe = inject(DatePipe);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _personNamePipe = inject(PersonNamePipe);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly comment = input.required<Comment>();
  readonly color = input('');
  readonly abilityLike = input(true);
  readonly isEditable = input(false);

  /**
   * `account$` has to emit on subscription, or creating the component throws.
   */
  private readonly _account = toSignal(inject(ProfileService).account$, { requireSync: true });
  protected readonly isOwn = computed(() => {
    const id = this.comment().owner_info?.id;
    // The check for an id comes first, since a missing author and a missing account would
    // otherwise both be undefined and count as equal.
    return !!id && id === this._account()?.id;
  });
  protected readonly activeTranslation = signal<CommentTranslation | null>(null);
  /**
   * Created in a field because `CommentOptions` needs the injection context. It has to stay below
   * the inputs and `activeTranslation`, which are passed as signals and must exist by then.
   */
  protected readonly options = new CommentOptions(
    this.comment,
    this.activeTranslation,
    this.isEditable,
  );

  /** Says when and by whom the comment was deleted or edited. */
  protected readonly changeNote = computed(() => {
    const comment = this.comment();
    const { updated_at, updated_by_info } = comment;
    const key = changeKeyOf(comment);
    // The order is that of the placeholders: day, time, person. The person can be empty only in a
    // note about a deletion, because 'edited_info' requires `updated_by_info`.
    const args = [
      this._datePipe.transform(updated_at, 'dd.MM.yyyy'),
      this._datePipe.transform(updated_at, 'HH:mm'),
      updated_by_info ? this._personNamePipe.transform(updated_by_info) : '',
    ];
    // Without a key the note is null, so a comment that was neither edited nor deleted has none.
    return key && this._translatePipe.transform(`comment.${key}`, 'comments', args);
  });
  protected readonly reportData = computed((): ReportData => {
    const comment = this.comment();
    const label = this._translatePipe.transform('comment.comment_of', 'comments', [
      this._personNamePipe.transform(comment.owner_info),
    ]);
    return { object_type: 'comment', object_id: comment.id, data: comment, label };
  });
  /**
   * Null if the author is unknown, as there is then no id to report.
   */
  protected readonly reportUserData = computed((): ReportData | null => {
    const user = this.comment().owner_info;
    return (
      user && {
        object_type: 'user',
        object_id: user.id,
        data: user,
        user,
        label: this._personNamePipe.transform(user),
      }
    );
  });
  protected readonly fade = SharedAnimations.fadeInOut;

  ngOnInit(): void {
    // A required input can't be read in the constructor, hence `ngOnInit`. The comment is read
    // once, so an instance has to stay with the same id; a newer copy of the same comment does no
    // harm.
    const comment = this.comment();
    // This call also creates the entry for the id in the service. `setTranslation` looks for that
    // entry and drops the translation if there is none.
    this._commentService
      .translation$(comment)
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe((translation) => this.activeTranslation.set(translation));
    this._destroyRef.onDestroy(() => {
      // The service keeps translations by id beyond the life of this component, so without this
      // the comment would come back translated.
      this._commentService.clearTranslation(comment);
      // Closes whichever menu is open. If the menu of a comment that is gone stayed active, the
      // remaining comments would stay faded out.
      this._commentService.clearOptions();
    });
  }

  protected like(): void {
    // Only announces the like; the new count arrives with a changed `comment` input.
    this._commentService.commentLiked$.next(this.comment());
  }

  protected showAuthor(): void {
    this._contactService.contactDetailOverlay$.next(this.comment().owner_info?.id ?? null);
  }

  protected leave(): void {
    void this._router.navigateByUrl('/');
  }
}

/**
 * Picks the text for the change note. Deletion is checked first and hides an earlier edit.
 */
function changeKeyOf(comment: Comment): string | null {
  if (!comment.is_deleted) {
    // Both the time and the editor are needed; a comment with `updated_at` but no editor gets no
    // note.
    return comment.updated_at && comment.updated_by_info ? 'edited_info' : null;
  }
  // Answers are handled before the children are looked at, because an answer has none of its own.
  if (comment.parent_comment) {
    return 'answer_deleted_info';
  }
  // A deleted comment with two answers gives 'comment_and_answers_deleted_info'; an empty or
  // missing list gives 'deleted_info'.
  return comment.childs?.length ? 'comment_and_answers_deleted_info' : 'deleted_info';
}
