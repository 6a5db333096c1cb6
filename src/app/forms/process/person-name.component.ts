/*
 * Renders the name through the personName pipe and, for a record with is_deleted, sets it in
 * italics with a red dot behind it.
 */
import { Component, input } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';

/** A colleague's name. One who has left is marked. */
@Component({
  selector: 'zen-forms-person-name',
  imports: [PersonNamePipe],
  template: '{{ person() | personName }}',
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
  /**
   * The input must be bound, but may be null or undefined; the mark then stays off.
   */
  readonly person = input.required<ContactRecord | null | undefined>();
}
