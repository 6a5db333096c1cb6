import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Pixels from which a touch is no tap any longer. */
const MIN_DISTANCE = 10;

/**
 * Moves the element sideways with a finger, under the class "followed". When the finger leaves, the
 * element's own transition takes it back.
 */
@Directive({ selector: '[zenFollowThumb]' })
export class FollowThumbDirective {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The finger left when it had moved the element by half; it may have been too slow for a swipe. */
  readonly pulled = output<'left' | 'right'>();

  private _start: PointerEvent | null = null;
  private _distance = 0;

  constructor() {
    const listeners = new AbortController();
    const options = { passive: true, signal: listeners.signal };
    this._element.addEventListener('pointerdown', (event) => this._begin(event), options);
    this._element.addEventListener('pointermove', (event) => this._move(event), options);
    this._element.addEventListener('pointerup', () => this._end(), options);
    this._element.addEventListener('pointercancel', () => this._release(), options);
    inject(DestroyRef).onDestroy(() => listeners.abort());
  }

  private _begin(event: PointerEvent): void {
    this._release();
    this._start = event.isPrimary && event.pointerType === 'touch' ? event : null;
  }

  private _move({ clientX }: PointerEvent): void {
    const distance = this._start ? clientX - this._start.clientX : 0;
    if (this._distance || Math.abs(distance) > MIN_DISTANCE) {
      this._distance = distance;
      this._element.classList.add('followed');
      this._element.style.transform = `translateX(${distance}px)`;
    }
  }

  private _end(): void {
    if (Math.abs(this._distance) > this._element.clientWidth / 2) {
      this.pulled.emit(this._distance < 0 ? 'left' : 'right');
    }
    this._release();
  }

  private _release(): void {
    this._start = null;
    this._distance = 0;
    this._element.classList.remove('followed');
    this._element.style.transform = '';
  }
}
