import { Component, computed, inject, input } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { TranslatePipe } from '@core/i18n/translate.pipe';

/** A colleague's name. One who has left is marked, and may have lost the name. */
@Component({
  selector: 'zen-forms-person-name',
  template: '{{ name() }}',
  styles: `
    :host(.deleted) {
      font-style: italic;

      &::after {
        display: inline-block;
        width: 0.5em;
        height: 0.5em;
        border-radius: 50%;
        margin-left: 0.4em;
        background: #ed4d65;
        content: '';
      }
    }
  `,
  host: { '[class.deleted]': 'person()?.is_deleted' },
})
export class PersonNameComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly person = input.required<ContactRecord | null | undefined>();

  protected readonly name = computed(() => {
    const { first_name, last_name, is_deleted } = this.person() ?? {};
    const name = [first_name, last_name].filter(Boolean).join(' ');
    return name || (is_deleted ? this._translatePipe.transform('user_ex') : '');
  });
}
