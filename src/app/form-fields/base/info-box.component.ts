import { Component } from '@angular/core';

/** The small line in which a field describes itself or gives a hint. */
@Component({
  selector: 'zen-base-form-components-info-box',
  template: '<ng-content />',
  styles: `
    @use 'unit' as *;

    :host {
      display: block;
      color: var(--color-text-muted);
      font-size: var(--text-small);
      overflow-wrap: anywhere;
      padding-block: u(10);
    }
  `,
})
export class FormComponentInfoBoxComponent {}
