/*
 * Holds the start page together: the tabs, the menu, and a post that may lie over them. A post
 * comes from a tapped card, from the address or from a notification; the latter two load it by id
 * first, and all end in setPostDetail. The tabs stay in sight until showPostDetail says that the
 * post is ready. Leaving runs the other way in timed steps, and opening a post cancels steps that
 * are still to come. Whether the post came from the address decides if the router has to navigate
 * on leaving.
 */
import { Location } from '@angular/common';
import { afterNextRender, Component, DestroyRef, inject, Injector, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { defer, delay, filter, merge, Subscription, take, tap, timer } from 'rxjs';

import { showNewCards } from '@contacts/cards/show-new-cards';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { LazyPart } from '@shell/page/lazy-part';
import { idOfRoute$ } from '@shell/page/loading/id-of-route';
import { MessageService } from '@shell/page/message.service';
import { BEHIND_CARDS } from '@shell/page/slots/backgrounds';
import { HeaderAdditionalContentDirective } from '@shell/page/slots/header-content.directives';
import { showBackground } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { ChannelBarComponent } from '../../channels/channel-bar/channel-bar.component';
import { NewsChannelService } from '../../channels/news-channel.service';
import { ChannelMenuComponent } from '../../menu/channel-menu/channel-menu.component';
import { CHANNEL_ALL, NewsPost } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';
import { PostDetailComponent } from '../../reading/post-detail/post-detail.component';
import type { MenuState } from '../channel-panels/channel-panels.component';
import { ChannelTabsComponent } from '../channel-tabs/channel-tabs.component';
import { CreatePostButtonComponent } from '../create-post-button/create-post-button.component';

/** How long (ms) a closed post stays before it slides out, and then before the menu comes back. */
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
    HeaderAdditionalContentDirective,
    LoadingItemComponent,
    PostDetailComponent,
  ],
  templateUrl: './channel.component.html',
  styleUrl: './channel.component.scss',
})
export class ChannelComponent {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _historyRoutingService = inject(HistoryRoutingService);
  private readonly _injector = inject(Injector);
  private readonly _location = inject(Location);
  private readonly _messageService = inject(MessageService);
  private readonly _newsChannelService = inject(NewsChannelService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _router = inject(Router);

  protected readonly menuState = signal<MenuState>(null);
  protected readonly showMenu = signal(false);

  protected readonly detail = new LazyPart(
    () => import('../../reading/post-detail/post-detail.component'),
  );
  protected readonly postDetail = signal<NewsPost | null>(null);
  /**
   * True for a post opened by the address; the router then still stands at that address and has to
   * be led back.
   */
  protected readonly postDetailBacklink = signal(false);
  protected readonly postDetailLoading = signal(false);
  /** The post lies over the tabs. They stay in sight until it has been loaded. */
  protected readonly hideChannels = signal(false);
  protected readonly fade = SharedAnimations.fadeInOutSpinner;

  /**
   * Starts as an empty subscription, so it can be cancelled without a check. A new request
   * replaces the one before, and a slow answer can't open an outdated post.
   */
  private _request = Subscription.EMPTY;
  private _leaving = Subscription.EMPTY;
  /** The card that was tapped; it gets the focus back after the post. */
  private _opener: Element | null = null;

  constructor() {
    this._newsChannelService.update();
    showNewCards();
    showBackground(() => (this.hideChannels() ? '#ffffff' : BEHIND_CARDS));
    // A post from the address may be there by the first render; the menu then stays hidden until
    // the post is left.
    afterNextRender(() => this.showMenu.set(!this.postDetail()));
    idOfRoute$()
      .pipe(filter(Boolean))
      .subscribe((id) => this._loadPostDetail(id, true));
  }

  protected setPostDetail(post: NewsPost, hasBacklink = false): void {
    this._request.unsubscribe();
    // Without this, a post opened within 50 ms of closing another would be cleared by the old
    // timer, and one opened a little later would get the menu back over it.
    this._leaving.unsubscribe();
    // Read before the post is rendered, while the focus is still where the user left it.
    this._opener = document.activeElement;
    this.postDetailLoading.set(true);
    this.postDetailBacklink.set(hasBacklink);
    this.showMenu.set(false);
    this.postDetail.set(post);
    this.detail.load().catch(() => {
      // Destroying the page doesn't cancel the import. A failure that arrives afterwards must
      // neither navigate nor show a message on another page.
      if (!this._destroyRef.destroyed) {
        this.leavePostDetail();
        this._messageService.tellProblem();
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
    if (this.postDetailBacklink()) {
      void this._showTabs();
    }
    // The tabs come back first, so that they are in sight behind the post as it goes. The post is
    // removed after 50 ms, and the menu returns 450 ms later, at 500 ms. A second call starts the
    // time anew.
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
    // Changes the address in place, with no navigation and no further entry in the history.
    this._location.replaceState('/');
    // Waits for the render that takes the post away. The injector is passed because a timer calls
    // this, outside any injection context; preventScroll keeps the list from jumping to the card.
    afterNextRender(() => (this._opener as HTMLElement | null)?.focus({ preventScroll: true }), {
      injector: this._injector,
    });
  }

  private _loadPostDetail(id: number, isRoute: boolean): void {
    this.postDetailLoading.set(true);
    this._request.unsubscribe();
    // The order counts: merge subscribes to the failures first, and defer asks for the post after
    // that, so even a failure reported at once is heard. Empty values are skipped until the post
    // is there. Whichever comes first ends the request.
    this._request = merge(
      this._newsPostService.postFailed$.pipe(filter((failedId) => failedId === id)),
      defer(() => this._newsPostService.post$(id)).pipe(filter(Boolean)),
    )
      // Later on, the post is only refreshed.
      .pipe(take(1), takeUntilDestroyed(this._destroyRef))
      .subscribe((post) => {
        // A number is the id from the stream of failures; a post is an object.
        if (typeof post === 'number') {
          this._refusePostDetail(isRoute);
          return;
        }
        // The post may belong to another channel than the selected one, so the feed is put behind
        // it.
        if (!isRoute) {
          this._newsChannelService.currentChannel = CHANNEL_ALL;
        }
        this.setPostDetail(post, isRoute);
      });
  }

  private _refusePostDetail(isRoute: boolean): void {
    this.postDetailLoading.set(false);
    // Without a route the address didn't lead to the post, and the tabs are still in place; hiding
    // the spinner is enough.
    if (isRoute) {
      void this._showTabs();
    }
    this._messageService.tellProblem();
  }

  /** Else the router would stay at the address of the post, and lead to it no more. */
  private _showTabs(): Promise<boolean> {
    // Replacing the entry keeps the back button from returning to the post's address.
    return this._router.navigateByUrl('/', { replaceUrl: true });
  }
}
