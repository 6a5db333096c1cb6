/*
 * Builds the action list for one fill and hands it to the shared menu component. Deleting and both
 * exports are left to the parent through outputs, while a finished PDF is downloaded right here.
 * As long as the fill's export is open, an effect polls its export info and writes each reply into
 * the `fill` model. That recomputes the actions and restarts the effect, so the polling ends by
 * itself once a reply no longer reports an open export.
 */
import { Component, computed, effect, inject, input, model, output } from '@angular/core';
import { catchError, EMPTY, exhaustMap, interval } from 'rxjs';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import {
  ActionMenuComponent,
  MenuAction,
} from '@shell/widgets/menu/action-menu/action-menu.component';
import { FormFill, FormTemplate } from '../forms.model';
import { FormsService } from '../forms.service';
import { duplicateAction } from './duplicate-action';

const POLL_INTERVAL = 2000;

/** What can be done with a fill. While it is open, it follows the making of the PDF. */
@Component({
  selector: 'zen-forms-form-fill-menu',
  imports: [ActionMenuComponent],
  template: '<zen-base-action-menu scope="forms" [actions]="actions()" />',
})
export class FormsFormFillMenuComponent {
  private readonly _fileTransferService = inject(FileTransferService);
  private readonly _formsService = inject(FormsService);

  readonly form = input.required<FormTemplate>();
  /** It is replaced when the state of its PDF has changed. */
  readonly fill = model.required<FormFill>();
  readonly requestFillDelete = output<FormFill>();
  readonly requestFormFillExportPDF = output<FormFill>();
  readonly requestFormExportCSV = output<FormTemplate>();

  private readonly _duplicate = duplicateAction(this.form);
  protected readonly actions = computed<readonly MenuAction[]>(() => {
    const [form, fill] = [this.form(), this.fill()];
    const { is_exportable, is_export_open, export_pdf_url } = fill.export_info ?? {};
    return [
      {
        key: 'fill_action_delete',
        icon: 'delete_outline',
        isShown: fill.is_own && fill.state === 'draft',
        run: () => this.requestFillDelete.emit(fill),
      },
      {
        key: 'fill_action_pdf_generate',
        icon: 'pdf',
        isShown: is_exportable,
        run: () => this.requestFormFillExportPDF.emit(fill),
      },
      { key: 'fill_action_pdf_generating', icon: 'pdf', isShown: is_export_open, isBusy: true },
      {
        key: 'fill_action_pdf_download',
        icon: 'download_icon',
        isShown: !!export_pdf_url,
        run: () => this._fileTransferService.download(export_pdf_url ?? ''),
      },
      {
        key: 'export_forms',
        icon: 'export',
        isShown: form.is_exportable,
        run: () => this.requestFormExportCSV.emit(form),
      },
      this._duplicate(),
    ];
  });

  constructor() {
    // Runs again for each new `fill`, also for the one that the reply below sets.
    effect((onCleanup) => {
      const fill = this.fill();
      if (!fill.export_info?.is_export_open) {
        return;
      }
      // The error is caught inside the single request, so a failed poll just yields nothing and
      // the next tick tries again. Caught after `exhaustMap`, the first failure would end the
      // polling.
      const request$ = this._formsService.formFillExportInfo$(fill).pipe(catchError(() => EMPTY));
      // Ticks are dropped while a request is pending. If a reply takes 5000 ms, the request of
      // 2000 ms is answered at 7000, the ticks at 4000 and 6000 do nothing, and the restarted
      // interval asks again at about 9000.
      const polling = interval(POLL_INTERVAL)
        .pipe(exhaustMap(() => request$))
        .subscribe((export_info) => this.fill.set({ ...fill, export_info }));
      onCleanup(() => polling.unsubscribe());
    });
  }
}
