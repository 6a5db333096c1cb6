const MULTIPLIERS = [1, 5, 10];
const DARKENING = 0.2;

/** The colour of a person's name: the same all through one chat, and another in the next. */
export function authorColor(chatCreatedAt: string, userId: number | null | undefined): string {
  if (userId === null || userId === undefined) {
    return '#ccc';
  }
  const base = ((Date.parse(chatCreatedAt) || 0) % 128) * userId * 8;
  const channels = MULTIPLIERS.map((multiplier) => {
    const value = (base * multiplier) % 255;
    // A single digit stands for itself twice, as in "#abc".
    const full = value < 16 ? value * 17 : value;
    return Math.round(full * (1 - DARKENING))
      .toString(16)
      .padStart(2, '0');
  });
  return `#${channels.join('')}`;
}
