/*
 * Lists the dates and people recorded for one file or folder, below a first line that the host
 * projects into it. It only displays its input.
 */
import { Component, input } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { DocsItem } from '../docs.model';
import { DATE_FORMAT } from '../list/date-format';

/** When and by whom a file or folder was made and changed, under the line that stands inside. */
@Component({
  selector: 'zen-docs-facts',
  imports: [DatePipe, PersonNamePipe, TranslatePipe],
  template: `
    <ul class="facts">
      <li><ng-content /></li>
      @if (item().created_at; as date) {
        <li>{{ 'file_info.created_at' | translate: 'docs' }}: {{ date | date: DATE_FORMAT }}</li>
      }
      @if (item().created_by_infos; as person) {
        <li>{{ 'file_info.created_by' | translate: 'docs' }}: {{ person | personName }}</li>
      }
      @if (item().updated_at; as date) {
        <li>{{ 'file_info.updated_at' | translate: 'docs' }}: {{ date | date: DATE_FORMAT }}</li>
      }
      @if (item().updated_by_infos; as person) {
        <li>{{ 'file_info.updated_by' | translate: 'docs' }}: {{ person | personName }}</li>
      }
    </ul>
  `,
  styles: `
    .facts {
      color: var(--color-text-muted);
      font-size: var(--text-small);
      line-height: 1.6;
      overflow-wrap: anywhere;
    }
  `,
})
export class DocsFactsComponent {
  /**
   * A line whose value is missing is left out together with its label, so an item with only
   * `created_at` gets the projected line and one more.
   */
  readonly item = input.required<DocsItem>();

  /**
   * Templates can reach only members of the class, so the imported constant is repeated here for
   * the date pipe.
   */
  protected readonly DATE_FORMAT = DATE_FORMAT;
}
