/*
 * Makes files in memory for upload tests, hands them to a file chooser, and can hold back the
 * decoding of photos in the page. Nothing is read from disk.
 */
import type { Locator, Page } from '@playwright/test';

export interface ChosenFile {
  readonly name: string;
  readonly mimeType: string;
  readonly buffer: Buffer;
}

/** A picture of one colour. */
export async function picture(page: Page, name: string, color = 'teal'): Promise<ChosenFile> {
  // The drawing runs in the browser, which has a canvas; a string comes back because the canvas
  // itself can't cross to the test.
  const address = await page.evaluate((fill) => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 800, height: 600 });
    const context = canvas.getContext('2d') as CanvasRenderingContext2D;
    context.fillStyle = fill;
    context.fillRect(0, 0, canvas.width, canvas.height);
    return canvas.toDataURL();
  }, color);
  // In a data URL the content follows the first comma, so that part is decoded from base64.
  return {
    name,
    mimeType: 'image/png',
    buffer: Buffer.from(address.split(',')[1] ?? '', 'base64'),
  };
}

export function textFile(name: string, text = name): ChosenFile {
  return { name, mimeType: 'text/plain', buffer: Buffer.from(text) };
}

/** Taps the button, and answers the file chooser that it opens. */
export async function chooseFiles(button: Locator, ...files: readonly ChosenFile[]): Promise<void> {
  // The wait begins before the click that opens the chooser, or the event could be missed.
  const chooser = button.page().waitForEvent('filechooser');
  await button.click();
  await (await chooser).setFiles([...files]);
}

/** No preview of a photo is finished until the function that this gives is called. */
export async function holdPreviews(page: Page): Promise<() => Promise<void>> {
  // Call this after the page has loaded and before a photo is picked: a reload drops the
  // replacement, and decoding that has begun is not held.
  await page.evaluate(() => {
    const decode = window.createImageBitmap.bind(window) as (...args: unknown[]) => unknown;
    // Once resolved, the promise stays so, and later calls decode without waiting.
    const released = new Promise((resolve) => addEventListener('previews', resolve));
    Object.assign(window, {
      createImageBitmap: (...args: unknown[]) => released.then(() => decode(...args)),
    });
  });
  return () => page.evaluate(() => void dispatchEvent(new Event('previews')));
}
