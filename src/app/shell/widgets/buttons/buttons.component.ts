import { Component, input, output } from '@angular/core';

/** One button of the bar. */
export interface ButtonsItem {
  readonly id: string;
  readonly text: string;
  /** A second, thinner line. */
  readonly subline?: string;
  readonly is_dark?: boolean;
  /** The Enter key in a field of the form taps it. */
  readonly is_submit?: boolean;
}

export interface ButtonsClickEvent {
  readonly event: Event;
  readonly button: ButtonsItem;
}

/** A row of text buttons: the answers of a dialog, or the actions under a page. */
@Component({
  selector: 'zen-base-buttons',
  templateUrl: './buttons.component.html',
  styleUrl: './buttons.component.scss',
  host: { '[class.navigation]': 'navigation()' },
})
export class ButtonsComponent {
  readonly buttons = input<readonly ButtonsItem[]>([]);
  /** Stands in the place of the bottom navigation. */
  readonly navigation = input(false);
  readonly active = input(true);
  readonly buttonClick = output<ButtonsClickEvent>();

  protected tap(event: Event, button: ButtonsItem): void {
    event.preventDefault();
    if (this.active()) {
      this.buttonClick.emit({ event, button });
    }
  }
}
