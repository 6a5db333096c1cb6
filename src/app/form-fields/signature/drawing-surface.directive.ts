import {
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  input,
  output,
  untracked,
} from '@angular/core';
import SignaturePad from 'signature_pad';

/** Lets finger, pen or mouse draw on a canvas, which its styles may give any size. */
@Directive({ selector: 'canvas[zenDrawingSurface]' })
export class DrawingSurfaceDirective {
  private readonly _canvas = inject<ElementRef<HTMLCanvasElement>>(ElementRef).nativeElement;

  /** As a data URL; null for an empty surface. */
  readonly drawing = input.required<string | null>();
  /** The whole drawing, after each stroke. */
  readonly drawn = output<string>();

  private readonly _pad = new SignaturePad(this._canvas);
  private _shown: string | null = null;

  constructor() {
    this._pad.addEventListener('endStroke', () => {
      if (!this._pad.isEmpty()) {
        this._shown = this._pad.toDataURL();
        this.drawn.emit(this._shown);
      }
    });
    effect(() => {
      if (this.drawing() !== this._shown) {
        untracked(() => this._redraw());
      }
    });
    const observer = new ResizeObserver(() => this._redraw());
    observer.observe(this._canvas);
    inject(DestroyRef).onDestroy(() => {
      observer.disconnect();
      this._pad.off();
    });
  }

  private _redraw(): void {
    const { clientWidth: width, clientHeight: height } = this._canvas;
    const ratio = Math.max(window.devicePixelRatio || 1, 1);
    this._canvas.width = width * ratio;
    this._canvas.height = height * ratio;
    this._canvas.getContext('2d')?.scale(ratio, ratio);
    this._pad.clear();
    this._shown = this.drawing();
    if (this._shown) {
      this._draw(this._shown, width, height);
    }
  }

  private _draw(drawing: string, width: number, height: number): void {
    const picture = new Image();
    picture.onload = () => {
      // It may have been reset, or the screen turned, while the picture was read.
      if (drawing === this._shown && width === this._canvas.clientWidth) {
        this._canvas.getContext('2d')?.drawImage(picture, 0, 0, width, height);
      }
    };
    picture.crossOrigin = 'anonymous';
    picture.src = drawing;
  }
}
