// An address holds about this many ids before servers refuse it as too long.
const BATCH_SIZE = 200;

/** The ids in groups that each fit into the address of a request. */
export function inBatches(ids: readonly number[]): readonly (readonly number[])[] {
  return Array.from({ length: Math.ceil(ids.length / BATCH_SIZE) }, (_, batch) =>
    ids.slice(batch * BATCH_SIZE, (batch + 1) * BATCH_SIZE),
  );
}
