import { Location } from '@angular/common';
import { DestroyRef, inject, Signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationError, Router } from '@angular/router';
import { filter, of, switchMap, take, timer } from 'rxjs';

import { CommentService } from '@comments/comment.service';
import { HeaderService } from '@shell/frame/header/header.service';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { Question } from '@shell/page/question';
import { PostDetailState } from '../post-detail-item/post-detail-state';

/** By then the browser has begun to go back, if there was anything to go back to. */
const BACK_TIME = 500;

/** The ways out of a post. None of them gives up what somebody is writing without a question. */
export class PostExit {
  private readonly _commentService = inject(CommentService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _headerService = inject(HeaderService);
  private readonly _historyRoutingService = inject(HistoryRoutingService);
  private readonly _location = inject(Location);
  private readonly _router = inject(Router);

  private readonly _question = new Question();

  constructor(
    private readonly _state: Signal<PostDetailState>,
    private readonly _leave: (event?: Event) => void,
  ) {
    this._headerService.backClickEvent$
      .pipe(
        // An editor over the post has a way back of its own.
        filter(() => this._state() === 'read'),
        takeUntilDestroyed(),
      )
      .subscribe(() => (this.hasUnsentText ? this.request() : this._goBack()));
    this._historyRoutingService.historyBack$
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._followBackButton());
  }

  /** A comment was begun and not sent. */
  get hasUnsentText(): boolean {
    return this._commentService.hasUnsentDraft();
  }

  request(event?: Event): void {
    if (!this.hasUnsentText) {
      this._leave(event);
      return;
    }
    this._question
      .confirm$('create_post.dialog_cancel', 'news_channel', [], { startsWithNo: true })
      .subscribe(() => this._leave());
  }

  /** Leads to where the user came from, or to the tabs when the app began with this post. */
  private _goBack(): void {
    if (this._router.currentNavigation()) {
      return;
    }
    this._location.back();
    // The code of the page before may take its time, or not come.
    const failed$ = this._router.events.pipe(filter((event) => event instanceof NavigationError));
    timer(BACK_TIME)
      .pipe(
        switchMap(() => (this._router.currentNavigation() ? failed$ : of(null))),
        take(1),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe(() => this._leave());
  }

  /** The back button of an Android phone. What lies over the post goes first. */
  private _followBackButton(): void {
    const isReading = this._state() === 'read';
    if (isReading && !this.hasUnsentText) {
      this._leave();
      return;
    }
    // The button has used up the step that leads out of the post.
    this._historyRoutingService.addHistoryRoutingItem({ route: '/' });
    if (isReading) {
      this.request();
    } else {
      const event = new Event('back', { cancelable: true });
      const { backClickEvent$, headerData } = this._headerService;
      backClickEvent$.next({ event, headerData });
    }
  }
}
