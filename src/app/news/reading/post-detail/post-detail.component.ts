import { HttpErrorResponse } from '@angular/common/http';
import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  catchError,
  concat,
  defer,
  EMPTY,
  filter,
  map,
  Observable,
  of,
  retry,
  Subject,
  switchAll,
  throwError,
  timer,
} from 'rxjs';

import { CommentService } from '@comments/comment.service';
import { RoutePaths } from '@core/route-paths';
import { isMissing } from '@core/server/is-missing';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { MessageService } from '@shell/page/message.service';
import { HeaderRightContentDirective } from '@shell/page/slots/header-content.directives';
import { hideNavigation } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { HeaderCloseButtonComponent } from '@shell/widgets/buttons/header/header-close-button.component';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { NewsPost, PostTranslation } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';
import { PostDetailItemComponent } from '../post-detail-item/post-detail-item.component';
import { PostDetailState } from '../post-detail-item/post-detail-state';
import { PostPeekComponent } from '../post-peek/post-peek.component';
import { PostExit } from './post-exit';
import { showPostHeader } from './post-header';
import { PostTurning } from './post-turning';

const CLOSE_BUTTON_DELAY = 250;
const RETRY_DELAY = 5000;

/** Shows a post over the tabs of the news, and leads to its neighbours with a swipe. */
@Component({
  selector: 'zen-base-detail-post',
  imports: [
    HeaderCloseButtonComponent,
    HeaderRightContentDirective,
    LoadingItemComponent,
    PostDetailItemComponent,
    PostPeekComponent,
  ],
  templateUrl: './post-detail.component.html',
  styleUrl: './post-detail.component.scss',
  host: {
    'animate.leave': 'sink-leave',
    '[style.--enter-from]': 'turning.animationParams().enterFrom',
    '[style.--leave-from]': 'turning.animationParams().leaveFrom',
    '[style.--leave-to]': 'turning.animationParams().leaveTo',
    '[style.--easing]': 'turning.animationParams().easing',
  },
})
export class PostDetailComponent {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _commentService = inject(CommentService);
  private readonly _historyRoutingService = inject(HistoryRoutingService);
  private readonly _messageService = inject(MessageService);
  private readonly _newsPostService = inject(NewsPostService);

  /** The post to begin with. */
  readonly intitalPost = input.required<NewsPost>();
  /** The post was opened by its address, so the header leads back to where the user was. */
  readonly backLink = input(false);
  readonly leaveRequest = output<Event | boolean>();
  /** There is something to see, or nothing to wait for. */
  readonly postLoaded = output<boolean>();

  private readonly _post = signal<NewsPost | null>(null);
  /** The post, in a list so that the next one can take its place with a motion. */
  protected readonly posts = computed(() => [this._post() ?? []].flat());
  protected readonly detailState = signal<PostDetailState>('read');
  protected readonly translation = signal<PostTranslation | null>(null);
  /** The next post is on its way, and nothing of it is known yet. */
  protected readonly isWaiting = signal(false);

  private readonly _isSettled = toSignal(timer(CLOSE_BUTTON_DELAY).pipe(map(() => true)));
  /** An editor over the post has a way out of its own. */
  protected readonly showCloseButton = computed(
    () => this._isSettled() && ['read', 'info'].includes(this.detailState()),
  );

  protected readonly fade = SharedAnimations.fadeInOutDelayed;

  private readonly _exit = new PostExit(this.detailState, (event) => this.leave(event));
  protected readonly turning = new PostTurning({
    element: this._element,
    post: this._post,
    canTurn: () => this.detailState() === 'read' && !this._exit.hasUnsentText,
    open: (id, held) => this._open(id, held),
  });
  private readonly _loads$ = new Subject<Observable<NewsPost>>();

