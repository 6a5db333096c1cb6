/*
 * Drives the one shared tracker with fake timers, so that a time-out of a minute passes at once.
 * The first two tests watch how a time-out ends an operation and how a restart replaces it; the
 * table asks about several operations at once.
 */
import { tracker, TrackedOperation, TrackingMode } from './tracker';

describe('tracker', () => {
  beforeEach(() => {
    vi.useFakeTimers();
    // The tracker outlives each test, so what one test leaves running would still count in the
    // next.
    tracker.ongoing.next(new Map());
  });

  afterEach(() => vi.useRealTimers());

  it('finishes what nobody finishes after a minute', () => {
    const states: boolean[] = [];
    tracker.isOngoingObservable('save').subscribe((isOngoing) => states.push(isOngoing));
    tracker.start('save', 'a');
    tracker.start('save', 'b', 10);

    vi.advanceTimersByTime(59_999);
    expect(tracker.isOngoing('save', 'a')).toBe(true);
    expect(tracker.isOngoing('save', 'b')).toBe(false);
    vi.advanceTimersByTime(1);

    // The first false is the state at subscription. Neither the start nor the end of "b" shows,
    // because "a" keeps the subject running throughout.
    expect(states).toEqual([false, true, false]);
  });

  it("leaves an operation that was started again to the second start's time-out", () => {
    tracker.start('save', 'a', 100);
    tracker.finish('save', 'a');
    tracker.start('save', 'a', 1000);

    // Past the first time-out of 100 ms, but short of the second. Finishing "a" has already ended
    // the first timer.
    vi.advanceTimersByTime(500);

    expect(tracker.isOngoing('save', 'a')).toBe(true);
  });

  it.each<{ operations: TrackedOperation[]; mode: TrackingMode; expected: boolean }>([
    { operations: [{ subject: 'save' }, { subject: 'load' }], mode: 'SOME', expected: true },
    { operations: [{ subject: 'save' }, { subject: 'load' }], mode: 'ALL', expected: false },
    { operations: [{ subject: 'save', id: ['a', 'c'] }], mode: 'SOME', expected: true },
    { operations: [{ subject: 'save', id: ['a', 'c'] }], mode: 'ALL', expected: false },
    { operations: [{ subject: 'save', id: ['a', 'b'] }], mode: 'ALL', expected: true },
    { operations: [{ subject: 'save', id: 'c' }], mode: 'SOME', expected: false },
  ])('says whether $mode of $operations run', ({ operations, mode, expected }) => {
    tracker.start('save', 'a');
    tracker.start('save', 'b');

    expect(tracker.areOngoing(operations, mode)).toBe(expected);
  });
});
