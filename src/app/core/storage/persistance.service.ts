/*
 * Passes each call on to LocalStore and holds no state itself, so injected and direct users share
 * the same entries.
 */
import { Service } from '@angular/core';

import { LocalStore } from './local-store';

/** `LocalStore` for those who take it by injection. */
@Service()
export class PersistanceService {
  get<T>(key: string): T | null;
  /**
   * An entry holding null gives the default too.
   */
  get<T>(key: string, defaultValue: T): T;
  get<T>(key: string, defaultValue: T | null = null): T | null {
    return LocalStore.get(key, defaultValue);
  }

  set(key: string, value: unknown): void {
    LocalStore.set(key, value);
  }

  clear(key?: string): void {
    LocalStore.clear(key);
  }
}
