type Registry = Record<string, unknown>;

const root = globalThis as typeof globalThis & { MJS?: Registry };

/** What exists once in the whole page, by name. */
export const ROOT = {
  root,

  get MJS(): Registry {
    return (root.MJS ??= {});
  },

  get<T>(name: string): T | undefined {
    return this.MJS[name] as T | undefined;
  },

  set(name: string, value: unknown): void {
    this.MJS[name] = value;
  },
};
