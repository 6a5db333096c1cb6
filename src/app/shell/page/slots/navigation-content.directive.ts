import { Directive, inject, TemplateRef } from '@angular/core';

import { NavigationService } from '../../frame/navigation/navigation.service';

/** Shows the marked piece of a page in the place of the bottom navigation, until the page clears it. */
@Directive({ selector: '[navigationContent]' })
export class NavigationContentDirective {
  constructor() {
    inject(NavigationService).setContents(inject(TemplateRef));
  }
}
