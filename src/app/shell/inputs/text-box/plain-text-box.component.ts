import { Component, effect, model, untracked } from '@angular/core';

import { FollowHeightDirective } from './follow-height.directive';
import { TextField } from './text-field';

/** The text box for the sign-in page, which is spared the 10 kB of Angular's forms. */
@Component({
  selector: 'zen-base-plain-text-box',
  imports: [FollowHeightDirective],
  templateUrl: './text-box.component.html',
  styleUrl: './text-box.component.scss',
})
export class PlainTextBoxComponent extends TextField {
  readonly text = model.required<string>();

  constructor() {
    super();
    this.registerOnChange((text) => this.text.set(text));
    effect(() => {
      const text = this.text();
      untracked(() => text === this.value() || this.writeValue(text));
    });
  }
}
