/** Below this luminance a colour has a contrast of 4.5 to white, and to the light grey of a hover. */
const LUMINANCE_LIMIT = 0.16;

/** The colour, darkened as far as text in it or white text on it needs. People pick any colour. */
export function readableColor(color: string): string {
  if (!/^#[\da-f]{6}$/i.test(color)) {
    return color;
  }
  let channels = [1, 3, 5].map((place) => parseInt(color.slice(place, place + 2), 16));
  while (luminanceOf(channels) > LUMINANCE_LIMIT) {
    channels = channels.map((channel) => Math.floor(channel * 0.95));
  }
  return `rgb(${channels.join(' ')})`;
}

function luminanceOf(channels: readonly number[]): number {
  const [red = 0, green = 0, blue = 0] = channels.map(
    (channel) => ((channel / 255 + 0.055) / 1.055) ** 2.4,
  );
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}
