/*
 * Draws the editor for the comment in `commentEdit` of the host and puts a backdrop behind it, or
 * behind the host's delete question. Saving goes straight to the host, while closing the editor
 * and the backdrop's callback both end in `dismiss`, which may ask first and then calls `cancel`.
 */
import { Component, computed, input, viewChild } from '@angular/core';

import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { Question } from '@shell/page/question';
import { CustomDialogContentDirective } from '@shell/page/slots/header-content.directives';
import { showBackdrop } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { CommentCreateEditComponent } from '../comment-create-edit/comment-create-edit.component';
import { CommentHost } from './comment-host';

/** What lies over a page while one of its comments is edited or about to be deleted. */
@Component({
  selector: 'zen-base-comment-dialogs',
  imports: [CommentCreateEditComponent, CustomDialogContentDirective, FocusLayerDirective],
  template: `
    @if (host().commentEdit(); as comment) {
      <zen-base-comment-create-edit
        *customDialogContent
        class="editor"
        zenFocusLayer
        [animate.enter]="slide.enter"
        [comment]="comment"
        [buttonColor]="color()"
        (dismissed)="dismiss()"
        (requestUpdateComment)="host().save($event)"
        (requestClose)="dismiss()"
      />
    }
  `,
  styles: `
    @use 'unit' as *;

    .editor {
      position: absolute;
      max-width: u(1500);
      border-radius: 0 0 var(--radius) var(--radius);
      margin: auto;
      inset: 0 0 auto;
    }
  `,
})
export class CommentDialogsComponent {
  readonly host = input.required<CommentHost>();
  readonly color = input('');

  protected readonly slide = SharedAnimations.enterLeaveMenu;
  private readonly _editor = viewChild(CommentCreateEditComponent);
  /**
   * Asks about discarding changes only. The question about deleting belongs to the host, and
   * `cancel` closes that one.
   */
  private readonly _question = new Question();
  private readonly _isShown = computed(
    () => !!this.host().commentEdit() || this.host().question.isOpen(),
  );

  constructor() {
    // The callback checks `_isShown` again, so it does nothing when neither editor nor question is
    // open.
    showBackdrop(this._isShown, () => this._isShown() && this.dismiss());
  }

  /**
   * While only the delete question is open there is no editor, so the condition is false and no
   * changes are asked about.
   */
  protected dismiss(): void {
    this._question
      .confirmIf$(!!this._editor()?.isChanged(), 'discard_changes')
      .subscribe(() => this.host().cancel());
  }
}
