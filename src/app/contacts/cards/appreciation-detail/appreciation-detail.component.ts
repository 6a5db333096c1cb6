/*
 * Shows one card over the whole screen and has the service mark it as read once the card is bound.
 * Opening and closing both run through the service's appreciationDetail$: close() emits null there
 * and doesn't take the component away itself.
 */
import { Component, effect, inject, input, untracked } from '@angular/core';

import { OverlayCloseComponent } from '@shell/frame/overlay/overlay-close.component';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { hideNavigation } from '@shell/page/slots/page-frame';
import { AppreciationRecord } from '../appreciation.model';
import { AppreciationService } from '../appreciation.service';
import { AppreciationCardComponent } from '../appreciation-card/appreciation-card.component';

/** One card, full screen. To show it marks it read. */
@Component({
  selector: 'zen-base-appreciation-detail-item',
  imports: [AppreciationCardComponent, FocusLayerDirective, OverlayCloseComponent],
  template: `
    <div
      class="layer"
      role="dialog"
      aria-modal="true"
      zenFocusLayer
      [attr.aria-label]="item().title"
      (dismissed)="close()"
    >
      <zen-base-appreciation-fullscreen-list-item class="card" [item]="item()" />
      <zen-base-overlay-close class="close" (click)="close()" />
    </div>
  `,
  styleUrl: './appreciation-detail.component.scss',
})
export class AppreciationDetailComponent {
  private readonly _appreciationService = inject(AppreciationService);

  readonly item = input.required<AppreciationRecord>();

  constructor() {
    hideNavigation();
    effect(() => {
      const card = this.item();
      // A preview has id 0 and no record on the server, so there is nothing to mark. untracked
      // keeps signals that setRead may read from becoming dependencies, so the effect runs again
      // only for another item.
      if (card.id) {
        untracked(() => this._appreciationService.setRead(card));
      }
    });
  }

  protected close(): void {
    this._appreciationService.appreciationDetail$.next(null);
  }
}
