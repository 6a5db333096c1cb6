import { defineConfig } from 'vitest/config';

/** Milliseconds, as for the roads: time for a busy machine. What is there sooner is not waited for. */
export default defineConfig({
  test: { testTimeout: 60_000, expect: { poll: { timeout: 15_000 } } },
});
