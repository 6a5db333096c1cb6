/*
 * Places five tabs of known widths in the scroller and checks where the row comes to rest after
 * the active tab or the window width changes. Fake timers stand in for the waiting: 1000 ms cover
 * the 25 ms of settling and the 500 ms of scrolling.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { ChannelBarItemComponent } from '../channel-bar-item/channel-bar-item.component';
import { ChannelBarScrollerComponent } from './channel-bar-scroller.component';

@Component({
  imports: [ChannelBarItemComponent, ChannelBarScrollerComponent],
  template: `
    <zen-base-channel-bar-scroller [active]="active()" [style.width.px]="width()">
      @for (tab of [100, 120, 90, 150, 110]; track tab) {
        <zen-base-channel-bar-item [active]="$index === active()" [style.width.px]="tab" />
      }
    </zen-base-channel-bar-scroller>
  `,
})
class PageComponent {
  readonly active = signal<number | null>(0);
  readonly width = signal(375);
}

describe('ChannelBarScrollerComponent', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  // The tabs add up to 570, so a room of 375 can scroll by 195 at most. Tab 2 has its middle at
  // 220 + 45 = 265, less 187.5 gives 77.5, rounded down to 77. Tab 1 would come to -27.5 and stops
  // at 0, tab 3 to 197.5 and stops at 195.
  it.each([
    { active: 1, width: 375, position: 0 },
    { active: 2, width: 375, position: 77 },
    { active: 3, width: 375, position: 195 },
    { active: 4, width: 375, position: 195 },
    { active: null, width: 375, position: 50 },
    { active: 4, width: 600, position: 0 },
  ])(
    'brings tab $active of a row $width wide to the middle, at $position',
    ({ active, width, position }) => {
      const fixture = TestBed.createComponent(PageComponent);
      fixture.componentInstance.width.set(width);
      fixture.detectChanges();
      const element = fixture.nativeElement as HTMLElement;
      const area = element.querySelector('.wrapper')!;
      // Starts away from both ends, so that the row without an active tab shows that nothing moves
      // it. At a width of 600 there is nothing to scroll, and the browser holds this at 0.
      area.scrollLeft = 50;

      fixture.componentInstance.active.set(active);
      fixture.detectChanges();
      vi.advanceTimersByTime(1000);

      expect(area.scrollLeft).toBe(position);
    },
  );

  it('returns to the active tab when the screen is turned', () => {
    const fixture = TestBed.createComponent(PageComponent);
    fixture.componentInstance.width.set(600);
    fixture.componentInstance.active.set(4);
    fixture.detectChanges();
    vi.advanceTimersByTime(1000);

    fixture.componentInstance.width.set(375);
    fixture.detectChanges();
    // The window itself keeps its size, and a resize with the same width is ignored. The width is
    // read while the event is dispatched, so the spy can go right after.
    const width = vi.spyOn(window, 'innerWidth', 'get').mockReturnValue(375);
    window.dispatchEvent(new Event('resize'));
    width.mockRestore();
    vi.advanceTimersByTime(1000);

    expect((fixture.nativeElement as HTMLElement).querySelector('.wrapper')?.scrollLeft).toBe(195);
  });
});
