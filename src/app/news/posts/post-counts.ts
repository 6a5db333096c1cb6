/*
 * Holds one number per post under a field name chosen at construction, and publishes the whole
 * collection whenever a merge changes something.
 */
import { BehaviorSubject } from 'rxjs';

type PostCount<K extends string> = Readonly<Record<'post_id' | K, number>>;

/** How many likes, or comments, each post has. */
export class PostCounts<K extends string> {
  readonly total$ = new BehaviorSubject<readonly PostCount<K>[]>([]);

  private readonly _counts = new Map<number, PostCount<K>>();

  constructor(private readonly _field: K) {}

  get(postId: number): number | undefined {
    return this._counts.get(postId)?.[this._field];
  }

  merge(counts: readonly PostCount<K>[]): void {
    // For an unknown post `get` gives undefined, so even a first count of 0 is a change.
    const changed = counts.filter((count) => this.get(count.post_id) !== count[this._field]);
    if (changed.length) {
      changed.forEach((count) => this._counts.set(count.post_id, count));
      this.total$.next([...this._counts.values()]);
    }
  }

  clear(): void {
    this._counts.clear();
    this.total$.next([]);
  }
}
