/*
 * Drags the mouse from the right mark to the left one, then clicks the left one. Both marks lie in
 * the same button, so the release after the drag could count as a click too.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { Hand } from '@testing/hand';
import { SwipeDirective } from './swipe.directive';

@Component({
  imports: [SwipeDirective],
  template: `
    <div zenSwipe (swipeLeft)="events.push('swipe')">
      <button style="display: block; width: 100%" (click)="events.push('click')">
        <i class="left">1</i><i class="right" style="margin-left: 320px">2</i>
      </button>
    </div>
  `,
})
class PageComponent {
  readonly events: string[] = [];
}

describe('SwipeDirective', () => {
  it('tells a swipe of the mouse from a click', async () => {
    const fixture = TestBed.createComponent(PageComponent);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const left = element.querySelector('.left')!;
    const hand = new Hand('mouse');

    await hand.press(element.querySelector('.right')!);
    await hand.moveTo(left);
    await hand.release();
    await hand.press(left);
    await hand.release();

    // A single click is expected: the one after the swipe is swallowed, and the next press must
    // get through again.
    expect(fixture.componentInstance.events).toEqual(['swipe', 'click']);
  });
});
