import { Component } from '@angular/core';

/** Links, one below the other. */
@Component({
  selector: 'zen-base-navigation-list',
  template: '<ng-content />',
  styles: `
    @use '../settings-page' as *;

    :host {
      @include settings-page($gap: 0);

      padding-top: 0;
    }
  `,
})
export class NavigationListComponent {}
