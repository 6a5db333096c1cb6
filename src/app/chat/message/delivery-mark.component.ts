/*
 * Builds the icon address, the label key and the colour class from the one state value; 'read'
 * gives the icon chat-delivery-read.svg and the key delivery.read. A new state therefore needs an
 * icon and a text of matching names.
 */
import { Component, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DeliveryState } from '../chat.model';

/** Shows how far an own message has come. */
@Component({
  selector: 'zen-chat-delivery-mark',
  imports: [TranslatePipe],
  template: `
    <span
      class="mark"
      role="img"
      [class.read]="state() === 'read'"
      [attr.aria-label]="'delivery.' + state() | translate: 'chat'"
      [style.--icon]="'url(assets/icons/chat-delivery-' + state() + '.svg)'"
    ></span>
  `,
  styles: `
    @use '../chat' as *;

    .mark {
      @include icon(17);
    }

    .read {
      color: var(--style_link_color);
    }
  `,
})
export class DeliveryMarkComponent {
  /**
   * Required and without null, so a host whose message has no delivery state must leave out the
   * whole mark.
   */
  readonly state = input.required<DeliveryState>();
}
