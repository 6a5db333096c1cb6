import { type CDPSession, chromium, type Page } from '@playwright/test';

import type { DemoServer } from '../../demo/server.ts';
import { openAs, personOf } from '../../e2e/road.ts';
import { LIGHT_BROWSER } from '../browsers.ts';

const SCREEN = { viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, hasTouch: true };
const SLOWNESS = 4;

export interface Phone {
  readonly page: Page;
  readonly session: CDPSession;
  /** Opens a page of the app as the administrator. */
  readonly open: (path?: string) => Promise<void>;
  /** From now on its processor has a quarter of this one's speed. */
  readonly slowDown: () => Promise<unknown>;
}

/** A demo installation, and phones that talk to it. */
export class Workshop {
  readonly demo: DemoServer;
  readonly address: Promise<string>;

  private readonly _browser = chromium.launch({
    executablePath: LIGHT_BROWSER,
  });

  constructor(demo: DemoServer) {
    this.demo = demo;
    this.address = demo.listen();
    personOf(demo, 'anna').language = 'en';
  }

  /** Each phone begins with an empty cache. */
  async withPhone<T>(use: (phone: Phone) => Promise<T>): Promise<T> {
    const context = await (
      await this._browser
    ).newContext({ ...SCREEN, baseURL: await this.address });
    const page = await context.newPage();
    const session = await context.newCDPSession(page);
    try {
      return await use({
        page,
        session,
        open: (path) => openAs(page, this.demo, 'anna', path),
        slowDown: () => session.send('Emulation.setCPUThrottlingRate', { rate: SLOWNESS }),
      });
    } finally {
      await context.close();
    }
  }

  async close(): Promise<void> {
    await (await this._browser).close();
    await this.demo.close();
  }
}

export function median(values: readonly number[]): number {
  return values.toSorted((left, right) => left - right)[Math.floor(values.length / 2)] ?? NaN;
}

/** Prints a figure beside its mark. */
export function report(name: string, figure: string, mark: string, isReached: boolean): void {
  console.log(`${name.padEnd(58)}${figure.padStart(18)}   ${mark}${isReached ? '' : '   MISSED'}`);
}
