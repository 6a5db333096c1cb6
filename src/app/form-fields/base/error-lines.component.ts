/*
 * Lists the given texts as an alert, one item each; tracking by index lets the same text stand
 * there twice.
 */
import { Component, input } from '@angular/core';

@Component({
  selector: 'zen-base-form-components-error-lines',
  template: `
    <ul>
      @for (line of lines(); track $index) {
        <li>{{ line }}</li>
      }
    </ul>
  `,
  styles: ':host { display: block; color: var(--color-error); font-size: var(--text-small); }',
  host: { role: 'alert' },
})
export class ErrorLinesComponent {
  readonly lines = input.required<readonly string[]>();
}
