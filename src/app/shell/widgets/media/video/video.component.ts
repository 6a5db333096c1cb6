import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';

/** An uploaded video as posts, messages and answers carry it. */
export interface VideoRecord {
  /** May be null until the upload is converted. */
  readonly video: string | null;
  /** A still; may be empty. */
  readonly thumbnail?: string | null;
  /** False while the server still converts the upload. */
  readonly is_transcoded: boolean;
}

// A service worker that caches would break up the player's requests for parts of the file.
const BYPASS = 'ngsw-bypass=true';

/** Plays a video, and says so while the server still works on it. */
@Component({
  selector: 'zen-base-video',
  imports: [NgTemplateOutlet],
  templateUrl: './video.component.html',
  styleUrl: './video.component.scss',
})
export class VideoComponent {
  readonly video = input.required<VideoRecord>();
  readonly showTranscodingMessage = input(true);
  readonly hideTillTranscoded = input(false);
  /** May hold markup. */
  readonly transcodingMessage = input('Das Video wird gerade verarbeitet');

  protected readonly address = computed(() => {
    const { video } = this.video();
    return video && `${video}${video.includes('?') ? '&' : '?'}${BYPASS}`;
  });
}
