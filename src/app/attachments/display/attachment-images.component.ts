import { Component, computed, input, output } from '@angular/core';

import { PostMediaComponent } from '@shell/widgets/media/post-media/post-media.component';
import { VideoRecord } from '@shell/widgets/media/video/video.component';
import { AttachmentImage } from '../attachment.model';

/**
 * The pictures and the video of a saved object, such as an event: one large, and a strip of small
 * ones. With `[hasGallery]="true"` a tap opens the gallery, and the host has nothing to do; otherwise
 * the host opens its own at `indexChange`.
 */
@Component({
  selector: 'zen-base-attachment-images',
  imports: [PostMediaComponent],
  template: `
    <zen-base-post-media [post]="media()" [hasGallery]="hasGallery()" (opened)="report($event)" />
  `,
  styles: ':host { display: block; }',
})
export class AttachmentImagesComponent {
  readonly images = input<readonly AttachmentImage[] | null | undefined>([]);
  readonly video = input<VideoRecord | null>();
  readonly hasGallery = input(false);
  readonly imageClick = output<AttachmentImage>();
  /** The position in `images`. */
  readonly indexChange = output<number>();

  private readonly _pictures = computed(() =>
    (this.images() ?? []).flatMap((image, index) =>
      image.item ? [{ image, index, url: image.item.path }] : [],
    ),
  );
  protected readonly media = computed(() => {
    const video = this.video();
    return { images: this._pictures(), videos: video ? [video] : [] };
  });

  protected report(position: number): void {
    const picture = this._pictures()[position];
    if (picture) {
      this.imageClick.emit(picture.image);
      this.indexChange.emit(picture.index);
    }
  }
}
