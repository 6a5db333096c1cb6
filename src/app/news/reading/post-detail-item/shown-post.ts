import { computed, inject, linkedSignal, Signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import {
  catchError,
  distinctUntilChanged,
  EMPTY,
  filter,
  interval,
  map,
  switchAll,
  switchMap,
} from 'rxjs';

import { ReportService } from '@contacts/reports/report.service';
import { orFind } from '@core/server/or-find';
import { Comment } from '@comments/comment.model';
import { MessageService } from '@shell/page/message.service';
import { NewsPost } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';
import { contentOf } from '../../posts/post-content';

const VIDEO_INTERVAL = 5000;

type PostLikes = Pick<NewsPost, 'like_count' | 'user_liked'>;
type Comments = readonly Comment[];

/** A post as it stands on the screen: the server's record with what the reader has done since. */
export class ShownPost {
  private readonly _messageService = inject(MessageService);
  private readonly _newsPostService = inject(NewsPostService);

  private readonly _record = linkedSignal<NewsPost, NewsPost>({
    source: () => this._received(),
    computation: (post, previous) => this._keepOwn(post, previous?.value),
  });
  readonly record = this._record.asReadonly();

  // A reply that was sent before the reader did something knows nothing of it.
  private _likes: PostLikes | null = null;
  private _hasOwnComments = false;

  constructor(private readonly _received: Signal<NewsPost>) {
    this._followBlocks();
    this._followVideo();
  }

  /** Takes over a newer record. */
  refresh(post: NewsPost): void {
    this._record.update((held) => this._keepOwn(post, held));
  }

  /** Likes the post, or takes the like back. It shows at once, however slow the connection is. */
  like(): void {
    const { like_count, user_liked } = this._record();
    const likes = { like_count: like_count + (user_liked ? -1 : 1), user_liked: !user_liked };
    // The reply to an earlier tap would undo a later one.
    const showIfLatest = (reply: PostLikes) => {
      if (this._likes === likes) {
        this._showLikes(reply);
      }
    };
    // After a lost reply, a second try would take back what the first one has done.
    const done$ = this._newsPostService
      .updatePost$(this._record().id)
      .pipe(map((post) => (post.user_liked === likes.user_liked ? post : null)));
    this._showLikes(likes);
    this._newsPostService
      .postLike$(this._record())
      .pipe(orFind<PostLikes>(done$))
      .subscribe({
        next: ({ like_count, user_liked }) => showIfLatest({ like_count, user_liked }),
        error: (error) => {
          showIfLatest({ like_count, user_liked });
          this._messageService.tellFailure(error);
        },
      });
  }

  changeComments(change: (comments: Comments | undefined) => Comments, added = 0): void {
    this._hasOwnComments = true;
    this._record.update((post) => ({
      ...post,
      comments: change(post.comments),
      comments_count: post.comments_count + added,
    }));
  }

  private _showLikes(likes: PostLikes): void {
    this._likes = likes;
    this._record.update((post) => ({ ...post, ...likes }));
  }

  private _keepOwn(post: NewsPost, held: NewsPost | undefined): NewsPost {
    if (held?.id !== post.id) {
      return post;
    }
    const { comments, comments_count } = held;
    return {
      // Not every reply has the comments.
      comments,
      ...post,
      ...(this._hasOwnComments && { comments, comments_count }),
      ...this._likes,
    };
  }

  /** Who was blocked has perhaps written comments. */
  private _followBlocks(): void {
    inject(ReportService)
      .userBlock$.pipe(
        // Not `post$`, which would go on to send its own record, without the reader's later comments.
        switchMap(() =>
          this._newsPostService.updatePost$(this._record().id).pipe(catchError(() => EMPTY)),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((post) => {
        this._hasOwnComments = false;
        this.refresh(post);
      });
  }

  /** Asks for the video again until the server has prepared it; then the post may come out, too. */
  private _followVideo(): void {
    const isPreparing = computed(
      () => contentOf(this._record()).videos?.[0]?.is_transcoded === false,
    );
    toObservable(isPreparing)
      .pipe(
        switchMap((isWaiting) => (isWaiting ? interval(VIDEO_INTERVAL) : EMPTY)),
        map(() => this._newsPostService.post$(this._record().id, true, true)),
        distinctUntilChanged(),
        switchAll(),
        filter((post) => !!post?.videos),
        takeUntilDestroyed(),
      )
      .subscribe((post) => {
        const { comments, comments_count } = this._record();
        this.refresh({ ...(post as NewsPost), comments, comments_count });
      });
  }
}
