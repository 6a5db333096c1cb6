/*
 * Lays three videos out in a grid for `itLooksRight`: a converted one, an unconverted one with the
 * default message, and an unconverted one whose player is held back and whose message has markup
 * of its own.
 */
import { Component } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { samplePicture } from '@testing/sample-pictures';
import { VideoComponent } from './video.component';

@Component({
  selector: 'zen-video-gallery',
  imports: [VideoComponent],
  template: `
    <zen-base-video [video]="READY" />
    <zen-base-video [video]="UNFINISHED" />
    <zen-base-video
      transcodingMessage="The video is <b>being processed</b>"
      [hideTillTranscoded]="true"
      [video]="UNFINISHED"
    />
  `,
  styles: `
    :host {
      display: grid;
      padding: 20px;
      grid-template-columns: repeat(auto-fit, minmax(300px, 1fr));
      gap: 16px;
    }
  `,
})
class VideoGalleryComponent {
  protected readonly READY = {
    video: 'data:video/mp4,',
    thumbnail: samplePicture(200),
    is_transcoded: true,
  };
  /**
   * Copies `READY`, which must therefore be declared above it: class fields get their values from
   * top to bottom.
   */
  protected readonly UNFINISHED = { ...this.READY, thumbnail: '', is_transcoded: false };
}

describe('a video before and after it is converted', () =>
  itLooksRight('video', VideoGalleryComponent));
