/*
 * Draws the template that the overlay service currently holds as a layer over the app. The
 * service's state becomes a signal, and visibility, CSS class and content all follow from it. A
 * tap on the backdrop or a dismissal by the focus layer only sends an event to the service. The
 * layer stays until the service's state turns null.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, signal, TemplateRef } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { FocusLayerDirective } from '../../page/focus-layer.directive';
import { SharedAnimations } from '../../shared-animations';
import { OverlayService } from './overlay.service';

/** The layer over the whole app. */
@Component({
  selector: 'zen-base-overlay',
  imports: [FocusLayerDirective, NgTemplateOutlet],
  template: `
    @if (overlayShown()) {
      <div
        class="layer"
        zenFocusLayer
        [class]="mode()"
        [animate.enter]="fade.enter"
        [animate.leave]="fade.leave"
        (dismissed)="dismiss()"
      >
        <div class="backdrop" aria-hidden="true" (click)="reportTap($event)"></div>
        <ng-container [ngTemplateOutlet]="content()" />
      </div>
    }
  `,
  styleUrl: './overlay.component.scss',
})
export class OverlayComponent {
  private readonly _overlayService = inject(OverlayService);

  /**
   * `requireSync` works because `overlay$` is a BehaviorSubject, which has a value on
   * subscription; a plain Subject would make this throw.
   */
  private readonly _overlay = toSignal(this._overlayService.overlay$, { requireSync: true });
  protected readonly overlayShown = computed(() => !!this._overlay());
  /**
   * Makes one class out of a two-word mode: "black blurry" becomes "black-blurry".
   */
  protected readonly mode = computed(() => this._overlay()?.mode.replace(' ', '-') ?? '');
  protected readonly content = signal<TemplateRef<unknown> | null>(null);
  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    // The layer stands first and its content a frame later, so that a heavy one doesn't hold it up.
    effect((onCleanup) => {
      const overlay = this._overlay();
      this.content.set(null);
      if (overlay) {
        const frame = requestAnimationFrame(() => this.content.set(overlay.ref));
        // Without this, an overlay closed or replaced within the frame would still put its old
        // template in.
        onCleanup(() => cancelAnimationFrame(frame));
      }
    });
  }

  protected reportTap(event: Event): void {
    event.preventDefault();
    event.stopPropagation();
    this.dismiss();
  }

  protected dismiss(): void {
    this._overlayService.overlayClicked$.next(true);
  }
}
