/*
 * Subscribes to the three kinds of knock and checks what reaches the plug-in. The spies in
 * `events` are shared by the tests and cleared before each.
 */
import { TestBed } from '@angular/core/testing';

import { useNativeSide } from '@testing/native-side';
import { TapticEngineService } from './taptic-engine.service';

describe('TapticEngineService', () => {
  const events = { next: vi.fn(), error: vi.fn(), complete: vi.fn() };
  beforeEach(() => vi.clearAllMocks());

  it('knocks once for each subscription', () => {
    const haptics = { selection: vi.fn(), notification: vi.fn(), impact: vi.fn() };
    useNativeSide({ haptics });
    const service = TestBed.inject(TapticEngineService);
    // `selection$` is built together with the service, yet building it must not knock.
    expect(haptics.selection).not.toHaveBeenCalled();

    service.selection$.subscribe(events);
    service.notification$('success').subscribe(events);
    service.impact$('light').subscribe(events);

    expect(haptics.selection).toHaveBeenCalledOnce();
    expect(haptics.notification).toHaveBeenCalledExactlyOnceWith({ type: 'success' });
    expect(haptics.impact).toHaveBeenCalledExactlyOnceWith({ style: 'light' });
    expect(events.complete).toHaveBeenCalledTimes(3);
  });

  it('stays silent on a device that has no such engine', () => {
    vi.spyOn(console, 'log').mockReturnValue();
    useNativeSide();

    TestBed.inject(TapticEngineService).selection$.subscribe(events);

    // Silence includes the completion: the stream stays open, so code that waits for its end would
    // wait on.
    Object.values(events).forEach((event) => expect(event).not.toHaveBeenCalled());
  });
});
