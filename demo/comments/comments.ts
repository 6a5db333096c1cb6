/*
 * Defines a comment and builds new ones; the caller supplies the id, and the time of creation is
 * taken on the spot.
 */
import { now } from '../frame/time.ts';
import type { Person } from '../people.ts';

export interface Comment {
  readonly id: number;
  readonly owner: Person;
  readonly created_at: string;
  /** The id of the comment that this one answers. */
  readonly parent_comment: number | null;
  readonly likedBy: Set<number>;
  content: string;
  image: string | null;
  file: { file: string; name: string; extension: string; size: number } | null;
  updated_at: string | null;
  updatedBy: Person | null;
  is_deleted: boolean;
}

export function createComment(
  id: number,
  owner: Person,
  content: string,
  given: Partial<Comment> = {},
): Comment {
  // The given fields are spread last and win over the defaults, even over content; a key present
  // with the value undefined would wipe its default.
  return {
    id,
    owner,
    content,
    created_at: now(),
    parent_comment: null,
    likedBy: new Set(),
    image: null,
    file: null,
    updated_at: null,
    updatedBy: null,
    is_deleted: false,
    ...given,
  };
}
