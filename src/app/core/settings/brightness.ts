const LINEAR = 0.055;
/** Below this luminance, white text is easier to read than black text. */
const DARK = 0.18;

/** 0 for black, 1 for white; the channels go to 255. */
export function luminanceOf(channels: readonly number[]): number {
  const [red = 0, green = 0, blue = 0] = channels.map(
    (channel) => ((channel / 255 + LINEAR) / (1 + LINEAR)) ** 2.4,
  );
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** Whether text on that background must be light. It may be any colour that a style can take. */
export function isDark(background: string): boolean {
  const pixel = document.createElement('canvas').getContext('2d');
  if (!pixel) {
    return false;
  }
  pixel.fillStyle = background;
  pixel.fillRect(0, 0, 1, 1);
  return luminanceOf([...pixel.getImageData(0, 0, 1, 1).data]) < DARK;
}
