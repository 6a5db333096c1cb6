import { signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';

/** Leaves the connection to the posts first. */
const HEAD_START = 1000;

/**
 * Code that a page needs only later, for an `@defer (when part.isLoaded())`. It is fetched ahead. An
 * `@defer` alone would give up for good when the connection is gone at that moment.
 */
export class LazyPart {
  readonly isLoaded = signal(false);

  constructor(private readonly _import: () => Promise<unknown>) {
    timer(HEAD_START)
      .pipe(takeUntilDestroyed())
      // Whoever needs it asks again.
      .subscribe(() => this.load().catch(() => undefined));
  }

  async load(): Promise<void> {
    await this._import();
    this.isLoaded.set(true);
  }
}
