import { featureState, type Installation } from '../frame/installation.ts';
import type { Person } from '../people.ts';

export interface Block {
  readonly id: number;
  readonly owner: Person;
  readonly blocked: Person;
  readonly created_at: string;
}

export const blocksOf = featureState(() => new Set<Block>());

/** Whether the reader has blocked the author, so that nothing of the author's reaches them. */
export function isBlocked(
  installation: Installation,
  reader: Person,
  author: Person | null | undefined,
): boolean {
  return [...blocksOf(installation)].some(
    ({ owner, blocked }) => owner === reader && blocked === author,
  );
}
