import { Component, input } from '@angular/core';

/** A ring of dots round which a bright one runs, for work that takes a moment. */
@Component({
  selector: 'zen-base-spinner',
  template: `
    @for (dot of DOTS; track dot) {
      <i [style.--dot]="dot"></i>
    }
  `,
  styleUrl: './spinner.component.scss',
  host: { 'aria-hidden': 'true', '[style.color]': "dark() ? '#000' : '#fff'" },
})
export class SpinnerComponent {
  readonly dark = input(false);

  protected readonly DOTS = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11];
}
