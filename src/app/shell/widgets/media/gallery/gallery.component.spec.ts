/*
 * Drives the gallery with touches, keys and clicks and judges it by the picture that comes to rest
 * in the middle of the screen. Each test calls open first, as the helpers wait on the fixture it
 * creates. The position in the list is read from the alt text, such as "2 / 3", and the
 * enlargement from the picture's rectangle.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';
import { page, userEvent } from 'vitest/browser';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { TranslateService } from '@core/i18n/translate.service';
import { samplePicture } from '@testing/sample-pictures';
import { Point, touch } from '@testing/touch';
import { GalleryComponent } from './gallery.component';

const IMAGES = [10, 100, 200].map((hue) => samplePicture(hue));

describe('GalleryComponent', () => {
  const download = vi.fn(() => of(true));
  let fixture: ComponentFixture<GalleryComponent>;

  async function open(inputs: Readonly<Record<string, unknown>>): Promise<void> {
    // The mock is shared by the tests, so earlier calls are dropped here; its answer stays.
    download.mockClear();
    TestBed.configureTestingModule({
      providers: [{ provide: FileTransferService, useValue: { download } }],
    });
    // The download button is looked up by its English name.
    TestBed.inject(TranslateService).use('en');
    fixture = TestBed.createComponent(GalleryComponent);
    for (const [name, value] of Object.entries(inputs)) {
      fixture.componentRef.setInput(name, value);
    }
    await fixture.whenStable();
  }

  /** The picture in the middle of the screen, once nothing moves any more. */
  async function shownPicture(): Promise<HTMLImageElement> {
    await fixture.whenStable();
    // Waits for transitions only, as an endless animation such as a turning spinner would never
    // finish.
    const motions = document.getAnimations().filter((motion) => motion instanceof CSSTransition);
    // A cancelled transition rejects its promise, which must not fail the test.
    await Promise.allSettled(motions.map(({ finished }) => finished));
    // Lists the elements at that point from top to bottom, so one lying over the picture doesn't
    // hide it.
    const middle = document.elementsFromPoint(centre().x, centre().y);
    return middle.find((element) => element instanceof HTMLImageElement)!;
  }

  const centre = (): Point => ({ x: innerWidth / 2, y: innerHeight * 0.44 });

  // Moves from the centre in two equal steps. A negative distance goes left, to the next picture.
  async function swipe(distance: number): Promise<void> {
    const { x, y } = centre();
    await touch([
      { x, y },
      { x: x + distance / 2, y },
      { x: x + distance, y },
    ]);
  }

  async function doubleTap(): Promise<void> {
    await touch([centre()]);
    await touch([centre()]);
  }

  it('goes from picture to picture with the finger and stops at the ends', async () => {
    await open({ images: IMAGES, current: 1 });
    const seen: string[] = [];
    // Starts at the second picture, as current counts from 0. The second swipe and the last one
    // push against an end and change nothing.
    for (const distance of [-120, -120, 120, 120, 120]) {
      await swipe(distance);
      seen.push((await shownPicture()).alt);
    }
    expect(seen).toEqual(['3 / 3', '3 / 3', '2 / 3', '1 / 3', '1 / 3']);
  });

  it('moves an enlarged picture, as far as its edge, instead of the gallery', async () => {
    await open({ images: IMAGES });
    const whole = (await shownPicture()).getBoundingClientRect();

    await doubleTap();
    const enlarged = (await shownPicture()).getBoundingClientRect();
    expect(enlarged.width).toBeGreaterThan(2 * whole.width);

    await swipe(-50);
    const moved = await shownPicture();
    expect(moved.alt).toBe('1 / 3');
    // The picture follows the finger one to one, to within half a pixel.
    expect(moved.getBoundingClientRect().left).toBeCloseTo(enlarged.left - 50, 0);

    // Pushes on until the right edge of the picture meets that of the window, where it has to
    // stop.
    for (let time = 0; time < 4; time += 1) {
      await swipe(-150);
    }
    expect((await shownPicture()).getBoundingClientRect().right).toBeCloseTo(innerWidth, 0);

    // The second double tap undoes the enlargement, so the next swipe changes the picture again.
    await doubleTap();
    await swipe(-120);
    expect((await shownPicture()).alt).toBe('2 / 3');
  });

  it('enlarges a picture as far as two fingers are spread', async () => {
    await open({ images: IMAGES });
    const { width } = (await shownPicture()).getBoundingClientRect();
    const { x, y } = centre();

    // The fingers start 80 pixels apart and end 160 apart, so the width has to double.
    await touch(
      [
        { x: x - 40, y },
        { x: x - 80, y },
      ],
      [
        { x: x + 40, y },
        { x: x + 80, y },
      ],
    );

    const picture = await shownPicture();
    expect(picture.alt).toBe('1 / 3');
    expect(picture.getBoundingClientRect().width).toBeCloseTo(2 * width, 0);
  });

  it('offers the small pictures although one of them is broken', async () => {
    // The last entry can't be decoded, but it still counts in the labels.
    await open({ images: [...IMAGES, 'data:image/png,broken'] });
    await page.getByRole('button', { name: '3 / 4' }).click();
    expect((await shownPicture()).alt).toBe('3 / 4');
  });

  it('takes the arrow keys at once and gives the focus back in the end', async () => {
    // Must have the focus before the gallery opens, or there would be nothing to give back.
    const opener = document.body.appendChild(document.createElement('button'));
    opener.focus();
    await open({ images: IMAGES });
    // No click comes first, so the gallery has to take the keys by itself: from 1 to 3 and back to
    // 2.
    await userEvent.keyboard('{ArrowRight}{ArrowRight}{ArrowLeft}');
    expect((await shownPicture()).alt).toBe('2 / 3');

    fixture.destroy();
    expect(document.activeElement).toBe(opener);
    // Added by hand, so the test bed would not remove it.
    opener.remove();
  });

  // Each inner list holds the arguments of one call. The button and the outside request each make
  // one for the third picture; without pictures neither does.
  it.each([
    { images: IMAGES, current: 2, downloads: [[IMAGES[2]], [IMAGES[2]]] },
    { images: [], current: 0, downloads: [] },
  ])('downloads the shown picture of $images.length', async ({ images, current, downloads }) => {
    const requestDownload = new Subject<boolean>();
    await open({ images, current, requestDownload });

    await page.getByRole('button', { name: 'Download' }).click();
    requestDownload.next(true);

    expect(download.mock.calls).toEqual(downloads);
  });
});
