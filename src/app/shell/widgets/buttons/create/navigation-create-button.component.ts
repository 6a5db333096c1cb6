import { Component, input } from '@angular/core';

/** The plus beside the text of a button that adds something. It takes no taps itself. */
@Component({
  selector: 'zen-base-navigation-create-button',
  template: `<span class="circle" [class.small]="small()"
    ><span class="plus" [class.minus]="!closed()"></span
  ></span>`,
  styleUrl: './navigation-create-button.component.scss',
})
export class NavigationCreateButtonComponent {
  /** A plus, else a minus. */
  readonly closed = input(true);
  readonly small = input(false);
}
