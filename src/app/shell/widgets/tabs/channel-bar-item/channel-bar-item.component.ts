import { Component, ElementRef, inject, input } from '@angular/core';

/** One coloured tab of a row. Its label stands inside, and whoever places it takes the taps. */
@Component({
  selector: 'zen-base-channel-bar-item',
  template: `
    <button type="button" class="tab" [attr.aria-current]="active()">
      <span class="label"><ng-content /></span>
      @if (count()) {
        <span class="count">({{ count() }})</span>
      }
    </button>
  `,
  styleUrl: './channel-bar-item.component.scss',
  host: { '[class.active]': 'active()', '[style.--tab-color]': 'color()' },
})
export class ChannelBarItemComponent {
  readonly nativeElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly active = input(false);
  /** Any colour of a style, also one of the app's custom properties. */
  readonly color = input('transparent');
  readonly count = input<number>();
}
