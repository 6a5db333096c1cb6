import { Component } from '@angular/core';

/** Sets its content one below the other. */
@Component({ selector: 'zen-grid', template: '<ng-content />', host: { class: 'grid' } })
export class GridComponent {}
