/*
 * Registers a wake-up callback against three native sides, one that accepts it, one that throws
 * and one without the plug-in, and expects the same single emission and completion from each.
 */
import { TestBed } from '@angular/core/testing';

import { useNativeSide } from '@testing/native-side';
import { BackgroundFetchService } from './background-fetch.service';

describe('BackgroundFetchService', () => {
  it.each([
    { situation: 'is there', bridge: { backgroundFetch: { configure: () => undefined } } },
    {
      situation: 'fails',
      bridge: {
        backgroundFetch: {
          // Throws synchronously, so the error lands in the service's `catch` and not in the
          // `failure` callback.
          configure: () => {
            throw new Error('not allowed');
          },
        },
      },
    },
    { situation: 'is missing', bridge: {} },
  ])('reports the registration as done when the plug-in $situation', ({ bridge }) => {
    vi.spyOn(console, 'log').mockReturnValue();
    const events = { next: vi.fn(), error: vi.fn(), complete: vi.fn() };
    useNativeSide(bridge);

    TestBed.inject(BackgroundFetchService)
      .configure(() => undefined)
      .subscribe(events);

    expect(events.next).toHaveBeenCalledOnce();
    expect(events.complete).toHaveBeenCalledOnce();
  });
});
