/*
 * Checks what a post's media turn into on the page, and what is left when the gallery's code can't
 * be loaded. The first test counts elements for several mixes of pictures and videos; the second
 * taps a picture while loading is made to fail.
 */
import { TestBed } from '@angular/core/testing';

import { samplePicture } from '@testing/sample-pictures';
import { HeaderService } from '../../../frame/header/header.service';
import { OverlayService } from '../../../frame/overlay/overlay.service';
import { LazyPart } from '../../../page/lazy-part';
import { PostMediaComponent } from './post-media.component';

const VIDEO = { id: 1, video: 'film.mp4', thumbnail: samplePicture(20), is_transcoded: true };

describe('PostMediaComponent', () => {
  // A lone picture gets no thumbnails, but beside a video even one does, since the large place is
  // then taken. Of five pictures the first three become thumbnails, and the veil counts the rest:
  // 5 - 3 = 2.
  it.each([
    { images: 1, videos: [], shown: { pictures: 1, thumbnails: 0, veil: undefined } },
    { images: 2, videos: [], shown: { pictures: 1, thumbnails: 2, veil: undefined } },
    { images: 5, videos: [], shown: { pictures: 1, thumbnails: 3, veil: '+ 2' } },
    { images: 0, videos: [VIDEO], shown: { pictures: 0, thumbnails: 0, veil: undefined } },
    { images: 1, videos: [VIDEO], shown: { pictures: 0, thumbnails: 1, veil: undefined } },
  ])('shows $images pictures and $videos.length videos', async ({ images, videos, shown }) => {
    const fixture = TestBed.createComponent(PostMediaComponent);
    const pictures = Array.from({ length: images }, (_, id) => ({
      id,
      url: samplePicture(id * 40),
    }));
    fixture.componentRef.setInput('post', { images: pictures, videos });
    await fixture.whenStable();

    const element = fixture.nativeElement as HTMLElement;
    expect({
      pictures: element.querySelectorAll('.picture').length,
      thumbnails: element.querySelectorAll('.thumbnail').length,
      veil: element.querySelector('.veil')?.textContent,
    }).toEqual(shown);
    expect(element.querySelectorAll('video')).toHaveLength(videos.length);
  });

  it('tells when the gallery can not be fetched', async () => {
    // The component makes its own `LazyPart`, so the method is replaced on the prototype, and this
    // before the tap that calls it.
    vi.spyOn(LazyPart.prototype, 'load').mockRejectedValue(new TypeError());
    const told = vi.fn();
    TestBed.inject(HeaderService).dialog$.subscribe(told);
    const fixture = TestBed.createComponent(PostMediaComponent);
    fixture.componentRef.setInput('post', { images: [{ url: samplePicture(0) }] });
    await fixture.whenStable();

    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('.picture')?.click();

    // The tap doesn't wait for the loading, so the message is polled for. By then the gallery must
    // be closed again, or an empty overlay would stay over the page.
    await expect.poll(() => told).toHaveBeenCalledWith(expect.objectContaining({ error: true }));
    expect(TestBed.inject(OverlayService).overlay$.value).toBeNull();
  });
});
