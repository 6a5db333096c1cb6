const PREFIX = 'zentory_app';
const KEPT_KEYS = ['settings', 'settings_last_update'].map(storageKey);

export function storageKey(key: string): string {
  return `${PREFIX}_${key}`;
}

/**
 * The app's few lasting values, kept as JSON in the web view's local storage. A storage that is
 * full or missing is no error: nothing is kept then, and everything reads as absent.
 */
export const LocalStore = {
  set(key: string, value: unknown): void {
    try {
      localStorage.setItem(storageKey(key), JSON.stringify(value ?? null));
    } catch {
      // The app goes on without the value.
    }
  },

  /** The value kept under the key, or the default when there is none. */
  get<T>(key: string, defaultValue: T | null = null): T | null {
    try {
      const text = localStorage.getItem(storageKey(key));
      return text === null ? defaultValue : ((JSON.parse(text) as T | null) ?? defaultValue);
    } catch {
      return defaultValue;
    }
  },

  /** Removes one value, or, without a key, everything but the server settings. */
  clear(key?: string): void {
    try {
      // Collected first, because a removal moves the entries behind it.
      const keys =
        key === undefined
          ? Object.keys(localStorage).filter(
              (entry) => entry.startsWith(PREFIX) && !KEPT_KEYS.includes(entry),
            )
          : [storageKey(key)];
      keys.forEach((entry) => localStorage.removeItem(entry));
    } catch {
      // Without a storage there is nothing to remove.
    }
  },
};
