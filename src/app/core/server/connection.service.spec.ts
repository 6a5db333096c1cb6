/*
 * Checks how the periodic and the requested ping turn a server's replies into the connected state.
 * A stubbed `get$` plays the server and fake timers play the clock, so the 40 s interval and the
 * 20 s timeout pass at once. The timers must be faked before `watch` creates the service, because
 * its constructor starts the interval.
 */
import { TestBed } from '@angular/core/testing';
import { delay, NEVER, of, throwError } from 'rxjs';

import { useServer } from '@testing/core-testing';
import { ConnectionService } from './connection.service';

describe('ConnectionService', () => {
  const get$ = vi.fn();

  beforeEach(() => {
    vi.useFakeTimers();
    get$.mockReset();
  });
  afterEach(() => vi.useRealTimers());

  function watch(apiUrl: string | null = '/api'): ConnectionService {
    useServer({ get$, apiUrl });
    return TestBed.inject(ConnectionService);
  }

  it.each([
    { answer: 'says ok', reply: of({ status: 'ok' }), isConnected: true },
    { answer: 'says OK', reply: of({ status: 'OK' }), isConnected: false },
    { answer: 'says nothing', reply: of({}), isConnected: false },
    { answer: 'fails', reply: throwError(() => new Error('503')), isConnected: false },
    { answer: 'takes 19 s', reply: of({ status: 'ok' }).pipe(delay(19_000)), isConnected: true },
    { answer: 'takes forever', reply: NEVER, isConnected: false },
  ])('counts a server that $answer as connected: $isConnected', ({ reply, isConnected }) => {
    get$.mockReturnValue(reply);
    const service = watch();
    // Starts from the opposite state, so that only the check itself can bring about the expected
    // one.
    service.connected(!isConnected);

    vi.advanceTimersByTime(39_999);
    expect(get$).not.toHaveBeenCalled();
    // The check starts at 40 s and gives up at 60 s: a reply after 19 s still counts, silence
    // becomes a failure, and the next check at 80 s isn't reached.
    vi.advanceTimersByTime(1 + 20_000);

    expect(get$).toHaveBeenCalledExactlyOnceWith('/ping');
    expect(service.isConnected).toBe(isConnected);
  });

  it('goes on asking after a failure', () => {
    get$
      .mockReturnValueOnce(throwError(() => new Error('lost')))
      .mockReturnValue(of({ status: 'ok' }));
    const service = watch();

    vi.advanceTimersByTime(40_000);
    expect(service.isConnected).toBe(false);
    vi.advanceTimersByTime(40_000);
    expect(service.isConnected).toBe(true);
  });

  it('asks nobody while no server is known', () => {
    const service = watch(null);
    const complete = vi.fn();

    vi.advanceTimersByTime(80_000);
    service.connectionCheck().subscribe({ complete });

    expect(get$).not.toHaveBeenCalled();
    expect(complete).toHaveBeenCalledOnce();
    expect(service.isConnected).toBe(true);
  });

  it('asks once for a caller that waits for the reply', () => {
    get$.mockReturnValue(of({ status: 'ok' }));
    const next = vi.fn();

    // The stub has replied before this subscriber arrives, which gets the buffered reply without a
    // second request.
    watch().connectionCheck().subscribe(next);

    expect(get$).toHaveBeenCalledOnce();
    expect(next).toHaveBeenCalledExactlyOnceWith({ status: 'ok' });
  });
});
