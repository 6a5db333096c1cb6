import {
  afterRenderEffect,
  Component,
  effect,
  ElementRef,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { filter, Observable } from 'rxjs';

import { KeptFile } from '../../attachment.model';

export type PreviewedVideo = Blob | KeptFile | null | undefined;

/**
 * The first frame of a chosen or a stored video, under a play symbol; it doesn't play.
 * `<zen-base-video-preview [video]="file" />` follows its input. A host may set its height.
 */
@Component({
  selector: 'zen-base-video-preview',
  template:
    '<canvas #canvas></canvas><span class="disc" style="--picture: url(assets/icons/play.svg)"></span>',
  styleUrl: './video-preview.component.scss',
})
export class VideoPreviewComponent {
  readonly video = input<PreviewedVideo>(null);
  /** For a host that has its choices as a stream. */
  readonly fileChange = input<Observable<PreviewedVideo>>();

  private readonly _canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private readonly _videoFile = linkedSignal(this.video);

  constructor() {
    effect((onCleanup) => {
      const changes = this.fileChange()
        ?.pipe(filter(Boolean))
        .subscribe((video) => this._videoFile.set(video));
      onCleanup(() => changes?.unsubscribe());
    });
    afterRenderEffect((onCleanup) => {
      onCleanup(drawFirstFrame(this._videoFile(), this._canvas().nativeElement));
    });
  }
}

/** Gives the function that breaks it off. */
function drawFirstFrame(video: PreviewedVideo, canvas: HTMLCanvasElement): () => void {
  const context = canvas.getContext('2d');
  context?.clearRect(0, 0, canvas.width, canvas.height);
  const address = video instanceof Blob ? URL.createObjectURL(video) : (video?.video ?? video?.url);
  if (!address) {
    return () => undefined;
  }
  const player = document.createElement('video');
  const release = () => {
    player.removeAttribute('src');
    player.load();
    if (video instanceof Blob) {
      URL.revokeObjectURL(address);
    }
  };
  player.onloadeddata = () => (player.currentTime = 0);
  player.onseeked = () => {
    canvas.width = player.videoWidth;
    canvas.height = player.videoHeight;
    context?.drawImage(player, 0, 0);
    release();
  };
  player.onerror = release;
  Object.assign(player, { muted: true, playsInline: true, preload: 'auto', src: address });
  player.load();
  return release;
}
