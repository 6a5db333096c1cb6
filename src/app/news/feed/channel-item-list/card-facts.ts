/*
 * Gathers what several services know about posts and answers for one post at a time. Each list
 * becomes a map in a signal, so a template that asks for a post is drawn again when that list
 * changes. An instance must be created where `inject` works, such as in a field of a component.
 */
import { computed, inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { BehaviorSubject } from 'rxjs';

import { Favorite } from '../../favorites/favorite.model';
import { FavoriteService } from '../../favorites/favorite.service';
import { NewsPost, PostTranslationTitle } from '../../news.model';
import { NewsPostUnreadService } from '../../posts/lists/news-post-unread.service';
import { NewsPostService } from '../../posts/news-post.service';
import { TitleLanguageService } from '../../posts/titles/title-language.service';

/** What the card of a post shows besides the post itself. */
export class CardFacts {
  /**
   * Must stay above the maps, whose initialisers read it.
   */
  private readonly _newsPostService = inject(NewsPostService);

  readonly postTranslationLanguage = inject(TitleLanguageService).language;

  private readonly _comments = byId(
    this._newsPostService.postCommentsCountTotal$,
    ({ post_id }) => post_id,
  );
  private readonly _likes = byId(
    this._newsPostService.postLikeCountTotal$,
    ({ post_id }) => post_id,
  );
  private readonly _titles = byId(this._newsPostService.postTranslationTitles$, ({ id }) => id);
  private readonly _unread = byId(inject(NewsPostUnreadService).unread$, ({ id }) => id);
  /**
   * Favourites of another kind share the key null, which no post asks for.
   */
  private readonly _favorites = byId(
    inject(FavoriteService).favorites$,
    ({ favorite_obj_type, favorite_obj_id }) =>
      favorite_obj_type === 'post' ? favorite_obj_id : null,
  );

  isRead({ id }: NewsPost): boolean {
    // What is not listed as unread counts as read, even before that list has come.
    return !this._unread().has(id);
  }

  postCommentCount({ id, comments_count }: NewsPost): number {
    // With `??`, a known total of 0 still wins over a count of 5 in the post.
    return this._comments().get(id)?.comments_count ?? comments_count;
  }

  postLikeCount({ id, like_count }: NewsPost): number {
    return this._likes().get(id)?.like_count ?? like_count;
  }

  getFavoritePostItem({ id }: NewsPost): Favorite | null {
    return this._favorites().get(id) ?? null;
  }

  /** For a post that shares another one, the title of that one. */
  getPostTranslationTitle({ id, post_type, share_post }: NewsPost): PostTranslationTitle | null {
    // Post 12 that shares post 7 gives 7; if the shared post is missing, it gives 12.
    const titleId = (post_type === 'sharing' && share_post?.id) || id;
    return this._titles().get(titleId) ?? null;
  }
}

/** Follows a list and finds its records by the id of their post. */
function byId<T>(
  list$: BehaviorSubject<readonly T[]>,
  idOf: (record: T) => number | null,
): Signal<ReadonlyMap<number | null, T>> {
  const list = toSignal(list$, { requireSync: true });
  // Built once for each new list, not for each card. If two records have the same key, the later
  // one wins.
  return computed(() => new Map(list().map((record) => [idOf(record), record])));
}
