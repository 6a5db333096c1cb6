/*
 * Gathers push tokens from three sources, a login, a pause of the app and a renewal by the phone,
 * and posts each with the device's data while somebody is logged in. The constructor wires
 * everything up, so the service works from its injection on. A logout gives the token up, and a
 * stored device that differs from this one forces a logout.
 */
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { delay, filter, fromEvent, merge, Observable, switchMap } from 'rxjs';

import { AuthService } from '../../account/auth.service';
import { ApiService } from '../../server/api.service';
import { PersistanceService } from '../../storage/persistance.service';
import { nativeBridge } from '../native-bridge';
import { PlatformReady } from '../platform-ready';
import { PushService } from './push.service';
import { endWebPush } from './web-push';

const REGISTER_DELAY = 500;
/** The device that was registered last. */
const DEVICE_KEY = 'register_num';

/** Tells the server where the push messages of the user go, for as long as somebody is logged in. */
@Service()
export class PushRegisterService {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _persistanceService = inject(PersistanceService);
  private readonly _pushService = inject(PushService);

  constructor() {
    // Tokens arrive later than the event that asked for them, so the login is checked when the
    // token is there.
    merge(this._tokenAfterLogin$(), this._tokenAtPause$(), this._pushService.tokenRefresh$)
      .pipe(
        filter(() => this._authService.is_logged_in),
        takeUntilDestroyed(),
      )
      .subscribe((token) => this._register(token));
    // Listens before the device check below, whose logout could otherwise find nobody here to give
    // the token up.
    PlatformReady.deviceready
      .pipe(switchMap(() => this._authService.logout$))
      .subscribe(() => this._unregister());
    PlatformReady.deviceready.subscribe(() => this._checkDevice());
  }

  /**
   * A refused permission emits nothing, so no token is asked for; a newer login replaces one that
   * is still waiting.
   */
  private _tokenAfterLogin$(): Observable<string> {
    return this._authService.login$.pipe(
      filter(Boolean),
      switchMap(() => this._pushService.grantPermission$),
      delay(REGISTER_DELAY),
      switchMap(() => this._pushService.token$),
    );
  }

  private _tokenAtPause$(): Observable<string> {
    return fromEvent(document, 'pause').pipe(
      filter(() => this._authService.is_logged_in),
      switchMap(() => this._pushService.token$),
    );
  }

  private _register(registration_id: string): void {
    const { uuid = null, platform = null } = nativeBridge().device ?? {};
    this._apiService
      .post$('/whoami/device/register', { registration_id, uuid, platform })
      .subscribe({
        // Stored only once the server has accepted the post, so a failed one leaves the former
        // device in place.
        next: () => this._persistanceService.set(DEVICE_KEY, uuid),
        // The next login or pause registers again.
        error: ({ status }: { status?: number }) =>
          console.error('push registration failed', status),
      });
  }

  private _unregister(): void {
    this._pushService.unregister$.subscribe();
    endWebPush().catch(() => undefined);
  }

  /** Logs out when the app's data, and with it the login, was copied here from another device. */
  private _checkDevice(): void {
    const uuid = nativeBridge().device?.uuid;
    const registered = this._persistanceService.get<string>(DEVICE_KEY);
    if (uuid && registered && registered !== uuid) {
      this._authService.logout();
      // Without this, the next start would find the old device and log out again: phone-0 stored
      // on phone-1 becomes phone-1 here.
      this._persistanceService.set(DEVICE_KEY, uuid);
    }
  }
}
