import type {} from '@vitest/browser-playwright';
import { cdp } from 'vitest/browser';

interface Point {
  readonly x: number;
  readonly y: number;
}

const STEPS = 10;
/** Seconds between two events of the mouse. */
const PACE = 0.01;

/** Drags with a mouse or a finger; the browser treats both as real, so it may scroll instead. */
export class Hand {
  private _place: Point = { x: 0, y: 0 };
  private _timestamp = Date.now() / 1000;

  constructor(private readonly _kind: 'mouse' | 'finger') {}

  async press(element: Element): Promise<void> {
    this._place = centerOf(element);
    await this._send('mousePressed', 'touchStart');
  }

  async moveTo(element: Element): Promise<void> {
    const from = this._place;
    const to = centerOf(element);
    for (let step = 1; step <= STEPS; step += 1) {
      const part = step / STEPS;
      this._place = { x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part };
      await this._send('mouseMoved', 'touchMove');
    }
  }

  async release(): Promise<void> {
    await this._send('mouseReleased', 'touchEnd');
  }

  private async _send(
    mouse: 'mousePressed' | 'mouseMoved' | 'mouseReleased',
    touch: 'touchStart' | 'touchMove' | 'touchEnd',
  ): Promise<void> {
    if (this._kind === 'mouse') {
      const button = { button: 'left', buttons: 1, clickCount: 1 } as const;
      // The browser is told the time, so that a busy machine makes no slow drag of a swipe.
      this._timestamp += PACE;
      await cdp().send('Input.dispatchMouseEvent', {
        type: mouse,
        timestamp: this._timestamp,
        ...this._place,
        ...button,
      });
    } else {
      const touchPoints = touch === 'touchEnd' ? [] : [this._place];
      await cdp().send('Input.dispatchTouchEvent', { type: touch, touchPoints });
    }
  }
}

/** In the coordinates of the browser's window, in which the test's page is a frame. */
function centerOf(element: Element): Point {
  const frame = window.frameElement?.getBoundingClientRect();
  const { x, y, width, height } = element.getBoundingClientRect();
  return { x: (frame?.x ?? 0) + x + width / 2, y: (frame?.y ?? 0) + y + height / 2 };
}
