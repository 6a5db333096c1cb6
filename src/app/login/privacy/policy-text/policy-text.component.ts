import { Component, input, ViewEncapsulation } from '@angular/core';

import { SafeLinksDirective } from '@shell/widgets/text/safe-links.directive';

/** Draws the text of a policy, which is markup that an editor of the company wrote. */
@Component({
  selector: 'zen-base-policy-text',
  template: '<div class="policy-text" [innerHTML]="text()"></div>',
  styleUrl: './policy-text.component.scss',
  // Styles of a component don't reach inserted markup otherwise.
  encapsulation: ViewEncapsulation.None,
  hostDirectives: [SafeLinksDirective],
})
export class PolicyTextComponent {
  readonly text = input.required<string>();
}
