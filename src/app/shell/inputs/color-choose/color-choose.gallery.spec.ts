/*
 * Shows the colour field without a value, with one, disabled and without a label, and hands the
 * page to `itLooksRight`.
 */
import { afterNextRender, Component } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { itLooksRight } from '@testing/gallery';
import { ColorChooseComponent } from './color-choose.component';

@Component({
  imports: [ColorChooseComponent, FormsModule],
  template: `
    <div style="display: grid; max-width: 700px; gap: 24px; padding: 20px">
      <zen-base-color-choose label="Select color" />
      <zen-base-color-choose label="Select color" [ngModel]="'#2f7d6b'" />
      <zen-base-color-choose label="Select color" [disabled]="true" [ngModel]="'#2f7d6b'" />
      <zen-base-color-choose [ngModel]="'#c8553d'" />
    </div>
  `,
})
class ColorChoicesComponent {
  constructor() {
    // The fields don't exist yet in the constructor. The first one in the document gets the focus,
    // so the picture covers that look too.
    afterNextRender(() => document.querySelector('input')?.focus());
  }
}

describe('The colour choices', () => itLooksRight('color-choices', ColorChoicesComponent));
