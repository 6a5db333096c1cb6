import { Location } from '@angular/common';
import {
  afterNextRender,
  Component,
  DestroyRef,
  effect,
  inject,
  signal,
  TemplateRef,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { defer, delay, filter, map, merge, Subscription, take, tap, timer } from 'rxjs';

import { SettingsService } from '../../core/settings.service';
import { SharedAnimations } from '../../core/shared-animations';
import { TranslatePipe } from '../../core/translate.pipe';
import { Dialog } from '../../shell/header.model';
import { HeaderService } from '../../shell/header.service';
import { HistoryRoutingService } from '../../shell/history-routing.service';
import { LoadingItemComponent } from '../../shell/loading-item/loading-item.component';
import { ChannelBarComponent } from '../channel-bar/channel-bar.component';
import { ChannelMenuComponent } from '../channel-menu/channel-menu.component';
import type { MenuState } from '../channel-panels/channel-panels.component';
import { ChannelTabsComponent } from '../channel-tabs/channel-tabs.component';
import { CreatePostButtonComponent } from '../create-post-button/create-post-button.component';
import { LazyPart } from '../lazy-part';
import { NewsChannelService } from '../news-channel.service';
import { NewsPostService } from '../news-post.service';
import { CHANNEL_ALL, NewsPost } from '../news.model';
import { PostDetailComponent } from '../post-detail/post-detail.component';
import { showNewCards } from './show-new-cards';

/** Until the post knows how to leave. */
const LEAVE_DELAY = 50;
const ICON_DELAY = 450;

/** The news of all channels: the start page. */
@Component({
  selector: 'zen-base-channel',
  imports: [
    ChannelBarComponent,
    ChannelMenuComponent,
    ChannelTabsComponent,
    CreatePostButtonComponent,
    LoadingItemComponent,
    PostDetailComponent,
  ],
  providers: [TranslatePipe],
  templateUrl: './channel.component.html',
  styleUrl: './channel.component.scss',
})
export class ChannelComponent {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _headerService = inject(HeaderService);
  private readonly _historyRoutingService = inject(HistoryRoutingService);
  private readonly _location = inject(Location);
  private readonly _newsChannelService = inject(NewsChannelService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _settingsService = inject(SettingsService);
  private readonly _translatePipe = inject(TranslatePipe);

  private readonly _headerContent = viewChild.required<TemplateRef<unknown>>('headerContent');

  protected readonly menuState = signal<MenuState>(null);
  protected readonly showMenu = signal(false);

  protected readonly detail = new LazyPart(() => import('../post-detail/post-detail.component'));
  protected readonly postDetail = signal<NewsPost | null>(null);
  protected readonly postDetailBacklink = signal(false);
  protected readonly postDetailLoading = signal(false);
  /** The post lies over the tabs. They stay in sight until it has been loaded. */
  protected readonly hideChannels = signal(false);
  protected readonly fade = SharedAnimations.fadeInOutSpinner;

  private _request = Subscription.EMPTY;
  private _leaving = Subscription.EMPTY;

  constructor() {
    this._headerService.headerData$.next(null);
    this._newsChannelService.update();
    showNewCards();
    effect(() => {
      this._settingsService.backgroundColor = this.hideChannels() ? '#ffffff' : '#ededed';
    });
    afterNextRender(() => {
      this._headerService.setAdditionalContent(this._headerContent());
      this.showMenu.set(!this.postDetail());
    });
    inject(ActivatedRoute)
      .paramMap.pipe(
        map((parameters) => Number(parameters.get('id'))),
        filter(Boolean),
        takeUntilDestroyed(),
      )
      .subscribe((id) => this._loadPostDetail(id, true));
    this._destroyRef.onDestroy(() => {
      this._settingsService.backgroundColor = null;
      this._headerService.clearAdditionalContent();
    });
  }

  protected setPostDetail(post: NewsPost, hasBacklink = false): void {
    this._request.unsubscribe();
    this._leaving.unsubscribe();
    this.postDetailLoading.set(true);
    this.postDetailBacklink.set(hasBacklink);
    this.showMenu.set(false);
    this.postDetail.set(post);
    this.detail.load().catch(() => {
      if (!this._destroyRef.destroyed) {
        this._showFailure();
        this.leavePostDetail();
      }
    });
    this._historyRoutingService.addHistoryRoutingItem({ route: '/' });
  }

  /** For a notification, which may be about a post of any channel. */
  protected setPostDetailById(id: number): void {
    this._loadPostDetail(id, false);
  }

  protected showPostDetail(): void {
    this.postDetailLoading.set(false);
    this.hideChannels.set(true);
  }

  protected leavePostDetail(): void {
    this.hideChannels.set(false);
    this._leaving.unsubscribe();
    this._leaving = timer(LEAVE_DELAY)
      .pipe(
        tap(() => this._closePostDetail()),
        delay(ICON_DELAY),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe(() => this.showMenu.set(true));
  }

  private _closePostDetail(): void {
    this.hideChannels.set(false);
    this.postDetailLoading.set(false);
    this.postDetail.set(null);
    this._location.replaceState('/');
  }

  private _loadPostDetail(id: number, isRoute: boolean): void {
    this.postDetailLoading.set(true);
    this._request.unsubscribe();
    this._request = merge(
      this._newsPostService.postFailed$.pipe(filter((failedId) => failedId === id)),
      defer(() => this._newsPostService.post$(id)).pipe(filter(Boolean)),
    )
      // Later on, the post is only refreshed.
      .pipe(take(1), takeUntilDestroyed(this._destroyRef))
      .subscribe((post) => {
        if (typeof post === 'number') {
          this._refusePostDetail(isRoute);
          return;
        }
        if (!isRoute) {
          this._newsChannelService.currentChannel = CHANNEL_ALL;
        }
        this.setPostDetail(post, isRoute);
      });
  }

  private _refusePostDetail(isRoute: boolean): void {
    this.postDetailLoading.set(false);
    this._showFailure();
    if (isRoute) {
      this._location.replaceState('/');
    }
  }

  private _showFailure(): void {
    const text = this._translatePipe.transform('something_wrong');
    this._headerService.dialog$.next(new Dialog(text, null, true, true));
  }
}
