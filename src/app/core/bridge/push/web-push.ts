/** Lets push messages show up in a browser, also while no page of the app is open. */
export function startWebPush(): void {
  // Later, because the start page needs the network first.
  window.addEventListener('load', () => {
    // Missing on pages that came over an unsafe connection.
    navigator.serviceWorker?.register('messaging-worker.js').catch(() => undefined);
  });
}

/** Ends the browser's push messages, so that the next user doesn't see those of the last one. */
export async function endWebPush(): Promise<void> {
  const registration = await navigator.serviceWorker?.getRegistration();
  const subscription = await registration?.pushManager.getSubscription();
  await subscription?.unsubscribe();
}
