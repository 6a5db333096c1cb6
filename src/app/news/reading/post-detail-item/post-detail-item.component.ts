/*
 * Shows one post and switches between reading it and the panels for editing, cloning, information
 * and sharing. The received post goes into a `ShownPost`, whose record feeds the colour, the
 * comments and the translator, so all of them see the reader's own changes. Each switch goes
 * through `show`, which pauses videos, tells the parent and fetches the panels' code when needed.
 * On destruction the post is noted in the history, unless the reader is going back.
 */
import { Location } from '@angular/common';
import {
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';

import { RoutePaths } from '@core/route-paths';
import { CommentDialogsComponent } from '@comments/host/comment-dialogs.component';
import { HeaderService } from '@shell/frame/header/header.service';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { LazyPart } from '@shell/page/lazy-part';
import { Question } from '@shell/page/question';
import { NewsPost, PostTranslation } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';
import { colorOf } from '../../posts/post-content';
import { PostReadComponent } from '../content/post-read/post-read.component';
import { DetailPostEditBarComponent } from '../detail-post-edit-bar/detail-post-edit-bar.component';
import { PostPanelsComponent } from '../post-panels/post-panels.component';
import { hostPostComments } from './post-comments';
import { PostDetailState } from './post-detail-state';
import { PostTranslator } from './post-translator';
import { ShownPost } from './shown-post';

/** One post with everything that can be done to it: reading it, and what lies over it meanwhile. */
@Component({
  selector: 'zen-base-detail-post-item',
  imports: [
    CommentDialogsComponent,
    DetailPostEditBarComponent,
    PostPanelsComponent,
    PostReadComponent,
  ],
  templateUrl: './post-detail-item.component.html',
  styleUrl: './post-detail-item.component.scss',
})
export class PostDetailItemComponent {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _newsPostService = inject(NewsPostService);

  readonly post = input.required<NewsPost>();
  readonly requestClose = output<boolean>();
  readonly stateChange = output<PostDetailState>();
  readonly copied = output<NewsPost>();
  readonly translationChange = output<PostTranslation | null>();

  /**
   * Initializers run from top to bottom, and the fields below are built from this one, so it has
   * to come first. The input is handed over as a signal and not read here, since a required input
   * has no value yet during construction.
   */
  protected readonly shownPost = new ShownPost(this.post);
  protected readonly shown = this.shownPost.record;
  protected readonly color = computed(() => colorOf(this.shown()));
  protected readonly comments = hostPostComments(this.shownPost);
  protected readonly translator = new PostTranslator(this.shown);

  protected readonly panels = new LazyPart(() => import('../post-panels/post-panels.component'));
  protected readonly states = PostDetailState;
  protected readonly state = signal<PostDetailState>('read');
  /** How the post moves when something takes its place, and when it comes back. */
  protected readonly motion = linkedSignal<PostDetailState, string>({
    source: this.state,
    // There is no previous value at the first computation, so a post that has just opened doesn't
    // move. From 'read' to 'info' gives 'read-leave-aside', and the way back 'read-enter'.
    computation: (state, previous) =>
      previous ? (state === 'read' ? 'read-enter' : 'read-leave-aside') : '',
  });
  private readonly _question = new Question();

  constructor() {
    // `start` creates effects and therefore needs the injection context of the constructor.
    this.translator.start();
    effect(() => this.translationChange.emit(this.translator.translation()));
    const location = inject(Location);
    // The address names the post that is shown, also after a swipe.
    effect(() => location.replaceState(`/${RoutePaths.newsPostDetail}/${this.post().id}`));

    inject(HeaderService)
      .backClickEvent$.pipe(
        // The editors answer the header's back link themselves.
        filter(() => this.state() === 'info'),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.show('read'));
    this._leaveInOrder();
  }

  protected show(state: PostDetailState): void {
    // Pauses on every switch, also on the way back to reading; else a video would play on behind a
    // panel.
    this._element.querySelectorAll('video').forEach((video) => video.pause());
    this.state.set(state);
    this.stateChange.emit(state);
    if (state !== 'read') {
      // The state has changed already while the code is still loading, so a failed load has to
      // take it back.
      void this.panels.loadOrTell().then((isLoaded) => isLoaded || this._returnFrom(state));
    }
  }

  protected close(saved: NewsPost | undefined): void {
    this.show('read');
    // An edited post keeps its id and needs no more than the return to reading. If post 7 is open
    // and 12 was saved, the parent is told of the copy. Without a saved post, the panel just
    // closes.
    if (saved && saved.id !== this.post().id) {
      this.copied.emit(saved);
    }
  }

  /** Asks whether the post is to go. */
  protected delete(): void {
    this._question
      // The question stays until a message says what became of the post.
      .confirm$('delete_confirmation_dialog', 'news_channel', [], {
        startsWithNo: true,
        staysOpen: true,
      })
      .subscribe(() => this._newsPostService.postDelete(this.shown()));
  }

  /** Shows the post again if the code of a panel couldn't be fetched. */
  private _returnFrom(state: PostDetailState): void {
    // The reader may have moved on during the loading: a failure for 'info' mustn't close 'edit'.
    if (this.state() === state) {
      this.show('read');
    }
  }

  /**
   * Has to be called from the constructor, because `inject` and `takeUntilDestroyed` without an
   * argument work only in an injection context.
   */
  private _leaveInOrder(): void {
    const historyRoutingService = inject(HistoryRoutingService);
    let isRouteBack = false;
    historyRoutingService.historyBack$
      .pipe(takeUntilDestroyed())
      .subscribe((isBack) => (isRouteBack = isBack));
    inject(DestroyRef).onDestroy(() => {
      // The latest value of `historyBack$` decides; going back must not add the post that is being
      // left. The id is read only now, so after a swipe the route names the last post shown.
      if (!isRouteBack) {
        const route = `${RoutePaths.newsPostDetail}/${this.post().id}`;
        historyRoutingService.addHistoryRoutingItem({ route }, true);
      }
    });
  }
}
