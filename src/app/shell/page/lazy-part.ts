import { computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';

import { MissingCodeService } from '../frame/history/missing-code.service';

/** Leaves the connection to the page's content first. */
const HEAD_START = 1000;

/**
 * Code that a page needs only later, for an `@defer (when part.isLoaded())`. It is fetched ahead. An
 * `@defer` alone would give up for good when the connection is gone at that moment.
 */
export class LazyPart<T = unknown> {
  private readonly _missingCodeService = inject(MissingCodeService);

  private readonly _value = signal<T | undefined>(undefined);
  /** What the import gave. */
  readonly value = this._value.asReadonly();
  readonly isLoaded = computed(() => this._value() !== undefined);

  constructor(
    private readonly _import: () => Promise<T>,
    { isFetchedAhead = true } = {},
  ) {
    if (isFetchedAhead) {
      timer(HEAD_START)
        .pipe(takeUntilDestroyed())
        // Whoever needs it asks again.
        .subscribe(() => this.load().catch(() => undefined));
    }
  }

  async load(): Promise<T> {
    const value = await this._import();
    this._value.set(value);
    return value;
  }

  /** For a tap: says whether the code is there, and tells the user when it could not be fetched. */
  async loadOrTell(): Promise<boolean> {
    try {
      await this.load();
      return true;
    } catch {
      await this._missingCodeService.tell();
      return false;
    }
  }
}
