import { Component, input } from '@angular/core';

/** A row of form fields, one below the other or two to a line. */
@Component({
  selector: 'zen-base-form-row',
  template: `
    <div
      class="row-wrapper"
      [class.half-width]="halfWidthItems()"
      [class.half-width-desktop]="halfWidthDesktopItems()"
    >
      <ng-content />
    </div>
  `,
  styleUrl: './form-row.component.scss',
})
export class FormRowComponent {
  readonly halfWidthItems = input(false);
  /** Two to a line only where the screen is wide. */
  readonly halfWidthDesktopItems = input(false);
}
