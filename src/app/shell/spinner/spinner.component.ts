/*
 * Declares a spinner element with an empty template, light unless `dark` is set.
 */
import { Component, input } from '@angular/core';

@Component({ selector: 'zen-base-spinner', template: '' })
export class SpinnerComponent {
  readonly dark = input(false);
}
