/*
 * Draws the sound of an analyser node as a line, anew on each animation frame. The render effect
 * starts the loop once there is an analyser; when that changes or the component goes, its cleanup
 * ends the loop, so two never draw on one canvas.
 */
import { afterRenderEffect, Component, ElementRef, input, viewChild } from '@angular/core';

/** The live waveform of the microphone: `<zen-base-audio-analyser [analyser]="…" />`. */
@Component({
  selector: 'zen-base-audio-analyser',
  template: '<canvas #canvas class="audio-analyser-canvas"></canvas>',
  styleUrl: '../waveform.scss',
})
export class AudioAnalyserComponent {
  readonly analyser = input<AnalyserNode | null>();

  private readonly _canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');

  constructor() {
    afterRenderEffect((onCleanup) => {
      const analyser = this.analyser();
      const context = this._canvas().nativeElement.getContext('2d');
      if (!analyser || !context) {
        return;
      }
      const values = new Uint8Array(analyser.frequencyBinCount);
      let frame = 0;
      const drawRealTime = () => {
        analyser.getByteTimeDomainData(values);
        drawValues(context, values);
        frame = requestAnimationFrame(drawRealTime);
      };
      drawRealTime();
      // Reads `frame` only at cleanup, when it holds the latest request.
      onCleanup(() => cancelAnimationFrame(frame));
    });
  }
}

/** A value of 128 is silence. */
function drawValues(context: CanvasRenderingContext2D, values: Uint8Array): void {
  const { width, height } = context.canvas;
  context.clearRect(0, 0, width, height);
  context.strokeStyle = 'grey';
  context.beginPath();
  values.forEach((value, index) =>
    context.lineTo((index * width) / values.length, ((value / 128) * height) / 2),
  );
  // The last value lies one step before the right edge, so the line is led on to it.
  context.lineTo(width, height / 2);
  context.stroke();
}
