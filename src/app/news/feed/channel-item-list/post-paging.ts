import { inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  defer,
  delay,
  EMPTY,
  exhaustMap,
  filter,
  map,
  merge,
  Observable,
  Subject,
  take,
  timer,
} from 'rxjs';

import { CurrentChannel } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';

/** The spinner turns at least so long that one sees what happened. */
const SPINNER_TIME = 800;

/** Asks for newer and for older posts, each once at a time, and knows what is under way. */
export class PostPaging {
  private readonly _newsPostService = inject(NewsPostService);

  /** Newer posts are on their way because the user asked for them. */
  readonly loading = signal(false);
  /** Older posts are on their way. */
  readonly isScrollRequested = signal(false);

  private readonly _refresh$ = new Subject<void>();

  constructor(private readonly _tab: () => CurrentChannel) {
    this._refresh$
      .pipe(
        exhaustMap(() => this._newer$()),
        takeUntilDestroyed(),
      )
      .subscribe((isLoading) => this.loading.set(isLoading));
    this._newsPostService.postsOlderLoaded$
      .pipe(
        filter(({ channelId }) => channelId === (this._tab().channel?.id ?? null)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.isScrollRequested.set(false));
  }

  loadNewer(): void {
    if (!this.isScrollRequested()) {
      this._refresh$.next();
    }
  }

  /** Only the feed and the channels come in pages. */
  loadOlder(): void {
    const { type, channel } = this._tab();
    if (this.isScrollRequested() || (type !== 'all' && !channel)) {
      return;
    }
    // First, because the end is told at once when there are no older posts.
    this.isScrollRequested.set(true);
    if (channel) {
      this._newsPostService.requestChannelPostsOlder(channel.id);
    } else {
      this._newsPostService.requestPostsOlder();
    }
  }

  /** Delivers whether the spinner turns. */
  private _newer$(): Observable<boolean> {
    const request$ = defer(() => {
      this._newsPostService.requestPostsNewer();
      return EMPTY;
    });
    return merge(
      timer(1).pipe(map(() => true)),
      this._newsPostService.postsNewerLoaded$.pipe(
        take(1),
        delay(SPINNER_TIME),
        map(() => false),
      ),
      request$,
    );
  }
}
