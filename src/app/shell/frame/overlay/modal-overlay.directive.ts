import { Directive, inject, input, OnDestroy, OnInit, output, TemplateRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { OverlayMode, OverlayService } from './overlay.service';

const MODES: readonly unknown[] = Object.values(OverlayMode);

/** Shows the marked piece of a page over the whole screen for as long as it exists. */
@Directive({ selector: '[modalOverlay]' })
export class ModalOverlayDirective implements OnInit, OnDestroy {
  private readonly _overlayService = inject(OverlayService);
  private readonly _template = inject<TemplateRef<unknown>>(TemplateRef);

  /** An `OverlayMode`; anything else means black. */
  readonly modalOverlay = input<unknown>();
  /** A tap beside the content, or Escape; whoever shows the piece closes it. */
  readonly dismissed = output();

  constructor() {
    this._overlayService.overlayClicked$
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.dismissed.emit());
  }

  ngOnInit(): void {
    const mode = this.modalOverlay();
    this._overlayService.setOverlay(
      this._template,
      MODES.includes(mode) ? (mode as OverlayMode) : OverlayMode.black,
    );
  }

  ngOnDestroy(): void {
    // Another piece may have taken the place since.
    if (this._overlayService.overlay$.value?.ref === this._template) {
      this._overlayService.clearOverlay();
    }
  }
}
