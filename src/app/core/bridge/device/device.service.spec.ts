/*
 * Checks what the device service reads from the user agent and how it reacts to events of the
 * page. Fake timers also drive `Date.now()`, so the grace period and the back button's delay can
 * be met to the millisecond. The user agent must be set before the service is injected, because
 * the constructor decides there whether to listen for the back button.
 */
import { TestBed } from '@angular/core/testing';

import { useNativeSide, useUserAgent } from '@testing/native-side';
import { PermissionsPlugin } from '../native-bridge';
import { DeviceService } from './device.service';

const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 Version/17.4 Mobile/15E148 Safari/604.1';
const MAC_SAFARI =
  'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 Version/17.4 Safari/605.1.15';
/**
 * Names Safari too, but the look-ahead for `chrome|android` keeps `isSafari` false. `parseInt`
 * turns the version 12.1 into 12.
 */
const ANDROID =
  'Mozilla/5.0 (Linux; Android 12.1; Pixel 6) AppleWebKit/537.36 Chrome/130.0.0.0 Mobile Safari/537.36';
const DESKTOP_CHROME =
  'Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 Chrome/130.0.0.0 Safari/537.36';

describe('DeviceService', () => {
  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(console, 'log').mockReturnValue();
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  // Without digits after "Android" the version is parsed from an empty string, which gives NaN and
  // not the -1 of other devices. `toBe` compares by `Object.is`, so NaN matches itself. "Mobile"
  // in the iPhone's string is what keeps `isDesktopSafari` false there.
  it.each([
    ['an iPhone', IPHONE, 'Apple Computer, Inc.', ['isMobile', 'isIOS', 'isSafari'], -1],
    ['a Mac', MAC_SAFARI, 'Apple Computer, Inc.', ['isSafari', 'isDesktopSafari'], -1],
    ['an Android phone', ANDROID, 'Google Inc.', ['isMobile', 'isAndroid'], 12],
    ['an Android without a version', 'Android', '', ['isMobile', 'isAndroid'], NaN],
    ['a desktop browser', DESKTOP_CHROME, 'Google Inc.', [], -1],
  ])('knows %s', (_, userAgent, vendor, traits, androidVersion) => {
    useUserAgent(userAgent, vendor);
    const service = TestBed.inject(DeviceService);

    // The filter keeps this order, so the traits in the table must follow it.
    const names = ['isMobile', 'isAndroid', 'isIOS', 'isSafari', 'isDesktopSafari'] as const;
    expect(names.filter((name) => service[name])).toEqual(traits);
    expect(service.androidMajorVersion).toBe(androidVersion);
  });

  it('believes a lost network only 10 s after the app came back', () => {
    const service = TestBed.inject(DeviceService);
    // Moves the clock first and then reports the loss, so `time` counts from the last event.
    const lose = (time: number) => {
      vi.advanceTimersByTime(time);
      window.dispatchEvent(new Event('offline'));
      return service.onlineStatus;
    };

    // The loss must come more than 10,000 ms after the start: at exactly 10,000 it is ignored, at
    // 10,001 it counts. A resume restores the status at once and starts the period anew, hence the
    // same pair of checks again.
    expect(lose(10_000)).toBe(true);
    expect(lose(1)).toBe(false);
    // Sent to the document without bubbling; the service hears it on the window through the
    // capture phase.
    document.dispatchEvent(new Event('resume'));
    expect(service.onlineStatus).toBe(true);
    expect(lose(10_000)).toBe(true);
    expect(lose(1)).toBe(false);
    window.dispatchEvent(new Event('online'));
    expect(service.onlineStatus).toBe(true);
  });

  it.each([
    { device: 'an Android phone', userAgent: ANDROID, presses: 1 },
    { device: 'an iPhone', userAgent: IPHONE, presses: 0 },
  ])('takes quick presses of the back button for one on $device', ({ userAgent, presses }) => {
    useUserAgent(userAgent);
    const pressed = vi.fn();
    TestBed.inject(DeviceService).androidBackButton$.subscribe(pressed);

    // The presses come at 49, 98 and 147 ms, and each restarts the delay of 50 ms. One emission is
    // therefore due at 197 ms, and none at 196. On an iPhone nobody listens.
    for (let press = 0; press < 3; press++) {
      vi.advanceTimersByTime(49);
      document.dispatchEvent(new Event('backbutton'));
    }
    vi.advanceTimersByTime(49);
    expect(pressed).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    expect(pressed).toHaveBeenCalledTimes(presses);
  });

  describe('when it asks for permissions', () => {
    const request = vi.fn<PermissionsPlugin['requestPermissions']>();
    const events = { next: vi.fn(), error: vi.fn(), complete: vi.fn() };
    beforeEach(() => {
      vi.clearAllMocks();
      useNativeSide({ permissions: { requestPermissions: request } });
    });

    // `reply` is the position of the callback among the arguments of `requestPermissions`: 0 holds
    // the permissions, 1 is called on an answer and 2 on a failure. After a failure the stream
    // neither emits nor ends.
    it.each([
      { answer: 'answers', calls: 1, reply: 1 },
      { answer: 'fails', calls: 0, reply: 2 },
    ])('emits $calls times when Android $answer', ({ calls, reply }) => {
      useUserAgent(ANDROID);
      request.mockImplementation((...callbacks) => (callbacks[reply] as () => void)());
      TestBed.inject(DeviceService).grantAndroidAudioPermissions$.subscribe(events);

      expect(request.mock.lastCall?.[0]).toEqual(['MODIFY_AUDIO_SETTINGS', 'RECORD_AUDIO']);
      expect(events.next).toHaveBeenCalledTimes(calls);
      expect(events.complete).toHaveBeenCalledTimes(calls);
      expect(events.error).not.toHaveBeenCalled();
    });

    // The plug-in is there, so it is the check for Android that holds the request back.
    it('stays silent elsewhere', () => {
      useUserAgent(IPHONE);
      TestBed.inject(DeviceService).grantAndroidAudioPermissions$.subscribe(events);

      expect(request).not.toHaveBeenCalled();
      expect(events.complete).not.toHaveBeenCalled();
    });
  });
});
