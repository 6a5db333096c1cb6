import type {} from '@vitest/browser-playwright';
import { cdp } from 'vitest/browser';

export interface Point {
  readonly x: number;
  readonly y: number;
}

/** Seconds between two touches. The browser is told the time, so that a busy machine changes no gesture. */
const STEP = 0.02;

let now = Date.now() / 1000;

/** Lays fingers on the screen, moves each along its points and lifts them. The browser takes it for real. */
export async function touch(...fingers: readonly (readonly Point[])[]): Promise<void> {
  const frame = window.frameElement?.getBoundingClientRect() ?? { left: 0, top: 0 };
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', points: readonly Point[]) => {
    now += STEP;
    const touchPoints = points.map(({ x, y }, id) => ({ id, x: x + frame.left, y: y + frame.top }));
    return cdp().send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: now });
  };
  const steps = Math.max(...fingers.map((points) => points.length));
  for (let step = 0; step < steps; step += 1) {
    await send(
      step ? 'touchMove' : 'touchStart',
      fingers.map((points) => points[Math.min(step, points.length - 1)]!),
    );
  }
  await send('touchEnd', []);
}
