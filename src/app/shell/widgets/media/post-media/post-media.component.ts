import { Component, computed, input, output, signal } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ModalOverlayDirective } from '../../../frame/overlay/modal-overlay.directive';
import { OverlayCloseComponent } from '../../../frame/overlay/overlay-close.component';
import { LazyPart } from '../../../page/lazy-part';
import { GalleryComponent } from '../gallery/gallery.component';
import { VideoComponent, VideoRecord } from '../video/video.component';

const THUMBNAILS = 3;

export interface Media {
  readonly images?: readonly { readonly url: string }[] | null;
  readonly videos?: readonly VideoRecord[] | null;
}

/** The pictures of a post or an event, which open full screen, and its video. */
@Component({
  selector: 'zen-base-post-media',
  imports: [
    GalleryComponent,
    ModalOverlayDirective,
    OverlayCloseComponent,
    TranslatePipe,
    VideoComponent,
  ],
  templateUrl: './post-media.component.html',
  styleUrl: './post-media.component.scss',
})
export class PostMediaComponent {
  readonly post = input.required<Media>();
  /** When false, the host shows the picture at `opened`. */
  readonly hasGallery = input(true);
  /** The position of the tapped picture. */
  readonly opened = output<number>();

  protected readonly galleryImages = computed(
    () => this.post().images?.map(({ url }) => url) ?? [],
  );
  protected readonly video = computed(() => this.post().videos?.[0]);
  protected readonly thumbnails = computed(() => {
    const images = this.galleryImages();
    return images.length > (this.video() ? 0 : 1) ? images.slice(0, THUMBNAILS) : [];
  });
  protected readonly hiddenCount = computed(() => this.galleryImages().length - THUMBNAILS);
  /** The picture that was looked at last, and with which the gallery opens. */
  protected readonly current = signal<number | null>(null);
  protected readonly showGallery = signal(false);
  protected readonly gallery = new LazyPart(() => import('../gallery/gallery.component'));

  protected open(index = this.current()): void {
    this.opened.emit(index ?? 0);
    if (!this.hasGallery()) {
      return;
    }
    this.current.set(index);
    this.showGallery.set(true);
    void this.gallery.loadOrTell().then((isLoaded) => isLoaded || this.showGallery.set(false));
  }
}
