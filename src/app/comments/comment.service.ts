import { computed, inject, Service, Signal, signal } from '@angular/core';
import { BehaviorSubject, Observable, Subject } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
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
  /** The same for the composer that edits the comment of that id. */
  readonly requestEditFailed$ = new Subject<number>();
  /** The one comment whose options are open. */
  readonly commentActiveOptions$ = new BehaviorSubject<Comment | null>(null);

  private readonly _composers = signal<readonly Signal<boolean>[]>([]);
  /** Some composer holds what the server doesn't have yet. */
  readonly hasUnsentDraft = computed(() => this._composers().some((isChanged) => isChanged()));

  private readonly _translations = new Map<number, BehaviorSubject<CommentTranslation | null>>();

  constructor() {
    inject(AuthService).logout$.subscribe(() => this._translations.clear());
  }

  get commentActiveOptions(): Comment | null {
    return this.commentActiveOptions$.value;
  }

  set commentActiveOptions(comment: Comment | null) {
    this.commentActiveOptions$.next(comment);
  }

  showOptions(comment: Comment): void {
    this.commentActiveOptions = comment;
  }

  clearOptions(): void {
    this.commentActiveOptions = null;
  }

  /** Counts a composer in `hasUnsentDraft`, until the function that it gives is called. */
  watchDraft(isChanged: Signal<boolean>): () => void {
    this._composers.update((composers) => [...composers, isChanged]);
    return () => this._composers.update((all) => all.filter((other) => other !== isChanged));
  }

  /** The user has agreed to lose what the composers hold. */
  giveUpDrafts(): void {
    this._composers.set([]);
  }

  closeCreateEdit(parentId: number | null = null): void {
    this.requestCreateEditClose$.next(parentId);
  }

  failCreateEdit(parentId: number | null = null): void {
    this.requestCreateEditFailed$.next(parentId);
  }

  requestEdit(comment: Comment): void {
    this.requestEdit$.next(comment);
  }

  clearEdit(): void {
    this.requestEdit$.next(null);
  }

  requestDelete(comment: Comment): void {
    this.requestDelete$.next(comment);
  }

  requestTranslate(comment: Comment, target = 'de'): void {
    this.requestTranslate$.next({ comment, target });
  }

  /** What is shown in place of the comment's text; null for the text itself. */
  translation$({ id }: Pick<Comment, 'id'>): Observable<CommentTranslation | null> {
    const translation$ =
      this._translations.get(id) ?? new BehaviorSubject<CommentTranslation | null>(null);
    this._translations.set(id, translation$);
    return translation$;
  }

  /** Only for a comment that is shown. The first translation into a language stays. */
  setTranslation({ id }: Pick<Comment, 'id'>, translation: CommentTranslation): void {
    const translation$ = this._translations.get(id);
    const shown = translation$?.value;
    translation$?.next(shown?.language === translation.language ? shown : translation);
  }

  clearTranslation({ id }: Pick<Comment, 'id'>): void {
    this._translations.get(id)?.next(null);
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
