import { Component, input } from '@angular/core';

/** Says that there is nothing to show; the text is what stands inside. */
@Component({
  selector: 'zen-base-no-content',
  template: '<ng-content />',
  styleUrl: './no-content.component.scss',
  host: { '[attr.positioned]': 'positioning() || null' },
})
export class NoContentComponent {
  /** Stands in the upper part of the screen instead of where it is placed. */
  readonly positioning = input(false);
}
