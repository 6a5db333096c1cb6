import { ElementRef, Service } from '@angular/core';
import { BehaviorSubject, fromEvent, map, Subject } from 'rxjs';

import { SwipeEvent } from './swipe.directive';

/** Where the content area stands after a scroll, in pixels. */
export class ContentScrollEvent {
  readonly height: number;
  readonly top: number;
  readonly scrollHeight: number;
  readonly scrollTop: number;
  readonly width: number;
  readonly left: number;
  readonly scrollWidth: number;
  readonly scrollLeft: number;
  /** How far the end of the content lies below what is visible. */
  readonly distanceBottom: number;

  constructor(
    readonly event: Event,
    element: HTMLElement,
  ) {
    this.height = element.clientHeight;
    this.top = element.clientTop;
    this.scrollHeight = element.scrollHeight;
    this.scrollTop = element.scrollTop;
    this.width = element.clientWidth;
    this.left = element.clientLeft;
    this.scrollWidth = element.scrollWidth;
    this.scrollLeft = element.scrollLeft;
    this.distanceBottom = Math.floor(this.scrollHeight - this.height - this.scrollTop);
  }
}

/** Lets pages scroll the content area they stand in, and react to its scrolls and swipes. */
@Service()
export class ScrollService {
  /** One event for each scroll, without a pause: who listens must be quick. */
  readonly contentScroll$ = new Subject<ContentScrollEvent>();
  /** A position to scroll to; anything but a number means the top. */
  readonly scrollTop$ = new Subject<unknown>();
  readonly scrollingDisabled$ = new BehaviorSubject(false);
  readonly swipe$ = new Subject<SwipeEvent>();
  readonly swipeLeft$ = new Subject<SwipeEvent>();
  readonly swipeRight$ = new Subject<SwipeEvent>();

  private _element: HTMLElement | null = null;
  private _scrollTopPos = 0;

  constructor() {
    this.scrollTop$.subscribe((top) => this.scrollPos(typeof top === 'number' ? top : 0));
  }

  get scrollTopPos(): number {
    return this._scrollTopPos;
  }

  get scrollingDisabled(): boolean {
    return this.scrollingDisabled$.value;
  }

  set scrollingDisabled(isDisabled: boolean) {
    this.scrollingDisabled$.next(isDisabled);
  }

  registerContentScrollTarget({ nativeElement: element }: ElementRef<HTMLElement>): void {
    this._element = element;
    fromEvent(element, 'scroll', { passive: true })
      .pipe(map((event) => new ContentScrollEvent(event, element)))
      .subscribe((event) => {
        this._scrollTopPos = event.scrollTop;
        this.contentScroll$.next(event);
      });
  }

  scrollTop(): void {
    this.scrollPos(0);
  }

  scrollBottom(): void {
    this.scrollPos(this._element?.scrollHeight);
  }

  scrollPos(top = 0): void {
    if (this._element) {
      this._element.scrollTop = top;
    }
  }
}
