/**
 * The full form of an address that may be opened: a web address, an object URL of this app, or an
 * address relative to the app. Anything else, such as "javascript:", counts as none.
 */
export function safeAddress(address: string | null | undefined): string | null {
  if (!address || !URL.canParse(address, document.baseURI)) {
    return null;
  }
  const { href, protocol } = new URL(address, document.baseURI);
  // A native shell may serve the app under a scheme of its own.
  const ownPlaces = [`blob:${window.origin}/`, new URL('.', document.baseURI).href];
  const isSafe =
    ['http:', 'https:'].includes(protocol) || ownPlaces.some((place) => href.startsWith(place));
  return isSafe ? href : null;
}
