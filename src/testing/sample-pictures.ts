/** The address of a drawn landscape, so that tests need no files. */
export function samplePicture(hue: number, width = 1200, height = 800): string {
  const sun = `<circle cx="900" cy="220" r="90" fill="hsl(${hue} 90% 92%)"/>`;
  const hills = `<path d="M0 620 300 320l220 240 200-180 480 300v120H0z" fill="hsl(${hue} 35% 35%)"/>`;
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 1200 800" preserveAspectRatio="xMidYMid slice"><rect width="1200" height="800" fill="hsl(${hue} 60% 75%)"/>${sun}${hills}</svg>`;
  return `data:image/svg+xml,${encodeURIComponent(drawing)}`;
}
