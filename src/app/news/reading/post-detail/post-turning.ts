import { DestroyRef, inject, Signal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, Subscription, take, timer } from 'rxjs';

import { ScrollService } from '@shell/touch/scroll.service';
import { SwipeDirection } from '@shell/touch/swipe.directive';
import { NewsPost } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';
import { PageStep, PostNeighbours } from './post-neighbours';
import { PostSwitchAnimationParams, SwitchAnimation } from './post-switch-animation';
import { ThumbDrag } from './thumb-drag';

/** As long as one post gives way to the other. */
const SWITCH_TIME = 300;

const SwipeDirectionNames: Partial<Record<number, PageStep>> = {
  [SwipeDirection.left]: 'prev',
  [SwipeDirection.right]: 'next',
};

/** The pager whose posts are turned. */
interface Pager {
  readonly element: HTMLElement;
  readonly post: Signal<NewsPost | null>;
  /** Nothing lies over the post, and nothing would be lost with it. */
  canTurn(): boolean;
  open(id: number, held: NewsPost | undefined): void;
}

/** Leads from a post to its neighbours, with a swipe or a long drag. */
export class PostTurning {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _newsPostService = inject(NewsPostService);

  readonly animationParams = signal<SwitchAnimation>(PostSwitchAnimationParams.initial);
  /** The neighbour that the thumb brings in sight. */
  readonly peek = signal<{ readonly post: NewsPost; readonly step: PageStep } | null>(null);
  readonly isLoadingOlder = signal(false);

  private readonly _neighbours = new PostNeighbours();
  private readonly _thumbDrag: ThumbDrag;
  private _isSwitching = false;
  private _olderPosts = Subscription.EMPTY;

  constructor(private readonly _pager: Pager) {
    this._thumbDrag = new ThumbDrag(_pager.element, {
      canDrag: (event) => this._canTurn(event),
      reveal: (step) => this._reveal(step),
      conceal: () => this.peek.set(null),
      turn: (step) => this._turn(step),
    });
    inject(ScrollService)
      .swipe$.pipe(takeUntilDestroyed())
      .subscribe(({ direction, srcEvent }) => {
        const step = SwipeDirectionNames[direction];
        if (step && this._canTurn(srcEvent)) {
          this._turn(step);
        }
      });
  }

  /** Another post takes the place of the one that was shown. */
  handOver(): void {
    this._thumbDrag.handOver();
    this.peek.set(null);
  }

  private _canTurn(event: Event | undefined): boolean {
    // In a field or on a video, the finger may be selecting text or seeking. Nor does the post turn
    // while some of its text is selected.
    const target = event?.target;
    const isInField = target instanceof Element && !!target.closest('input, textarea, video');
    return !this._isSwitching && !isInField && !getSelection()?.toString() && this._pager.canTurn();
  }

  private _reveal(step: PageStep): boolean {
    const id = this._find(step);
    const post = typeof id === 'number' ? this._neighbours.held(id) : undefined;
    this.peek.set(post ? { post, step } : null);
    return !!id;
  }

  private _turn(step: PageStep): void {
    const id = this._find(step);
    if (id === 'older') {
      this._turnWhenLoaded();
    } else if (id) {
      this._open(id, step);
    }
  }

  private _find(step: PageStep): number | 'older' | null {
    const post = this._pager.post();
    return post && this._neighbours.find(post, step);
  }

  private _open(id: number, step: PageStep): void {
    this.animationParams.set(PostSwitchAnimationParams[step]);
    this._isSwitching = true;
    timer(SWITCH_TIME).subscribe(() => (this._isSwitching = false));
    this._pager.open(id, this._neighbours.held(id));
  }

  /** Goes on below the last post of the feed once there is more, if the reader still waits for it. */
  private _turnWhenLoaded(): void {
    const lastId = this._pager.post()?.id;
    this.isLoadingOlder.set(true);
    this._olderPosts.unsubscribe();
    this._olderPosts = this._newsPostService.postsOlderLoaded$
      .pipe(
        filter(({ channelId }) => channelId === null),
        take(1),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe(() => {
        this.isLoadingOlder.set(false);
        const id = this._find('prev');
        if (typeof id === 'number' && this._pager.post()?.id === lastId && this._pager.canTurn()) {
          this._open(id, 'prev');
        }
      });
    this._newsPostService.requestPostsOlder();
  }
}
