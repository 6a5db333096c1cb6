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
  TemplateRef,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, merge } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { RoutePaths } from '@core/route-paths';
import { CommentService } from '@news-compose/comments/comment.service';
import { CommentCreateEditComponent } from '@news-compose/comments/comment-create-edit/comment-create-edit.component';
import { Dialog, DialogButton } from '@shell/frame/header/header.model';
import { HeaderService } from '@shell/frame/header/header.service';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { NavigationService } from '@shell/frame/navigation/navigation.service';
import { LazyPart } from '@shell/page/lazy-part';
import { SharedAnimations } from '@shell/shared-animations';
import { NewsPost, PostTranslation } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';
import { PostReadComponent } from '../content/post-read/post-read.component';
import { DetailPostEditBarComponent } from '../detail-post-edit-bar/detail-post-edit-bar.component';
import { PostPanelsComponent } from '../post-panels/post-panels.component';
import { showHeaderPiece } from './header-piece';
import { PostComments } from './post-comments';
import { PostDetailState } from './post-detail-state';
import { PostTranslator } from './post-translator';
import { ShownPost } from './shown-post';

/** One post with everything that can be done to it: reading it, and what lies over it meanwhile. */
@Component({
  selector: 'zen-base-detail-post-item',
  imports: [
    CommentCreateEditComponent,
    DetailPostEditBarComponent,
    PostPanelsComponent,
    PostReadComponent,
  ],
  templateUrl: './post-detail-item.component.html',
  styleUrl: './post-detail-item.component.scss',
})
export class PostDetailItemComponent {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _headerService = inject(HeaderService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly post = input.required<NewsPost>();
  readonly requestClose = output<boolean>();
  readonly stateChange = output<PostDetailState>();
  readonly translationChange = output<PostTranslation | null>();

  protected readonly shownPost = new ShownPost(this.post);
  protected readonly shown = this.shownPost.record;
  protected readonly comments = new PostComments(this.shownPost);
  protected readonly translator = new PostTranslator(this.shown);

  protected readonly panels = new LazyPart(() => import('../post-panels/post-panels.component'));
  protected readonly states = PostDetailState;
  protected readonly state = signal<PostDetailState>('read');
  /** How the post moves when something takes its place, and when it comes back. */
  protected readonly motion = linkedSignal<PostDetailState, string>({
    source: this.state,
    computation: (state, previous) =>
      previous ? (state === 'read' ? 'read-enter' : 'read-leave') : '',
  });
  protected readonly fade = SharedAnimations.fadeInOut;

  private readonly _editBar = viewChild.required<TemplateRef<unknown>>('editBar');
  private readonly _commentDialog = viewChild.required<TemplateRef<unknown>>('commentDialog');

  constructor() {
    const isReading = computed(() => this.state() === 'read');
    showHeaderPiece(
      this._headerService.zLowerContent$,
      computed(() => (isReading() && this.shown().permission_edit ? this._editBar() : null)),
    );
    showHeaderPiece(
      this._headerService.customDialogContent$,
      computed(() => (isReading() ? this._commentDialog() : null)),
    );
    this.translator.start();
    effect(() => this.translationChange.emit(this.translator.translation()));
    const location = inject(Location);
    // The address names the post that is shown, also after a swipe.
    effect(() => location.replaceState(`/${RoutePaths.newsPostDetail}/${this.post().id}`));

    this._headerService.dialogClicked$
      .pipe(takeUntilDestroyed())
      .subscribe(({ key }) => this._answer(key));
    merge(
      this._newsPostService.postUpdated$,
      // The editors answer the header's back link themselves.
      this._headerService.backClickEvent$.pipe(filter(() => this.state() === 'info')),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.show('read'));
    this._leaveInOrder();
  }

  protected show(state: PostDetailState): void {
    this._element.querySelectorAll('video').forEach((video) => video.pause());
    this.state.set(state);
    this.stateChange.emit(state);
    if (state !== 'read') {
      this.panels.load().catch(() => this._returnFrom(state));
    }
  }

  /** Asks whether the post is to go. */
  protected delete(): void {
    this._headerService.dialog$.next(
      new Dialog(this._translatePipe.transform('delete_confirmation_dialog', 'news_channel'), [
        new DialogButton('post_dialog_close', this._translatePipe.transform('no'), 'dark'),
        new DialogButton(this._deleteKey, this._translatePipe.transform('yes')),
      ]),
    );
  }

  /** Without a connection, what was asked for may not be there. */
  private _returnFrom(state: PostDetailState): void {
    if (this.state() === state) {
      const text = this._translatePipe.transform('something_wrong');
      this._headerService.dialog$.next(new Dialog(text, null, true, true));
      this.show('read');
    }
  }

  private get _deleteKey(): string {
    return `post_dialog_delete_confirm_${this.post().id}`;
  }

  private _answer(key: string): void {
    if (key === 'post_dialog_close') {
      this._headerService.dialog$.next(null);
    } else if (key === this._deleteKey) {
      // The question stays until the post is gone.
      this._newsPostService.postDelete(this.shown());
    }
  }

  private _leaveInOrder(): void {
    const commentService = inject(CommentService);
    const historyRoutingService = inject(HistoryRoutingService);
    const navigationService = inject(NavigationService);
    let isRouteBack = false;
    historyRoutingService.historyBack$
      .pipe(takeUntilDestroyed())
      .subscribe((isBack) => (isRouteBack = isBack));
    inject(DestroyRef).onDestroy(() => {
      navigationService.clearContents();
      if (this.comments.commentEdit()) {
        commentService.clearEdit();
      }
      if (!isRouteBack) {
        const route = `${RoutePaths.newsPostDetail}/${this.post().id}`;
        historyRoutingService.addHistoryRoutingItem({ route }, true);
      }
    });
  }
}
