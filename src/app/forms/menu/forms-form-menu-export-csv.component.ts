/*
 * Leads from choosing a period to downloading the export, in two steps of one button. The date
 * field writes into `dateItem`, from which `period` is derived, and the button appears once both
 * ends are set. The first click requests the export and stores the address from the reply in
 * `url`, which removes the date field and turns the button into a download. Nothing resets `url`,
 * so another period needs a new instance of the panel.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormFieldValues, PeriodAnswer } from '@form-fields/form-field.model';
import { FormComponentDateComponent } from '@form-fields/period/date.component';
import { Sending } from '@shell/page/sending';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import { FormTemplateRow } from '../forms.model';
import { FormsService } from '../forms.service';

/** The panel that asks for a period, and then offers the template's fills of that time as a file. */
@Component({
  selector: 'zen-forms-form-menu-export-csv',
  imports: [
    FormComponentDateComponent,
    PagesPanelComponent,
    ProgressButtonComponent,
    TranslatePipe,
  ],
  template: `
    <zen-base-pages-panel
      [heading]="'export_forms' | translate: 'forms'"
      (dismissed)="dismissed.emit()"
    >
      @if (!url()) {
        <zen-base-form-components-date [disabled]="sending.isBusy()" [(item)]="dateItem" />
      }
      <!-- One button for both steps, so that it keeps the focus. -->
      @if (period(); as period) {
        <zen-base-progress-button
          [primary]="true"
          [submitting]="sending.isBusy()"
          [text]="(url() ? 'download' : 'continue') | translate"
          (click)="proceed(period.start, period.end)"
        />
      }
    </zen-base-pages-panel>
  `,
  hostDirectives: [SlidingPanelDirective],
})
export class FormsFormMenuExportCsvComponent {
  private readonly _fileTransferService = inject(FileTransferService);
  private readonly _formsService = inject(FormsService);

  readonly form = input.required<FormTemplateRow>();
  readonly dismissed = output();

  protected readonly dateItem = signal<FormFieldValues<PeriodAnswer>>({ is_until_enabled: true });
  /**
   * Null until both ends are filled in: an answer with `content_from` but no `content_until` still
   * gives null, and the button stays away.
   */
  protected readonly period = computed(() => {
    const { content_from: start, content_until: end } = this.dateItem().answer ?? {};
    return start && end ? { start, end } : null;
  });
  protected readonly url = signal<string | null>(null);
  protected readonly sending = new Sending();

  protected proceed(start: string, end: string): void {
    const url = this.url();
    if (url) {
      this._fileTransferService.download(url);
    } else {
      // While `sending` reports busy, the template disables the date field, so the period can't be
      // changed under a running request. `url` is set only from a reply; without one the panel
      // stays at the first step and the user can continue again.
      this.sending.send(this._formsService.formExportCSV$(this.form(), start, end), {
        done: (reply) => this.url.set(reply.url),
      });
    }
  }
}
