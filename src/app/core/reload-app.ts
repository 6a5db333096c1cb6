let isReloading = false;

/** For when the user has agreed already, or can't stay: they aren't asked about begun work. */
export function reloadApp(): void {
  isReloading = true;
  location.reload();
}

export function isAppReloading(): boolean {
  return isReloading;
}
