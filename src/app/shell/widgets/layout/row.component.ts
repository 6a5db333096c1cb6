import { Component } from '@angular/core';

/** Sets its content side by side. */
@Component({ selector: 'zen-row', template: '<ng-content />', host: { class: 'row' } })
export class RowComponent {}
