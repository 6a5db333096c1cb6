/*
 * Draws a track's waveform and turns taps and arrow keys into seeks. The track holds the state:
 * `_seek` changes its time, and that signal makes the effect draw again, just as it does during
 * playback.
 */
import { afterRenderEffect, Component, ElementRef, input, viewChild } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import '../../attachments.texts';
import { AudioTrack } from './audio-track';
import { drawWaveform } from './waveform';

/** In milliseconds. */
const KEY_STEP = 5000;

/** The waveform of a decoded track with its playhead; a tap or an arrow key moves that. */
@Component({
  selector: 'zen-base-audio-tracker',
  imports: [TranslatePipe],
  template: `
    <div
      class="slider"
      role="slider"
      tabindex="0"
      aria-valuemin="0"
      [attr.aria-label]="'audio.position' | translate: 'attachments'"
      [attr.aria-valuemax]="seconds(audio().duration())"
      [attr.aria-valuenow]="seconds(audio().currentTime())"
      (click)="setCurrent($event.clientX)"
      (keydown.arrowleft)="step(-1)"
      (keydown.arrowright)="step(1)"
    >
      <canvas #canvas class="audio-track-canvas"></canvas>
    </div>
  `,
  styleUrl: '../waveform.scss',
  styles: '.slider { display: flex; height: 100%; align-items: center; cursor: pointer; }',
})
export class AudioTrackerComponent {
  readonly audio = input.required<AudioTrack>();

  private readonly _canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');

  constructor() {
    afterRenderEffect(() => {
      const { waveform, currentTime, duration } = this.audio();
      const context = this._canvas().nativeElement.getContext('2d');
      if (context) {
        // Until the length is known, dividing by `Infinity` gives 0 and the playhead stands at the
        // start.
        drawWaveform(context, waveform() ?? [], currentTime() / (duration() ?? Infinity));
      }
    });
  }

  protected seconds(time: number | null): number {
    return Math.round((time ?? 0) / 1000);
  }

  /** A tap, not the start of a touch: a thumb that scrolls over it must not move the playhead. */
  protected setCurrent(x: number): void {
    // A tap 150 px into a canvas 300 px wide, on a track of 60,000 ms, seeks to 30,000 ms.
    const { left, width } = this._canvas().nativeElement.getBoundingClientRect();
    this._seek(((x - left) / width) * (this.audio().duration() ?? 0));
  }

  protected step(direction: number): void {
    this._seek(this.audio().currentTime() + direction * KEY_STEP);
  }

  /**
   * Keeps the time within the track: a step back from 3000 gives -2000 and becomes 0. With no
   * known length, the result is 0 too.
   */
  private _seek(time: number): void {
    this.audio().seek(Math.max(0, Math.min(time, this.audio().duration() ?? 0)));
  }
}
