/*
 * Passes new, copied and shared posts through one `SendOnce`, together with what it takes to
 * recognise a post that has already arrived. Each public method builds its request and its own
 * comparison; `_sendNew$` adds the checks of author and channel, the posts known beforehand and a
 * way to fetch the newest ones. The class must be created in an injection context, because its
 * fields call `inject`.
 */
import { inject } from '@angular/core';
import { defer, forkJoin, map, Observable } from 'rxjs';

import { ProfileService } from '@core/account/profile.service';
import { ApiService } from '@core/server/api.service';
import { saysTheSame, SendOnce } from '@core/server/send-once';
import { NewsPost } from '../news.model';
import { NewsPostUnpublishedService } from '../posts/lists/news-post-unpublished.service';
import { NewsPostService } from '../posts/news-post.service';
import { plainTitle } from '../posts/titles/plain-title.pipe';

/**
 * Taken from the service's second parameter, so it follows that signature.
 */
type Fields = Parameters<NewsPostService['createPostSharing$']>[1];

/** The files of a post, and how a form names those that are new and those that go. */
const FILES = [
  ['images', 'images', 'images_remove'],
  ['videos', 'video_originals', 'videos_remove'],
  ['attachements', 'attachements', 'attachements_remove'],
] as const;

/** Sends the new post of one editor, which doesn't arrive twice. */
export class PostDelivery {
  private readonly _apiService = inject(ApiService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _profileService = inject(ProfileService);
  private readonly _unpublishedService = inject(NewsPostUnpublishedService);

  private readonly _sendOnce = new SendOnce<NewsPost>();

  create$(body: FormData): Observable<NewsPost> {
    const request$ = this._newsPostService.createPost$(body);
    // Form data holds text, so "12" has to become 12 for the strict comparison with
    // `post.channel`.
    return this._sendNew$(request$, Number(body.get('channel')), (post) => holds(post, body));
  }

  /**
   * The source has two uses: it counts as known, so it can't pass for its own copy, and its files
   * are the base from which `holds` counts. The copy is adopted by `takeSaved` instead of the
   * default `takeNew`.
   */
  copy$(source: NewsPost, body: FormData): Observable<NewsPost> {
    const request$ = this._newsPostService.postCopy$(source, body);
    return this._sendNew$(
      request$,
      Number(body.get('channel')),
      (post) => holds(post, body, source),
      (copy) => this._newsPostService.takeSaved(copy),
      source,
    );
  }

  /**
   * Compares the id of the shared post and the title; there are no files to count.
   */
  share$(shared: NewsPost, fields: Fields): Observable<NewsPost> {
    const request$ = this._newsPostService.createPostSharing$(shared, fields);
    return this._sendNew$(
      request$,
      Number(fields.channel),
      ({ share_post, title }) =>
        share_post?.id === shared.id && saysTheSame(plainTitle(title), fields.title),
    );
  }

  private _sendNew$(
    request$: Observable<NewsPost>,
    channel: number,
    isSame: (post: NewsPost) => boolean,
    adopt = (post: NewsPost) => this._newsPostService.takeNew(post),
    source?: NewsPost,
  ): Observable<NewsPost> {
    const ownId = this._profileService.account$.value?.id;
    // Read when the method is called, not on subscription, so it shows the feed as it was before
    // the request.
    const posts = this._newsPostService.posts$.value;
    return this._sendOnce.send$({
      request$,
      newest$: this._newest$(channel),
      // The feed lacks those that aren't out yet.
      known: [...posts, ...this._unpublishedService.unpublished$.value, ...[source ?? []].flat()],
      isUpToDate: posts.length > 0,
      isSame: (post) => post.owner_info?.id === ownId && post.channel === channel && isSame(post),
      adopt,
    });
  }

  /** The newest posts of a channel, and those of the user that aren't out yet. */
  private _newest$(channel: number): Observable<readonly NewsPost[]> {
    // `defer` makes both calls anew for each subscription. `forkJoin` emits once both have
    // completed, and fails if either fails.
    return defer(() =>
      forkJoin([
        this._apiService.get$<{ readonly posts: readonly NewsPost[] }>(`/news/channels/${channel}`),
        this._apiService.get$<readonly NewsPost[]>('/news/posts/unpublished_posts'),
      ]),
    ).pipe(map(([{ posts }, unpublished]) => [...posts, ...unpublished]));
  }
}

/** Whether the post has the words that were sent, and as many files. */
function holds(post: NewsPost, body: FormData, before?: NewsPost): boolean {
  const textOf = (name: string) => body.get(name) as string;
  // Reads both ways of sending ids: one JSON array, as "[2,4]", or one entry per id, as "5".
  // `flatMap` turns either into a flat list.
  const removedFrom = (name: string) =>
    body.getAll(name).flatMap((ids) => JSON.parse(ids as string) as number | readonly number[]);
  return (
    saysTheSame(plainTitle(post.title), textOf('title')) &&
    saysTheSame(post.content_raw, textOf('content')) &&
    FILES.every(([name, added, removed]) => {
      // Four images before, two removed and two uploaded give 4 - 2 + 2 = 4 expected. A cropped
      // image counts on both sides, so it doesn't shift the sum. Without `before` only the uploads
      // count.
      const kept = (before?.[name]?.length ?? 0) - removedFrom(removed).length;
      return (post[name]?.length ?? 0) === kept + body.getAll(added).length;
    })
  );
}
