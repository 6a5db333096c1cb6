import { Directive, inject } from '@angular/core';

import { NavigationService } from '@core/navigation/navigation.service';
import { fillSlot } from './fill-slot';

/** Shows the marked piece of a page in the place of the bottom navigation for as long as it exists. */
@Directive({ selector: '[navigationContent]' })
export class NavigationContentDirective {
  constructor() {
    fillSlot(inject(NavigationService).contents$);
  }
}
