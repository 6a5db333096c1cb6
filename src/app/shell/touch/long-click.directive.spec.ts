/*
 * Plays presses on a button that notes taps and long presses in the order it hears them. Most
 * input goes through the browser itself, by mouse and by touch, so that the clicks after a release
 * are the browser's own. The last cases need an exact time instead and use fake timers with events
 * made by hand.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type {} from '@vitest/browser-playwright';
import { cdp, userEvent } from 'vitest/browser';

import { LongClickDirective, LongClickService } from './long-click.directive';

@Component({
  imports: [LongClickDirective],
  template: `<button (click)="heard.push('tap')" (longClick)="heard.push('long press')">
    Go
  </button>`,
  styles: 'button { width: 100px; }',
})
class PressedComponent {
  readonly heard: string[] = [];
}

/**
 * The protocol counts from the corner of the outermost page, while the element's box counts from
 * the test's frame, so the frame's offset is added. With a button at 8 in a frame at 20, the press
 * starts at x = 33, and a way of 40 ends it at 73.
 */
function pointsOn(element: Element, way: number) {
  const { left, top } = element.getBoundingClientRect();
  const frame = window.frameElement?.getBoundingClientRect();
  const start = { x: left + (frame?.left ?? 0) + 5, y: top + (frame?.top ?? 0) + 5 };
  return { start, end: { ...start, x: start.x + way } };
}

function pause(delay: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, delay));
}

async function touch(element: Element, delay: number, way = 0) {
  const { start, end } = pointsOn(element, way);
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [start] });
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [end] });
  await pause(delay);
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

async function drag(element: Element, delay: number, way: number) {
  const { start, end } = pointsOn(element, way);
  const held = { button: 'left', buttons: 1, clickCount: 1 } as const;
  await cdp().send('Input.dispatchMouseEvent', { type: 'mousePressed', ...held, ...start });
  await cdp().send('Input.dispatchMouseEvent', { type: 'mouseMoved', ...held, ...end });
  await pause(delay);
  await cdp().send('Input.dispatchMouseEvent', { type: 'mouseReleased', ...held, ...end });
}

describe('LongClickDirective', () => {
  const create = () => {
    const fixture = TestBed.createComponent(PressedComponent);
    fixture.detectChanges();
    const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
    return { button, heard: fixture.componentInstance.heard };
  };

  // The limit is 550 ms, so 50 is a tap and 650 a long press. Two entries are expected, one from
  // the mouse and one from the finger; a click after a long press would add a third.
  it.each([
    { delay: 50, expected: ['tap', 'tap'] },
    { delay: 650, expected: ['long press', 'long press'] },
  ])('hears one thing in a press of $delay ms', async ({ delay, expected }) => {
    const { button, heard } = create();

    await userEvent.click(button, { delay });
    await touch(button, delay);

    // Polls, as the click that follows a touch may arrive after the command has returned.
    await expect.poll(() => heard).toEqual(expected);
  });

  // A tremble of up to 10 px is allowed. Even the way of 40 px ends at 45 px inside the button of
  // 100 px, so it is the distance that calls the press off, not the mouse leaving.
  it.each([
    { way: 4, expected: 2 },
    { way: 40, expected: 0 },
  ])('hears $expected long presses when mouse and finger move by $way px', async (given) => {
    const { button, heard } = create();

    await drag(button, 650, given.way);
    await touch(button, 650, given.way);

    expect(heard.filter((one) => one === 'long press')).toHaveLength(given.expected);
  });

  it.each([
    { end: 'a release', events: ['mouseup'] },
    { end: 'leaving the element', events: ['mouseleave'] },
    { end: 'a scrolling list', events: [] },
  ])('calls the press off at $end just before its time', ({ events }) => {
    vi.useFakeTimers();
    const { button, heard } = create();

    button.dispatchEvent(new MouseEvent('mousedown'));
    // One millisecond short of the limit; the 1000 ms further down would let a timer that is still
    // running fire.
    vi.advanceTimersByTime(549);
    events.forEach((name) => button.dispatchEvent(new MouseEvent(name)));
    if (!events.length) {
      TestBed.inject(LongClickService).resetLongClick$.next();
    }
    vi.advanceTimersByTime(1000);

    expect(heard).toEqual([]);
    vi.useRealTimers();
  });
});
