/*
 * Renders three lists from the same four options for `itLooksRight`: a single choice with a hint,
 * a multiple choice with a wrong row, and a disabled list. The error value 3 is also among the
 * selected ones, so that row shows both states together.
 */
import { Component } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { FormOption, FormOptionsComponent } from './form-options.component';

@Component({
  imports: [FormOptionsComponent],
  template: `
    <div style="display: grid; max-width: 700px; gap: 24px; padding: 20px">
      <zen-base-form-options
        class="focused"
        label="Who may edit the timeline?"
        hint="<i>(Administrators can see all timelines)</i>"
        [options]="options"
        [initialSelections]="[2]"
      />
      <zen-base-form-options
        label="What would you like for lunch?"
        [multiselect]="true"
        [options]="options"
        [initialSelections]="[1, 3]"
        [errorValues]="[3]"
      />
      <zen-base-form-options
        label="Closed"
        [disabled]="true"
        [options]="options"
        [initialSelections]="[1]"
      />
    </div>
  `,
})
class OptionListsComponent {
  /**
   * The second label brings markup and a long text, and the last option is disabled by itself,
   * even in the lists that are enabled.
   */
  protected readonly options: readonly FormOption[] = [
    { value: 1, label: 'Everybody' },
    { value: 2, label: 'Members of a <b>theme channel</b>, also those who joined it only today' },
    { value: 3, label: 'Nobody' },
    { value: 4, label: 'Guests', isDisabled: true },
  ];
}

describe('The option lists', () => itLooksRight('option-lists', OptionListsComponent));
