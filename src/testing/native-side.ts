import { NativeBridge, PushPlugin } from '@core/bridge/native-bridge';

/** Gives the app a phone's native side, made of what the test hands in, and reports it ready. */
export function useNativeSide(bridge: NativeBridge = {}): void {
  window.nativeBridge = bridge;
  document.dispatchEvent(new Event('deviceready'));
}

/** Lets the browser name another device; gives the way back with `vi.restoreAllMocks`. */
export function useUserAgent(userAgent: string, vendor = ''): void {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
  vi.spyOn(navigator, 'vendor', 'get').mockReturnValue(vendor);
}

/** A phone's push messaging that answers at once; a test replaces what it looks at. */
export function pushPlugin(parts: Partial<PushPlugin> = {}): PushPlugin {
  return {
    onBackgroundMessage: () => undefined,
    onMessage: () => undefined,
    requestPermission: () => Promise.resolve(),
    getToken: () => Promise.resolve('push-token'),
    onTokenRefresh: () => new Promise(() => undefined),
    deleteToken: () => Promise.resolve(),
    ...parts,
  };
}
