import { safeColor } from '@core/safety/safe-color';
import { luminanceOf } from '@core/settings/brightness';
import { DEFAULT_COLOR } from '../timeline.constants';

/** Below this luminance a colour has a contrast of 4.5 to white, and to the light grey of a hover. */
const LUMINANCE_LIMIT = 0.16;

/** The colour of a timeline or a resource as a style may take it. */
export function colorOf(record: { readonly color: string } | null | undefined): string {
  return safeColor(record?.color) ?? DEFAULT_COLOR;
}

/** The same, darkened as far as text in it or white text on it needs. People pick any colour. */
export function readableColorOf(record: { readonly color: string } | null | undefined): string {
  const color = colorOf(record);
  if (!/^#[\da-f]{6}$/i.test(color)) {
    return color;
  }
  let channels = [1, 3, 5].map((place) => parseInt(color.slice(place, place + 2), 16));
  while (luminanceOf(channels) > LUMINANCE_LIMIT) {
    channels = channels.map((channel) => Math.floor(channel * 0.95));
  }
  return `rgb(${channels.join(' ')})`;
}
