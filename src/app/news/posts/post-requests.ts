/*
 * Turns each action on a post or comment into one call of the shared `ApiService` and hands its
 * observable back. Nothing is kept here: an answer changes no list until the caller takes it in.
 * Comment calls need an object with the `id` of the post, since the address names post and
 * comment, while the later methods take the bare number. Because the service is injected in a
 * field, a subclass has to be created in an injection context.
 */
import { inject } from '@angular/core';
import { Observable } from 'rxjs';

import { ApiService } from '@core/server/api.service';
import { Comment } from '@comments/comment.model';
import { NewsPost, PostReadInfo, PostReminder, PostTranslation } from '../news.model';

/**
 * Steps in when the argument is left out or undefined, for comments only; post translations have
 * their own rule.
 */
const DEFAULT_LANGUAGE = 'de';

type PostId = Pick<NewsPost, 'id'>;
type CommentId = Pick<Comment, 'id'>;

/** The requests about a post that change nothing in the lists. */
export abstract class PostRequests {
  protected readonly _apiService = inject(ApiService);

  postCommentEdit$({ id }: PostId, comment: CommentId, form: FormData): Observable<Comment> {
    const headers = this._apiService.multipartHeaders();
    return this._apiService.put$(`/news/posts/${id}/comments/${comment.id}/`, form, headers);
  }

  /** Gives the comment as it stands now, marked as deleted. */
  postCommentDelete$({ id }: PostId, comment: CommentId): Observable<Comment> {
    return this._apiService.delete$(`/news/posts/${id}/comments/${comment.id}/`);
  }

  /**
   * The answer holds just these fields, so it has to be merged into the comment that is held and
   * can't replace it.
   */
  postCommentLike$(
    { id }: PostId,
    comment: CommentId,
  ): Observable<Pick<Comment, 'id' | 'parent_comment' | 'likes' | 'user_liked'>> {
    return this._apiService.post$(
      `/news/posts/${id}/comments/${comment.id}/like`,
      new FormData(),
      this._apiService.multipartHeaders(),
    );
  }

  postCommentTranslate$(
    { id }: PostId,
    comment: CommentId,
    language = DEFAULT_LANGUAGE,
  ): Observable<Pick<Comment, 'content'>> {
    return this._apiService.post$(`/news/posts/${id}/comments/${comment.id}/translate`, {
      language,
    });
  }

  /** Translates all comments and answers of the post. */
  postCommentsTranslate$(
    { id }: PostId,
    language = DEFAULT_LANGUAGE,
  ): Observable<readonly Pick<Comment, 'id' | 'content'>[]> {
    return this._apiService.get$(`/news/posts/${id}/comments/translate`, {
      language,
      ignore_preferred: '1',
    });
  }

  /** Without `usePreferred`, the language that the user prefers doesn't count. */
  postTranslation$(
    id: number,
    language: string | null = null,
    usePreferred = true,
  ): Observable<PostTranslation> {
    // Spreading null, an empty string or false adds nothing, so parameters without effect stay out
    // of the address. `postTranslation$(5)` sends none, and `postTranslation$(5, 'fr', false)`
    // sends `language` and `ignore_preferred`.
    return this._apiService.get$(`/news/posts/${id}/translate`, {
      ...(language && { language }),
      ...(!usePreferred && { ignore_preferred: '1' }),
    });
  }

  /** Like `postTranslation$`, for installations that offer a choice of languages. */
  postTranslationExtension$(
    id: number,
    language: string,
    usePreferred = true,
  ): Observable<PostTranslation> {
    // Unlike the GET variant, the flag is sent each time, as a boolean and inverted: `usePreferred
    // = true` becomes `ignore_preferred: false`.
    return this._apiService.post$(`/news/posts/${id}/translate/`, {
      language,
      ignore_preferred: !usePreferred,
    });
  }

  postReadInfo$(id: number): Observable<PostReadInfo> {
    return this._apiService.get$(`/news/posts/${id}/read_info`);
  }

  remindPost$(id: number, reminder: PostReminder): Observable<NewsPost> {
    return this._apiService.post$(`/news/posts/${id}/remind`, reminder);
  }
}