  constructor() {
    this._loads$.pipe(switchAll(), takeUntilDestroyed()).subscribe((post) => this._show(post));
    effect(() => {
      const post = this.intitalPost();
      untracked(() => this._open(post.id, post));
    });
    const { postDeleted$, postUpdated$ } = this._newsPostService;
    // What is being loaded was perhaps written before the change.
    postUpdated$
      .pipe(
        // If the user has opened another post while this one was being saved, the other one stays.
        filter(({ id }) => id === this._post()?.id),
        takeUntilDestroyed(),
      )
      .subscribe((post) => this.showSaved(post));
    postDeleted$
      .pipe(
        filter((id) => id === this._post()?.id),
        takeUntilDestroyed(),
      )
      .subscribe((id) => {
        this._forgetWayTo(id);
        this.leave();
        this._messageService.tell('detail_post.post_deleted', 'news_channel');
      });
    showPostHeader(() => {
      const post = this._post();
      return (
        post && {
          post,
          title: this.translation()?.title ?? post.title,
          hasBackLink: this.backLink(),
        }
      );
    });
    hideNavigation();
  }

  protected backClick(event: Event): void {
    event.preventDefault();
    this._exit.request(event);
  }

  /** An edit, or the copy that takes the place of the post. */
  protected showSaved(post: NewsPost): void {
    this._loads$.next(concat(of(post), this._loadComments$(post.id)));
  }

  /** No question here: the message that the author is blocked would take its place. */
  protected leaveUnlessWriting(): void {
    if (!this._exit.hasUnsentText) {
      this.leave();
    }
  }

  /** Asks no more: the user has agreed, or the post is gone. */
  protected leave(event?: Event): void {
    this._commentService.giveUpDrafts();
    this.leaveRequest.emit(event ?? true);
  }

  /** Shows what is known of the post at once, and then what the server says. */
  private _open(id: number, held: NewsPost | undefined): void {
    // A record may be no more than a reference.
    if (held?.title !== undefined) {
      this._show(held);
    } else {
      this.isWaiting.set(!!this._post());
    }
    this._loads$.next(this._load$(id));
  }

  private _load$(id: number): Observable<NewsPost> {
    const isShown = () => this._post()?.id === id;
    return this._newsPostService.updatePost$(id).pipe(
      // It comes with its comments; where they are left out, there are none yet.
      map((post) => (isShown() && this._post()?.comments ? post : { comments: [], ...post })),
      retry({
        // Without a connection, the reader goes on with what is there.
        delay: (error: HttpErrorResponse) =>
          isShown() && !isMissing(error) ? timer(RETRY_DELAY) : throwError(() => error),
      }),
      catchError((error: HttpErrorResponse) => {
        if (isMissing(error)) {
          this._forgetWayTo(id);
        }
        this._fail(!this._post() || isShown());
        return EMPTY;
      }),
    );
  }

  /** Only a post that is fetched alone has its comments for sure. */
  private _loadComments$(id: number): Observable<NewsPost> {
    return defer(() => (this._post()?.comments ? EMPTY : this._load$(id)));
  }

  /** Drops the steps of "back" into a post that is gone, and the one that would lead out of it. */
  private _forgetWayTo(id: number): void {
    this._historyRoutingService.addHistoryIgnoreRoute(`/${RoutePaths.newsPostDetail}/${id}`);
    this._historyRoutingService.dropStepTo('/');
  }

  private _show(post: NewsPost): void {
    const held = this._post();
    this.isWaiting.set(false);
    if (held?.id === post.id) {
      // Not every reply names the neighbours.
      const { next_post_id, prev_post_id } = held;
      this._post.set({ next_post_id, prev_post_id, ...post });
    } else {
      this.turning.handOver();
      this.translation.set(null);
      this._post.set(post);
    }
    this.postLoaded.emit(true);
  }

  private _fail(isLost: boolean): void {
    this.isWaiting.set(false);
    this.postLoaded.emit(true);
    if (isLost) {
      this.leave();
    }
    // Told last, because leaving may open a page, which closes a message.
    this._messageService.tellProblem();
  }
}
