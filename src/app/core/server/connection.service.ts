import { inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  EMPTY,
  interval,
  Observable,
  ReplaySubject,
  take,
  tap,
  timeout,
} from 'rxjs';

import { DeviceService } from '../bridge/device/device.service';
import { ApiService } from './api.service';

const CHECK_INTERVAL = 40_000;
const CHECK_TIMEOUT = 20_000;

interface PingReply {
  readonly status?: string;
}

/** Watches whether the installation's server answers. Templates follow what it tells. */
@Service()
export class ConnectionService {
  private readonly _apiService = inject(ApiService);

  /** Whether the server answered the last check. */
  readonly connected$ = new BehaviorSubject(true);

  private readonly _isConnected = toSignal(this.connected$, { requireSync: true });
  private readonly _isOnline = toSignal(inject(DeviceService).onlineStatusObservable, {
    requireSync: true,
  });
  private readonly _offlineMessageClosed = signal(false);

  constructor() {
    interval(CHECK_INTERVAL)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.connectionCheck());
  }

  get isConnected(): boolean {
    return this._isConnected();
  }

  /** Whether the device has a network. */
  get isOnline(): boolean {
    return this._isOnline();
  }

  /** The user has closed the message that the device is offline, which stays away from then on. */
  get offlineMessageClosed(): boolean {
    return this._offlineMessageClosed();
  }

  set offlineMessageClosed(isClosed: boolean) {
    this._offlineMessageClosed.set(isClosed);
  }

  connected(state: boolean): void {
    this.connected$.next(state);
  }

  /** Asks the server at once, also without a subscriber; gives its reply, or its failure. */
  connectionCheck(): Observable<PingReply | null> {
    if (!this._apiService.apiUrl) {
      return EMPTY;
    }
    const reply$ = new ReplaySubject<PingReply | null>(1);
    this._apiService
      .get$<PingReply | null>('/ping')
      .pipe(
        timeout(CHECK_TIMEOUT),
        take(1),
        tap({
          next: (reply) => this.connected(reply?.status === 'ok'),
          error: () => this.connected(false),
        }),
      )
      .subscribe(reply$);
    return reply$;
  }
}
