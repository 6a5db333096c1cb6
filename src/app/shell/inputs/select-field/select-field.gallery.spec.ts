/*
 * Puts select fields in their different looks on one page and has the gallery check look at it.
 * The loop in the template turns the records in `fields` into fields for one value, all with the
 * same options; a coloured field and one for several values stand below it. Once the page is
 * rendered, the last one is clicked open, so the open list belongs to the picture as well.
 */
import { afterNextRender, Component, ElementRef, viewChild } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { SelectFieldComponent } from './select-field.component';

@Component({
  imports: [SelectFieldComponent],
  template: `
    <div style="display: grid; max-width: 700px; gap: 24px; padding: 20px">
      @for (field of fields; track $index) {
        <zen-base-select-field
          label="Theme channel"
          textProp="name"
          valueProp="id"
          [options]="options"
          [bigScale]="!!field.bigScale"
          [disabled]="!!field.disabled"
          [error]="field.error"
          [errorShowMessage]="true"
          [selectedValue]="field.value"
        />
      }
      <zen-base-select-field
        chooseLabel="Language ..."
        textProp="name"
        valueProp="id"
        [colored]="true"
        [options]="options"
      />
      <zen-base-select-field
        #recipients
        class="focused"
        label="Recipients"
        textProp="name"
        valueProp="id"
        [multiselect]="true"
        [options]="options"
        [selectedValue]="[1, 3]"
      />
    </div>
  `,
})
class SelectFieldsComponent {
  /**
   * Without `read`, the reference would give the component's instance, which has no DOM methods.
   */
  private readonly _recipients = viewChild.required('recipients', { read: ElementRef });

  protected readonly fields: readonly {
    readonly value?: number;
    readonly bigScale?: boolean;
    readonly disabled?: boolean;
    readonly error?: string;
  }[] = [
    {},
    { value: 3 },
    { value: 2, bigScale: true },
    { value: 1, disabled: true },
    { error: 'Please choose a channel' },
  ];
  /**
   * The ids begin with 1, so `value: 3` chooses the long text and `[1, 3]` chooses Company and
   * that same text.
   */
  protected readonly options = [
    'Company',
    'Canteen',
    'Training courses of all departments and of our partners in the region',
    'Sports',
  ].map((name, index) => ({ id: index + 1, name }));

  constructor() {
    // The button comes from the child's template, so it can't be found before the first rendering.
    afterNextRender(() => {
      const field = this._recipients().nativeElement as HTMLElement;
      field.querySelector('button')?.click();
    });
  }
}

describe('The select fields', () => itLooksRight('select-fields', SelectFieldsComponent));
