/*
 * Asks for confirmation, then sends the ids of the marked files to the server in one request. The
 * host learns the outcome through a single output, whose value tells a finished deletion, a
 * refused one and a cancelled one apart. While the request runs, the dialog can't be cancelled.
 */
import { Component, inject, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { isUnanswered } from '@core/server/unanswered';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { DocsFile, DocsFolder } from '../docs.model';
import { DocsService } from '../docs.service';

/** Asks whether the marked files are to be deleted, and deletes them. */
@Component({
  selector: 'zen-docs-delete-dialog',
  imports: [PagesPanelComponent, ProgressButtonComponent, TranslatePipe],
  template: `
    @let count = deleteFiles().length;
    @let key =
      count > 1 ? 'file_info.delete_files_multiple' : 'file_info.delete_files_multiple_single';
    @let action = 'file_info.delete_files' | translate: 'docs';
    <zen-base-pages-panel class="panel" [label]="action" (dismissed)="cancel()">
      <p class="text-align-center">{{ key | translate: 'docs' : [count] }}</p>
      <zen-base-progress-button panelFooter [text]="'cancel' | translate" (click)="cancel()" />
      <zen-base-progress-button
        panelFooter
        [primary]="true"
        [submitting]="sending.isBusy()"
        [text]="action"
        (click)="delete()"
      />
    </zen-base-pages-panel>
  `,
  styleUrl: './panel.scss',
})
export class DocsDeleteDialogComponent {
  private readonly _docsService = inject(DocsService);
  private readonly _messageService = inject(MessageService);

  readonly folder = input.required<DocsFolder>();
  readonly deleteFiles = input<readonly DocsFile[]>([]);
  /** One entry for each deleted file, so none after a failure; null when the user cancels. */
  readonly deleteFinished = output<readonly unknown[] | null>();

  protected readonly sending = new Sending();

  protected delete(): void {
    // The ids are taken at the moment of the tap, so a later change of the input doesn't alter the
    // running request.
    const ids = this.deleteFiles().map(({ id }) => id);
    this.sending.send(this._docsService.filesDelete$(ids, this.folder().id), {
      done: (deleted) => this.deleteFinished.emit(deleted),
      failed: (error) => {
        // An unanswered request gives null, the same value as a cancel, and its message is told
        // here. Any other error gives an empty list and no message from this component, so the
        // host has to recognise that failure by the list's length.
        this.deleteFinished.emit(isUnanswered(error) ? null : []);
        if (isUnanswered(error)) {
          this._messageService.tellFailure(error);
        }
      },
    });
  }

  /**
   * Serves both the cancel button and the panel's own dismissal, so neither emits anything while
   * the request runs.
   */
  protected cancel(): void {
    // What is on its way can't be called back.
    if (!this.sending.isBusy()) {
      this.deleteFinished.emit(null);
    }
  }
}
