import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ConnectionService } from '@core/server/connection.service';
import { CloseIconComponent, DisconnectedIconComponent } from './drawn-icons';

/** Where the keys of each set of texts begin. */
const TEXT_SETS: ReadonlyMap<string | undefined, string> = new Map([
  ['infoTextNoWifi', 'offline'],
  ['infoTextApiOff', 'offlineApi'],
]);

/** Tells that there is no connection, over the whole screen, until the user closes it. */
@Component({
  selector: 'zen-base-connection-error',
  imports: [CloseIconComponent, DisconnectedIconComponent, TranslatePipe],
  templateUrl: './connection-error.component.html',
  styleUrl: './connection-error.component.scss',
})
export class ConnectionErrorComponent {
  private readonly _connectionService = inject(ConnectionService);

  /** "infoTextNoWifi" or "infoTextApiOff"; anything else shows no text. */
  readonly infoText = input<string>();

  private readonly _closeButton = viewChild.required<ElementRef<HTMLButtonElement>>('closeButton');

  protected readonly textSet = computed(() => TEXT_SETS.get(this.infoText()));

  constructor() {
    // The field that is being filled in loses the focus, and with it the phone's keyboard. It gets
    // both back at the end.
    const focused = document.activeElement;
    afterNextRender(() => this._closeButton().nativeElement.focus());
    inject(DestroyRef).onDestroy(() => focused instanceof HTMLElement && focused.focus());
  }

  protected close(): void {
    this._connectionService.offlineMessageClosed = true;
  }
}
