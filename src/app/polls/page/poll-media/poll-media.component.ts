import { Component, input, output, signal } from '@angular/core';

import { VideoPreviewComponent } from '@attachments/media/video-preview/video-preview.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ModalOverlayDirective } from '@shell/frame/overlay/modal-overlay.directive';
import { OverlayCloseComponent } from '@shell/frame/overlay/overlay-close.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { GalleryComponent } from '@shell/widgets/media/gallery/gallery.component';
import { VideoComponent, VideoRecord } from '@shell/widgets/media/video/video.component';

/** The video and the photos of an item or an answer. Without any it takes no room. */
@Component({
  selector: 'zen-poll-media',
  imports: [
    GalleryComponent,
    ModalOverlayDirective,
    OverlayCloseComponent,
    StateIconComponent,
    TranslatePipe,
    VideoComponent,
    VideoPreviewComponent,
  ],
  templateUrl: './poll-media.component.html',
  styleUrl: './poll-media.component.scss',
  host: { '[class.wide]': 'isWide()' },
})
export class PollMediaComponent {
  readonly video = input<VideoRecord | null>();
  /** Chosen on the device; it hides the stored one. */
  readonly newVideo = input<File | null>();
  readonly images = input<readonly { readonly url: string }[] | null>();
  /** One photo to a row, instead of three. */
  readonly isWide = input(false);
  /** Whether a tap on a photo opens the gallery, and at which of them. */
  readonly gallery = input<'none' | 'first' | 'tapped'>('none');
  readonly canRemove = input(false);
  readonly videoRemoved = output();
  /** With its position. */
  readonly imageRemoved = output<number>();

  protected readonly opened = signal<{ urls: readonly string[]; index: number } | null>(null);

  protected open(index: number): void {
    const urls = this.images()?.map(({ url }) => url) ?? [];
    this.opened.set({ urls, index: this.gallery() === 'first' ? 0 : index });
  }
}
