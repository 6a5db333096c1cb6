/*
 * Connects the app's outer frame with its services. Router, settings, overlay, scroll and emoji
 * streams become signals that the template can read, and swipes go the other way, from the
 * template into the scroll service. The constructor asks for the settings and installs the
 * keyboard and tap helpers at once, while everything that needs the content element waits for the
 * first render. A place for the emoji picker takes two paths at the same time: one sets where the
 * picker stands, the other loads its code and takes the place back if loading fails.
 */
import { Component, computed, ElementRef, inject, viewChild, afterNextRender } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { animationFrameScheduler, filter, map, merge, observeOn, switchMap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ConnectionService } from '@core/server/connection.service';
import { isDark } from '@core/settings/brightness';
import { SettingsService } from '@core/settings/settings.service';
import { EmojiService } from '../../inputs/emoji-picker/emoji.service';
import { EmojiPickerComponent } from '../../inputs/emoji-picker/emoji-picker.component';
import { HeldPageService } from '../../page/held-page.service';
import { LazyPart } from '../../page/lazy-part';
import { SharedAnimations } from '../../shared-animations';
import { disableBodyScroll } from '../../touch/body-scroll-lock';
import { dropSecondTaps } from '../../touch/double-tap-guard';
import { scrollByKeys } from '../../touch/scroll-by-keys';
import { ScrollService } from '../../touch/scroll.service';
import { SwipeDirective, SwipeEvent } from '../../touch/swipe.directive';
import { DisconnectedIconComponent } from '../connection-error/drawn-icons';
import { OfflineMessageComponent } from '../connection-error/offline-message.component';
import { DialogOutletComponent } from '../dialog/dialog-outlet.component';
import { HeaderComponent } from '../header/header.component';
import { PasswordBannerComponent } from '../header/password-banner.component';
import { PageOutletDirective } from '../history/page-outlet.directive';
import { LoginFooterComponent } from '../login-frame/login-footer.component';
import { LoginHeaderComponent } from '../login-frame/login-header.component';
import { NavigationComponent } from '../navigation/navigation.component';
import { OverlayComponent } from '../overlay/overlay.component';
import { OverlayService } from '../overlay/overlay.service';
import { LoginLayoutRoutes } from './login-layout-routes';
import { stayAboveKeyboard } from './stay-above-keyboard';

/** The frame in which every page stands. */
@Component({
  selector: 'zen-base-bootstrap',
  imports: [
    DialogOutletComponent,
    DisconnectedIconComponent,
    EmojiPickerComponent,
    HeaderComponent,
    LoginFooterComponent,
    LoginHeaderComponent,
    NavigationComponent,
    OfflineMessageComponent,
    OverlayComponent,
    PageOutletDirective,
    PasswordBannerComponent,
    SwipeDirective,
    TranslatePipe,
  ],
  templateUrl: './bootstrap.component.html',
  styleUrl: './bootstrap.component.scss',
})
export class BootstrapComponent {
  private readonly _connectionService = inject(ConnectionService);
  private readonly _emojiService = inject(EmojiService);
  private readonly _scrollService = inject(ScrollService);
  private readonly _settingsService = inject(SettingsService);

  /**
   * Reading this before the view has been created throws, so the constructor touches it only
   * inside afterNextRender.
   */
  private readonly _content = viewChild.required<ElementRef<HTMLElement>>('content');

  /**
   * The leading slash is cut off to match the form used in LoginLayoutRoutes: "/user/login"
   * becomes "user/login", which is in the list. The value stays empty until the first navigation
   * has ended, and the login layout is off until then.
   */
  private readonly _address = toSignal(
    inject(Router).events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(({ urlAfterRedirects }) => urlAfterRedirects.slice(1)),
    ),
    { initialValue: '' },
  );
  protected readonly loginLayout = computed(() => LoginLayoutRoutes.includes(this._address()));
  /**
   * Each colour is passed on in an animation frame, even one that the stream emits immediately on
   * subscription. White fills the time before that, so the signal never lacks a value for isDark.
   */
  protected readonly backgroundColor = toSignal(
    this._settingsService.backgroundColor$.pipe(observeOn(animationFrameScheduler)),
    { initialValue: '#ffffff' },
  );
  protected readonly isOnDark = computed(() => isDark(this.backgroundColor()));
  /** What lies under an overlay takes neither taps nor keys. */
  protected readonly isCovered = toSignal(
    inject(OverlayService).overlay$.pipe(map((overlay) => !!overlay)),
  );
  protected readonly isHeld = inject(HeldPageService).isHeld;
  protected readonly isDisconnected = computed(() => !this._connectionService.isConnected);
  /**
   * With requireSync the stream must emit during subscription, otherwise toSignal throws while the
   * component is being created. In return the signal is never undefined.
   */
  protected readonly scrollingDisabled = toSignal(this._scrollService.scrollingDisabled$, {
    requireSync: true,
  });
  /**
   * The latest event of either stream wins: place A, place B, then a hide gives A, B, null. The
   * value that a hide carries is dropped, because only null means that there is no picker.
   */
  protected readonly emojiPlace = toSignal(
    merge(this._emojiService.pickerPlace$, this._emojiService.pickerHide$.pipe(map(() => null))),
    { initialValue: null },
  );
  protected readonly emojiPicker = new LazyPart(
    () => import('../../inputs/emoji-picker/emoji-picker.component'),
    { isFetchedAhead: false },
  );
  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    this._settingsService.update(true);
    // Must be called in the constructor, because it uses inject() to find out when the frame is
    // destroyed.
    stayAboveKeyboard();
    dropSecondTaps();
    // A new place makes switchMap drop the result of the load before it, so an older failure can't
    // close a picker that was just asked for. A falsy result goes out through pickerHide$, which
    // also sets emojiPlace back to null.
    this._emojiService.pickerPlace$
      .pipe(
        switchMap(() => this.emojiPicker.loadOrTell()),
        takeUntilDestroyed(),
      )
      .subscribe((isLoaded) => isLoaded || this._emojiService.pickerHide$.next(true));
    // Runs once, after the content element has been rendered.
    afterNextRender(() => {
      this._scrollService.registerContentScrollTarget(this._content());
      disableBodyScroll(this._content().nativeElement);
      scrollByKeys(this._content().nativeElement);
    });
  }

  /** Else the focus would stay in the navigation, or be lost with the page that goes. */
  protected focusPageStart(): void {
    // Focusing normally scrolls the element into view; preventScroll leaves the scroll position as
    // it is.
    this._content().nativeElement.focus({ preventScroll: true });
  }

  /**
   * The three handlers only pass the event on. Each has its own stream, so a subscriber can listen
   * to one direction without sorting the events itself.
   */
  protected swipe(event: SwipeEvent): void {
    this._scrollService.swipe$.next(event);
  }

  protected swipeLeft(event: SwipeEvent): void {
    this._scrollService.swipeLeft$.next(event);
  }

  protected swipeRight(event: SwipeEvent): void {
    this._scrollService.swipeRight$.next(event);
  }
}
