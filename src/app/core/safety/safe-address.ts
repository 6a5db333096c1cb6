/**
 * The full form of an address that may be opened: a web address, an object URL of this app, or an
 * address relative to the app. Anything else, such as "javascript:", counts as none.
 */
export function safeAddress(address: string | null | undefined): string | null {
  const url = address ? parse(address) : null;
  if (!url) {
    return null;
  }
  const { href, protocol } = url;
  // A native shell may serve the app under a scheme of its own.
  const ownPlaces = [`blob:${window.origin}/`, new URL('.', document.baseURI).href];
  const isSafe =
    ['http:', 'https:'].includes(protocol) || ownPlaces.some((place) => href.startsWith(place));
  return isSafe ? href : null;
}

/** `URL.canParse` came later than the oldest phones that the app runs on. */
function parse(address: string): URL | null {
  try {
    return new URL(address, document.baseURI);
  } catch {
    return null;
  }
}
