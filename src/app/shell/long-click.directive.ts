import { DestroyRef, Directive, ElementRef, inject, output, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';

const PRESS_TIME = 550;

/** Calls off every press that is not yet long enough, as when a list scrolls under the finger. */
@Service()
export class LongClickService {
  readonly resetLongClick$ = new Subject<void>();
}

/** Reports a long press on the element. */
@Directive({ selector: '[longClick]' })
export class LongClickDirective {
  /** The event that began the press. */
  readonly longClick = output<Event>();

  private _timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const listeners = new AbortController();
    const { signal } = listeners;
    for (const name of ['mousedown', 'touchstart']) {
      element.addEventListener(name, (event) => this._press(event), { signal });
    }
    for (const name of ['mouseup', 'mouseout', 'touchend', 'touchcancel']) {
      element.addEventListener(name, () => this._release(), { signal, passive: true });
    }
    inject(LongClickService)
      .resetLongClick$.pipe(takeUntilDestroyed())
      .subscribe(() => this._release());
    inject(DestroyRef).onDestroy(() => {
      listeners.abort();
      this._release();
    });
  }

  private _press(event: Event): void {
    this._release();
    this._timer = setTimeout(() => {
      event.preventDefault();
      this.longClick.emit(event);
    }, PRESS_TIME);
  }

  private _release(): void {
    clearTimeout(this._timer);
  }
}
