import {
  afterNextRender,
  Component,
  contentChildren,
  ElementRef,
  input,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { debounceTime, distinctUntilChanged, fromEvent, map, merge, startWith } from 'rxjs';

import { SharedAnimations } from '../../../shared-animations';
import { disableBodyScroll } from '../../../touch/body-scroll-lock';
import { smoothScrollTo } from '../../../touch/smooth-scroll';
import { ChannelBarItemComponent } from '../channel-bar-item/channel-bar-item.component';

/** Milliseconds until the tabs know which of them is active. */
const SETTLE_TIME = 25;
const SCROLL_TIME = 500;

/** A row of tabs that scrolls sideways and brings the active one into the middle. */
@Component({
  selector: 'zen-base-channel-bar-scroller',
  template: `
    <div #wrapper class="wrapper">
      @if (loaded()) {
        <div class="row" [animate.enter]="fade.enter" [animate.leave]="fade.leave">
          <ng-content />
        </div>
      }
    </div>
  `,
  styleUrl: './channel-bar-scroller.component.scss',
})
export class ChannelBarScrollerComponent {
  readonly loaded = input(true);
  /** Whatever tells the active tab from the others: the row moves when it changes. */
  readonly active = input<unknown>();

  readonly items = contentChildren(ChannelBarItemComponent);
  readonly wrapper = viewChild.required<ElementRef<HTMLElement>>('wrapper');

  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    afterNextRender(() => disableBodyScroll(this.wrapper().nativeElement, true));
    const turned$ = fromEvent(window, 'resize').pipe(
      // The keyboard changes only the height.
      map(() => window.innerWidth),
      startWith(window.innerWidth),
      distinctUntilChanged(),
    );
    merge(toObservable(this.active), turned$)
      .pipe(debounceTime(SETTLE_TIME), takeUntilDestroyed())
      .subscribe(() => this._centerActive());
  }

  private _centerActive(): void {
    const items = this.items();
    const active = items.findIndex((item) => item.active());
    const widths = items.map((item) => item.nativeElement.getBoundingClientRect().width);
    const wrapper = this.wrapper().nativeElement;
    const room = wrapper.clientWidth;
    const rowWidth = sum(widths);
    if (active < 0 || rowWidth < room) {
      return;
    }
    const middle = sum(widths.slice(0, active)) + widths[active]! / 2 - room / 2;
    const target = Math.max(0, Math.min(middle, rowWidth - room));
    // A half is rounded down.
    void smoothScrollTo(wrapper, Math.ceil(target - 0.5), SCROLL_TIME, 'left');
  }
}

function sum(numbers: readonly number[]): number {
  return numbers.reduce((total, number) => total + number, 0);
}
