/*
 * Declares an icon element with an empty template; its inputs are undefined until bound.
 */
import { Component, input } from '@angular/core';

@Component({ selector: 'zen-base-state-icon', template: '' })
export class StateIconComponent {
  readonly state = input<string>();
  readonly size = input<string>();
}
