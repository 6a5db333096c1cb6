/*
 * Crops a very large picture while canvases above a pixel limit refuse to draw, and checks that
 * the result is neither too large nor blank.
 */
import { TestBed } from '@angular/core/testing';
import { page } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { startCore } from '@testing/core-testing';
import { samplePicture } from '@testing/sample-pictures';
import { ImageCrop } from '../../attachment.model';
import { EditImageComponent } from './edit-image.component';

/** Pixels of the largest canvas that phones of some years ago draw on. */
const CANVAS_LIMIT = 4096 * 4096;

describe('EditImageComponent', () => {
  // The spy sits on the prototype that all canvases share, so it must not outlive the test.
  afterEach(() => vi.restoreAllMocks());

  it('crops the photo of a good camera on a phone with small canvases', async () => {
    // Fetched before the spy replaces it; otherwise the mock would call itself.
    const draw = Reflect.get(CanvasRenderingContext2D.prototype, 'drawImage') as () => void;
    vi.spyOn(CanvasRenderingContext2D.prototype, 'drawImage').mockImplementation(function (
      this: CanvasRenderingContext2D,
      ...drawn: unknown[]
    ) {
      // A canvas over the limit stays blank without an error. The photo of 5712 by 4284 has
      // 24,470,208 pixels, the limit is 16,777,216, so drawing it at full size would yield
      // nothing.
      if (this.canvas.width * this.canvas.height <= CANVAS_LIMIT) {
        Reflect.apply(draw, this, drawn);
      }
    });
    startCore();
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(EditImageComponent);
    fixture.componentRef.setInput('url', samplePicture(100, 5712, 4284));
    // Subscribed before the click, so that the crop can't be missed.
    const cropped = new Promise<ImageCrop>((resolve) =>
      fixture.componentInstance.imageCrop.subscribe(resolve),
    );

    await page.getByRole('button', { name: 'Apply' }).click({ timeout: 15_000 });

    const photo = new Image();
    photo.src = (await cropped).base64;
    await photo.decode();
    expect(Math.max(photo.width, photo.height)).toBeLessThanOrEqual(4096);
    // A white centre would mean that the drawing was skipped.
    expect(colorAt(photo, 0.5)).not.toEqual([255, 255, 255, 255]);
  });
});

/**
 * Shifts the picture so that the wanted point falls on a canvas of one pixel. For a width of 4096
 * and `part` 0.5, it is drawn from -2048. The result is red, green, blue and alpha, or empty
 * without a context.
 */
function colorAt(picture: HTMLImageElement, part: number): number[] {
  const context = new OffscreenCanvas(1, 1).getContext('2d');
  context?.drawImage(picture, -picture.width * part, -picture.height * part);
  return [...(context?.getImageData(0, 0, 1, 1).data ?? [])];
}
