import { computed, effect, Signal, signal } from '@angular/core';

const BLOCK_SIZE = 40;
/** Milliseconds that are left to the user's thumb between two blocks. */
const PAUSE = 16;

/**
 * Cuts a list into blocks, of which the browser lays out only those in sight. They come one after
 * the other, so that a folder of thousands opens as quickly as a small one.
 */
export function rowBlocks<T>(rows: () => readonly T[]): Signal<readonly (readonly T[])[]> {
  const needed = computed(() => Math.ceil(rows().length / BLOCK_SIZE));
  const drawn = signal(1);
  effect((onCleanup) => {
    const next = Math.max(1, Math.min(drawn() + 1, needed()));
    if (next !== drawn()) {
      const timer = setTimeout(() => drawn.set(next), PAUSE);
      onCleanup(() => clearTimeout(timer));
    }
  });
  const blocks = computed(() =>
    Array.from({ length: needed() }, (_, block) =>
      rows().slice(block * BLOCK_SIZE, (block + 1) * BLOCK_SIZE),
    ),
  );
  return computed(() => blocks().slice(0, drawn()));
}
