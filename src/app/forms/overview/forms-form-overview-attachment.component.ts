/*
 * Lets the user pick templates inside the attachment picker. The list runs in attachment mode, so
 * taps change `selectedForms` through the two-way binding instead of opening rows. The summary and
 * the permission to apply follow from that selection. Applying passes the selected rows to the
 * picker service, while closing passes none.
 */
import { Component, computed, inject, signal } from '@angular/core';

import { AttachmentPickerService } from '@attachments/picker/attachment-picker.service';
import { AttachmentPickerComponent } from '@attachments/picker/attachment-picker/attachment-picker.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormsChannelDataService, FormsRow } from '../records/forms-channel-data.service';
import { FormsOverviewListComponent } from './list/forms-overview-list.component';

/** Chooses templates to attach. Its list is its own: a search of the overview doesn't narrow it. */
@Component({
  selector: 'zen-forms-form-overview-attachment',
  imports: [AttachmentPickerComponent, FormsOverviewListComponent, TranslatePipe],
  template: `
    <zen-base-attachment-picker
      [heading]="'forms_plural' | translate: 'forms'"
      [canApply]="selectedForms().length > 0"
      [summary]="summary()"
      (applied)="picker.select(selectedForms())"
      (closed)="picker.close()"
    >
      <zen-forms-overview-list
        [active]="true"
        [attachmentMode]="true"
        [data]="list"
        [(formsSelected)]="selectedForms"
      />
    </zen-base-attachment-picker>
  `,
})
export class FormsFormOverviewAttachmentComponent {
  private readonly _translatePipe = inject(TranslatePipe);
  protected readonly picker = inject(AttachmentPickerService);

  protected readonly list = inject(FormsChannelDataService).createList('forms');
  protected readonly selectedForms = signal<readonly FormsRow[]>([]);
  /**
   * Three rows give the number 3 with the plural, one row gives the singular without a number. An
   * empty selection gets the singular, too, but then `canApply` is false.
   */
  protected readonly summary = computed(() => {
    const count = this.selectedForms().length;
    return count > 1
      ? `${count} ${this._translatePipe.transform('forms_plural', 'forms')}`
      : this._translatePipe.transform('single_form', 'forms');
  });
}
