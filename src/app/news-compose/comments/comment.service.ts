import { Service } from '@angular/core';
import { Subject } from 'rxjs';

import {
  Comment,
  CommentDraft,
  CommentTranslateRequest,
  CommentTranslation,
} from './comment.model';

/** Carries the requests of comments and composers to the page that shows them, and its answers back. */
@Service()
export class CommentService {
  readonly commentLiked$ = new Subject<Comment>();
  /** The comment to edit; null ends the editing. */
  readonly requestEdit$ = new Subject<Comment | null>();
  readonly requestDelete$ = new Subject<Comment>();
  readonly requestTranslate$ = new Subject<CommentTranslateRequest>();
  /**
   * A draft is saved, and its composer begins anew: the one under the comment of that id, or with
   * null the main one and the one that edits.
   */
  readonly requestCreateEditClose$ = new Subject<number | null>();
  /** A draft couldn't be saved: its composer can be used again and keeps what was typed. */
  readonly requestCreateEditFailed$ = new Subject<number | null>();

  closeCreateEdit(parentId: number | null = null): void {
    this.requestCreateEditClose$.next(parentId);
  }

  failCreateEdit(parentId: number | null = null): void {
    this.requestCreateEditFailed$.next(parentId);
  }

  clearEdit(): void {
    this.requestEdit$.next(null);
  }

  /** Shows the translation in the comment. */
  setTranslation(_comment: Comment, _translation: CommentTranslation): void {
    // No comment is shown yet.
  }

  /** The draft as both hosts send it. */
  convertCommentDataToFormData(draft: CommentDraft): FormData {
    const form = new FormData();
    form.append('content', draft.content);
    for (const name of ['delete_image', 'delete_file', 'parent_comment'] as const) {
      const value = draft[name];
      if (value !== undefined && value !== null) {
        form.append(name, String(value));
      }
    }
    for (const name of ['image', 'file'] as const) {
      const file = draft[name];
      if (file) {
        form.append(name, file, file.name);
      }
    }
    return form;
  }
}
