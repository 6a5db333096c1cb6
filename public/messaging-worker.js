// Runs in the browser beside the app, and also while no page of it is open.

const APP = new URL('./', self.location.href).href;

self.addEventListener('install', () => self.skipWaiting());

self.addEventListener('push', (event) => event.waitUntil(showMessage(event.data)));

self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  event.waitUntil(openApp());
});

async function showMessage(data) {
  const windows = await appWindows();
  // Who has the app before the eyes sees what is new in it.
  if (windows.some(({ visibilityState }) => visibilityState === 'visible')) {
    return;
  }
  const { title = 'Zentory', body } = notificationIn(data);
  await self.registration.showNotification(title, { body, icon: 'assets/images/zentory.png' });
}

function notificationIn(data) {
  try {
    return data.json().notification ?? {};
  } catch {
    return { body: data?.text() };
  }
}

async function openApp() {
  const [appWindow] = await appWindows();
  await (appWindow ? appWindow.focus() : self.clients.openWindow(APP));
}

async function appWindows() {
  const windows = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  // The app is one page, whose address goes on after "#".
  return windows.filter(({ url }) => [APP, `${APP}index.html`].includes(url.split(/[?#]/)[0]));
}
