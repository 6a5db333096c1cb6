/** A colour from outside, or null for what is none: an address in its place would be called. */
export function safeColor(color: string | null | undefined): string | null {
  // A browser accepts whatever holds a variable, without looking at the rest.
  const isColor = !!color && CSS.supports('color', color) && !/(var|env|attr|if)\(/i.test(color);
  return isColor ? color : null;
}
