// Signs in to the built app in WebKit, the engine of iPhones, and looks that each main page shows what it has.
import { type ChildProcess, spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as delay } from 'node:timers/promises';

import { DEMO_PASSWORD } from '../demo/people.ts';
import { DemoServer } from '../demo/server.ts';
import { MAIN_PAGES } from '../e2e/together/steps.ts';

const PROGRAMS = ['WebKitWebDriver', 'xvfb-run', 'xauth'];
const PHONE = { width: 390, height: 844 };
/** Milliseconds; time for a busy machine. */
const PATIENCE = 60_000;
const ENTER = '\uE007';

/** Speaks to the browser by its driver. */
class WebKit {
  private readonly _address: string;
  private _session = '';

  constructor(port: number) {
    this._address = `http://127.0.0.1:${port}`;
  }

  async start(): Promise<void> {
    await until('the browser', () => this._call('/status'));
    const { sessionId } = await this._call<{ sessionId: string }>('/session', { capabilities: {} });
    this._session = `/session/${sessionId}`;
    await this._call('/window/rect', PHONE);
  }

  /** Starts the app anew there; a new hash alone would only change the page. */
  async open(address: string): Promise<void> {
    await this._call('/url', { url: 'about:blank' });
    await this._call('/url', { url: address });
  }

  async type(selector: string, text: string): Promise<void> {
    const field = await until(selector, () =>
      this._call<object>('/element', { using: 'css selector', value: selector }),
    );
    await this._call(`/element/${Object.values(field)[0]}/value`, { text });
  }

  async see(text: string): Promise<void> {
    await until(`"${text}"`, () =>
      this._call('/execute/sync', {
        script: `return (${String(isSeen)})(...arguments)`,
        args: [text],
      }),
    );
  }

  private async _call<T>(path: string, body?: object): Promise<T> {
    const answer = await fetch(this._address + this._session + path, {
      method: body ? 'POST' : 'GET',
      body: JSON.stringify(body),
      signal: AbortSignal.timeout(PATIENCE),
    });
    const { value } = (await answer.json()) as { value: T & { error?: string; message?: string } };
    if (value?.error) {
      throw new Error(`${path}: ${value.error}, ${value.message}`);
    }
    return value;
  }
}

/** Runs in the page: scrolls to the text, and tells whether it can be seen then. */
async function isSeen(text: string): Promise<boolean> {
  const element = [...document.querySelectorAll('#content *')].findLast(({ textContent }) =>
    textContent?.includes(text),
  );
  if (!element) {
    return false;
  }
  element.scrollIntoView({ block: 'center' });
  // It counts as seen only where no box around it cuts it off.
  const [entry] = await new Promise<IntersectionObserverEntry[]>((resolve) =>
    new IntersectionObserver(resolve).observe(element),
  );
  return !!entry && entry.intersectionRatio > 0.9;
}

/** Tries until it neither fails nor gives something false. */
async function until<T>(what: string, attempt: () => Promise<T>): Promise<T> {
  let reason: unknown;
  for (const end = Date.now() + PATIENCE; Date.now() < end; await delay(200)) {
    try {
      const result = await attempt();
      if (result) {
        return result;
      }
    } catch (error) {
      reason = error;
    }
  }
  throw new Error(`Waited in vain for ${what}`, { cause: reason });
}

async function findPort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const address = server.address();
  server.close();
  return typeof address === 'object' ? (address?.port ?? 0) : 0;
}

function startDriver(port: number, home: string): ChildProcess {
  const places = { XDG_CONFIG_HOME: home, XDG_CACHE_HOME: home, XDG_DATA_HOME: home, TMPDIR: home };
  return spawn('xvfb-run', ['--auto-servernum', 'WebKitWebDriver', `--port=${port}`], {
    // So that it can be ended with all that it has started.
    detached: true,
    stdio: 'ignore',
    env: { ...process.env, ...places },
  });
}

async function lookAtPages(): Promise<void> {
  const home = mkdtempSync(join(tmpdir(), 'webkit-'));
  const demo = new DemoServer();
  const port = await findPort();
  const driver = startDriver(port, home);
  try {
    const address = await demo.listen();
    const browser = new WebKit(port);
    await browser.start();
    await browser.open(address);
    await browser.type('input:not([type=password])', `carla${ENTER}`);
    await browser.type('input[type=password]', DEMO_PASSWORD + ENTER);
    await browser.see('Kantine');
    for (const { label, path, text } of MAIN_PAGES) {
      await browser.open(`${address}/#${path}`);
      await browser.see(text);
      console.log(`${label}: fine`);
    }
  } finally {
    // Without an id it never started, and 0 would stand for this process and its own group.
    if (driver.pid) {
      process.kill(-driver.pid);
    }
    await demo.close();
    rmSync(home, { recursive: true, force: true, maxRetries: 5 });
  }
}

const missing = PROGRAMS.filter((name) => spawnSync('sh', ['-c', `command -v ${name}`]).status);
if (missing.length) {
  console.log(`Left out, since this machine lacks ${missing.join(', ')}.`);
} else {
  await lookAtPages();
}
