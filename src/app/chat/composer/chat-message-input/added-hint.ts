import { Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { concat, debounceTime, map, merge, of, pairwise, skip, switchMap, take, timer } from 'rxjs';

const COUNT_TIME = 50;
const HINT_DELAY = 250;
const HINT_TIME = 1500;

/**
 * Tells by how much the count has grown, for a moment after that; null otherwise. What is added in
 * quick succession counts together.
 */
export function addedHint(count: Signal<number>): Signal<number | null> {
  const count$ = toObservable(count);
  const hint$ = merge(count$.pipe(take(1)), count$.pipe(skip(1), debounceTime(COUNT_TIME))).pipe(
    pairwise(),
    switchMap(([before, now]) =>
      now > before
        ? concat(
            timer(HINT_DELAY).pipe(map(() => now - before)),
            timer(HINT_TIME).pipe(map(() => null)),
          )
        : of(null),
    ),
  );
  return toSignal(hint$, { initialValue: null });
}
