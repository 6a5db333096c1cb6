import { Component, input } from '@angular/core';

/** The frame of a page's content. */
@Component({
  selector: 'zen-base-content-wrapper',
  template: '<ng-content />',
  styleUrl: './content-wrapper.component.scss',
  host: { '[class]': 'context()' },
})
export class ContentWrapperComponent {
  /** Chooses the inner spacing. */
  readonly context = input<'inside' | 'list' | 'zero' | 'login' | 'context'>('inside');
}
