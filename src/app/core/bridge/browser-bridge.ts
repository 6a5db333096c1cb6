import { startWebPush } from './push/web-push';

// Without the prefix of the keys that a logout clears: `PushRegisterService` takes a new device id
// for another device, and logs the user out.
const DEVICE_ID_KEY = 'zentory_device_id';

/**
 * Stands in for the native shell when the app runs in a browser: it keeps a device id, reports the
 * app as paused while its page is hidden, lets push messages show up, and says that the device is
 * ready.
 */
export function startBrowserBridge(): void {
  if (window.nativeBridge) {
    return;
  }
  window.nativeBridge = {
    platformId: 'browser',
    device: { uuid: deviceId(), platform: 'browser' },
  };
  document.addEventListener('visibilitychange', () => report(document.hidden ? 'pause' : 'resume'));
  startWebPush();
  report('deviceready');
}

function report(event: string): void {
  document.dispatchEvent(new Event(event, { bubbles: true }));
}

function deviceId(): string {
  try {
    const id = localStorage.getItem(DEVICE_ID_KEY) ?? randomId();
    localStorage.setItem(DEVICE_ID_KEY, id);
    return id;
  } catch {
    return randomId();
  }
}

// Not by `crypto.randomUUID`, which is missing on pages served over plain http.
function randomId(): string {
  return Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join('');
}
