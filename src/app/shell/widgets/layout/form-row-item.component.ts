import { Component } from '@angular/core';

/** A cell of `zen-base-form-row`. */
@Component({
  selector: 'zen-base-form-row-item',
  template: '<ng-content />',
  styleUrl: './form-row-item.component.scss',
})
export class FormRowItemComponent {}
