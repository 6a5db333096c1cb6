import { Component, computed, inject } from '@angular/core';

import { ConnectionService } from '@core/server/connection.service';
import { ModalOverlayDirective } from '../overlay/modal-overlay.directive';
import { OverlayComponent } from '../overlay/overlay.component';
import { OverlayMode, OverlayService } from '../overlay/overlay.service';
import { ConnectionErrorComponent } from './connection-error.component';

/** Covers the screen while the device has no network. */
@Component({
  selector: 'zen-offline-message',
  imports: [ConnectionErrorComponent, ModalOverlayDirective, OverlayComponent],
  // A layer of its own, because what a page shows in the app's layer must be there afterwards.
  providers: [OverlayService],
  template: `
    <zen-base-overlay />
    @if (isShown()) {
      <zen-base-connection-error *modalOverlay="mode" infoText="infoTextNoWifi" />
    }
  `,
})
export class OfflineMessageComponent {
  private readonly _connectionService = inject(ConnectionService);

  protected readonly isShown = computed(
    () => !this._connectionService.isOnline && !this._connectionService.offlineMessageClosed,
  );
  protected readonly mode = OverlayMode.whiteBlurry;
}
