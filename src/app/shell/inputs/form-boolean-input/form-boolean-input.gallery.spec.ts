/*
 * Lines up five yes/no inputs for `itLooksRight`: without a value, with a bottom border, reversed,
 * disabled, and with long labels in two rows.
 */
import { afterNextRender, Component } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { FormBooleanInputComponent } from './form-boolean-input.component';

@Component({
  imports: [FormBooleanInputComponent],
  template: `
    <div style="display: grid; max-width: 700px; gap: 24px; padding: 20px">
      <zen-base-form-boolean-input label="Allow comments" />
      <zen-base-form-boolean-input label="Allow comments" [initial]="true" [borderBottom]="true" />
      <zen-base-form-boolean-input label="Allow comments" [initial]="false" [reverse]="true" />
      <zen-base-form-boolean-input label="Allow comments" [initial]="true" [disabled]="true" />
      <zen-base-form-boolean-input
        label="Messages of this channel"
        labelTrue="Always active, even while I am on holiday or away for any other reason"
        labelFalse="Never active"
        [doubleRow]="true"
        [initial]="true"
      />
    </div>
  `,
})
class BooleanInputsComponent {
  constructor() {
    // The radio buttons don't exist yet in the constructor, hence the callback. The first one
    // belongs to the input without a value, and focusing it by script doesn't choose it.
    afterNextRender(() => document.querySelector('input')?.focus());
  }
}

describe('The yes/no inputs', () => itLooksRight('boolean-inputs', BooleanInputsComponent));
