import { debounce, MonoTypeOperatorFunction, of, timer } from 'rxjs';

/** Lets the last of several quick values through after a pause (ms); without one, each at once. */
export function whenSettled<T>(
  pause: () => number | null | undefined,
): MonoTypeOperatorFunction<T> {
  return debounce(() => {
    const time = pause();
    return time ? timer(time) : of(0);
  });
}
