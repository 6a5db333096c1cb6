import { inject, NgZone, Service } from '@angular/core';
import { BehaviorSubject, debounceTime, fromEvent, map, Observable, Subject } from 'rxjs';

import { nativeBridge } from '../native-bridge';
import { deliver, whenReady$ } from '../platform-ready';

// Some events are sent to the document and don't bubble up to the window. The capture phase passes
// the window in any case.
const CAPTURE = { capture: true };
/** A phone that wakes up loses its network for a moment. */
const OFFLINE_GRACE = 10_000;
const BACK_BUTTON_DELAY = 50;

/** Tells what device the app runs on, and what happens to it. */
@Service()
export class DeviceService {
  private readonly _zone = inject(NgZone);

  /** The app came back to the foreground. */
  readonly resume$ = new Subject<boolean>();
  readonly androidBackButton$ = new Subject<boolean>();

  readonly grantAndroidStoragePermissions$ = this._grant$([
    'READ_EXTERNAL_STORAGE',
    'WRITE_EXTERNAL_STORAGE',
  ]);
  readonly grantAndroidMediaPermissions$ = this._grant$([
    'READ_MEDIA_IMAGES',
    'READ_MEDIA_VIDEO',
    'READ_MEDIA_AUDIO',
  ]);
  readonly grantAndroidPostNotificationPermissions$ = this._grant$(['POST_NOTIFICATIONS']);
  readonly grantAndroidAudioPermissions$ = this._grant$(['MODIFY_AUDIO_SETTINGS', 'RECORD_AUDIO']);

  private readonly _online$ = new BehaviorSubject(true);
  private _resumedAt = Date.now();

  constructor() {
    fromEvent(window, 'resume', CAPTURE).subscribe(() => {
      this._resumedAt = Date.now();
      this.resume$.next(true);
      this._online$.next(true);
    });
    fromEvent(window, 'offline', CAPTURE).subscribe(() => {
      console.log('offline');
      if (Date.now() - this._resumedAt > OFFLINE_GRACE) {
        this._online$.next(false);
      }
    });
    fromEvent(window, 'online', CAPTURE).subscribe(() => {
      console.log('online');
      this._online$.next(true);
    });
    if (this.isAndroid) {
      fromEvent(window, 'backbutton', CAPTURE)
        .pipe(
          debounceTime(BACK_BUTTON_DELAY),
          map(() => true),
        )
        .subscribe(this.androidBackButton$);
    }
  }

  get isMobile(): boolean {
    return /android|webos|iphone|ipad|ipod|blackberry|iemobile|opera mini/i.test(
      navigator.userAgent,
    );
  }

  get isAndroid(): boolean {
    return /android/i.test(navigator.userAgent);
  }

  get isIOS(): boolean {
    return /iphone|ipad|ipod/i.test(navigator.userAgent);
  }

  get isSafari(): boolean {
    return /^((?!chrome|android).)*safari/i.test(navigator.userAgent);
  }

  get isDesktopSafari(): boolean {
    return (
      /safari/i.test(navigator.userAgent) &&
      navigator.vendor.includes('Apple Computer') &&
      !/mobi|android/i.test(navigator.userAgent)
    );
  }

  /** -1 off Android. */
  get androidMajorVersion(): number {
    return this.isAndroid
      ? parseInt(/android\s([0-9.]+)/i.exec(navigator.userAgent)?.[1] ?? '', 10)
      : -1;
  }

  get onlineStatus(): boolean {
    return this._online$.value;
  }

  get onlineStatusObservable(): Observable<boolean> {
    return this._online$.asObservable();
  }

  /** Emits once the user has answered; silent off Android and when the request fails. */
  private _grant$(permissions: readonly string[]): Observable<void> {
    return whenReady$(this._zone, (observer) => {
      if (!this.isAndroid) {
        return;
      }
      const plugin = nativeBridge().permissions;
      if (plugin) {
        plugin.requestPermissions(
          permissions,
          () => deliver(observer, undefined),
          () => undefined,
        );
      } else {
        console.log('permission plugin is not available');
      }
    });
  }
}
