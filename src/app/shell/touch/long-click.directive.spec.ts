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
})
class PressedComponent {
  readonly heard: string[] = [];
}

async function touch(element: Element, delay: number) {
  const { left, top } = element.getBoundingClientRect();
  const frame = window.frameElement?.getBoundingClientRect();
  const point = { x: left + (frame?.left ?? 0) + 5, y: top + (frame?.top ?? 0) + 5 };
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [point] });
  await new Promise((resolve) => setTimeout(resolve, delay));
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

describe('LongClickDirective', () => {
  const create = () => {
    const fixture = TestBed.createComponent(PressedComponent);
    fixture.detectChanges();
    const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
    return { button, heard: fixture.componentInstance.heard };
  };

  it.each([
    { delay: 50, expected: ['tap', 'tap'] },
    { delay: 650, expected: ['long press', 'long press'] },
  ])('hears one thing in a press of $delay ms', async ({ delay, expected }) => {
    const { button, heard } = create();

    await userEvent.click(button, { delay });
    await touch(button, delay);

    await expect.poll(() => heard).toEqual(expected);
  });

  it.each([
    { end: 'a release', events: ['mouseup'] },
    { end: 'leaving the element', events: ['mouseleave'] },
    { end: 'a scrolling list', events: [] },
  ])('calls the press off at $end just before its time', ({ events }) => {
    vi.useFakeTimers();
    const { button, heard } = create();

    button.dispatchEvent(new MouseEvent('mousedown'));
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
