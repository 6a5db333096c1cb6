/*
 * Lays out the rows of items and decides how many of them show and which item is marked. Whether
 * the bar is extended or hidden lives in the navigation service, where pages can change it too;
 * the last tapped item and the current address are kept here. Taps and the start of a navigation
 * both write to this state, and the template follows through signals.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';

import { NavigationItemConfig } from '@core/navigation/navigation.model';
import { NavigationService } from '@core/navigation/navigation.service';
import { leftBehind$ } from '../history/left-behind';
import { NavigationItemComponent } from './navigation-item.component';

/** The bar of the features under every page. */
@Component({
  selector: 'zen-base-navigation',
  imports: [NavigationItemComponent, NgTemplateOutlet],
  templateUrl: './navigation.component.html',
  styleUrl: './navigation.component.scss',
})
export class NavigationComponent {
  private readonly _navigationService = inject(NavigationService);
  private readonly _router = inject(Router);

  /**
   * The streams marked `requireSync` must have a value on subscription, or building the bar
   * throws. `isPaused` may be undefined until its stream emits.
   */
  protected readonly rows = toSignal(this._navigationService.items$, { requireSync: true });
  protected readonly contents = toSignal(this._navigationService.contents$, { requireSync: true });
  protected readonly isPaused = toSignal(this._navigationService.contentsPaused$);
  protected readonly extended = toSignal(this._navigationService.extended$, { requireSync: true });
  protected readonly hidden = toSignal(this._navigationService.hidden$, { requireSync: true });
  protected readonly saveAreaShow = toSignal(this._navigationService.saveAreaShow$, {
    requireSync: true,
  });

  /**
   * The 0 covers an empty list, for which `Math.max` would give -Infinity. Rows of 5 and 2 items
   * give 5 columns.
   */
  protected readonly columns = computed(() => Math.max(0, ...this.rows().map((row) => row.length)));
  /**
   * Being hidden wins over being extended.
   */
  protected readonly visibleRows = computed(() => {
    if (this.hidden()) {
      return 0;
    }
    return this.extended() ? this.rows().length : 1;
  });
  /**
   * Null only until the first tap or the first visit to the start page; from then on it holds an
   * id and outweighs the address.
   */
  private readonly _activeItem = signal<string | null>(null);
  private readonly _url = signal(this._router.url);
  /** The item tapped last. Until one is, as after a reload, the one that the address belongs to. */
  protected readonly markedItem = computed(() => {
    const section = sectionOf(this._url());
    const items = this.rows().flat();
    // Without the check of `section`, the start page's undefined would match an item that has no
    // path.
    const here = items.find(({ routingPath }) => section && sectionOf(routingPath) === section);
    return this._activeItem() ?? here?.id;
  });

  constructor() {
    this._router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      // Pages that are fetched ahead cause events, too.
      if (event instanceof NavigationStart) {
        this._follow(event);
      }
    });
    // Has to be called during construction, since it injects the router and ties itself to the
    // bar's lifetime. It fires when a navigation has ended and the bar is still hidden with nobody
    // holding that state.
    leftBehind$(this._navigationService.hidden$).subscribe(() =>
      this._navigationService.hidden$.next(false),
    );
    // After a login, the start page is opened before the bar is there to see it.
    if (this._router.navigated && this._router.url === '/') {
      this._activeItem.set('start');
    }
  }

  protected itemClick({ id, extendingItem }: NavigationItemConfig): void {
    // This item has no page of its own: it folds or unfolds the rows and leaves the mark where it
    // was.
    if (extendingItem) {
      this._navigationService.extended$.next(!this.extended());
    } else {
      this._activeItem.set(id);
      this._navigationService.extended$.next(false);
    }
  }

  private _follow({ url }: NavigationStart): void {
    this._navigationService.extended$.next(false);
    this._url.set(url);
    // A mark set by a tap stays, even when the user comes to the start page another way.
    if (url === '/' && !this._activeItem()) {
      this._activeItem.set('start');
    }
  }
}

/** The first word of an address; the start page has none. */
function sectionOf(path: string | null): string | undefined {
  // '/chat/archive' and 'chat' both give 'chat'; '/' and null give undefined.
  return path?.match(/^\/?(\w+)/)?.[1];
}
