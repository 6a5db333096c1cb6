/*
 * Holds an editable copy of a file's name and compares it with the name in the input. Renaming and
 * deleting share one `Sending`, whose busy state also holds the page and blocks leaving. Results
 * go to the host as outputs; the input file is never altered here, so the host has to pass in the
 * renamed one.
 */
import { Component, computed, effect, inject, input, linkedSignal, output } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { holdPage } from '@shell/page/slots/page-frame';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { DocsFile, DocsFolder } from '../../docs.model';
import { DocsService } from '../../docs.service';
import { BytesOutPipe } from '../../list/bytes-out.pipe';
import { injectDeleteQuestion } from '../ask-to-delete';
import { DocsFactsComponent } from '../docs-facts.component';
import { DocsOptionComponent, DocsOptionsListComponent } from '../docs-options-list.component';

/** The facts of a file; who may, renames or deletes it here. */
@Component({
  selector: 'zen-docs-file-info',
  imports: [
    BytesOutPipe,
    DocsFactsComponent,
    DocsOptionComponent,
    DocsOptionsListComponent,
    FormsModule,
    PagesPanelComponent,
    ProgressButtonComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './docs-file-info.component.html',
  styleUrl: '../panel.scss',
})
export class DocsFileInfoComponent {
  private readonly _docsService = inject(DocsService);

  readonly file = input.required<DocsFile>();
  /** The one that holds the file; its rights count. */
  readonly folder = input.required<DocsFolder>();
  readonly fileChanged = output<DocsFile>();
  readonly fileDeleted = output<DocsFile>();
  /** True while the name differs, or a request runs. */
  readonly hideCloseRequest = output<boolean>();
  /** The user leaves, and has agreed to lose what they typed. */
  readonly closeRequested = output();

  /**
   * Writable, but set back to the file's name whenever the host passes another file object. After
   * a rename this makes the copy match the new name; it also drops text typed meanwhile.
   */
  protected readonly changeName = linkedSignal(() => this.file().name);
  /**
   * An exact comparison: an added space counts as a change, and typing the old name again undoes
   * it.
   */
  protected readonly changeNameDetected = computed(() => this.changeName() !== this.file().name);
  protected readonly sending = new Sending();

  private readonly _question = new Question();
  private readonly _askToDelete$ = injectDeleteQuestion();

  constructor() {
    // Takes the signal itself, uncalled, so that later changes can be followed.
    holdPage(this.sending.isBusy);
    // The effect first runs once the inputs are set; reading the required `file` directly in the
    // constructor would throw. That first run emits too.
    effect(() => this.hideCloseRequest.emit(this.changeNameDetected() || this.sending.isBusy()));
  }

  protected save(): void {
    if (this.changeNameDetected()) {
      const change$ = this._docsService.fileChange$({ name: this.changeName() }, this.file().id);
      this.sending.send(change$, { done: (file) => this.fileChanged.emit(file) });
    }
  }

  protected cancel(): void {
    // Leaving is ignored while a rename or deletion runs, since its result still has to reach the
    // host.
    if (!this.sending.isBusy()) {
      this._question
        .confirmIf$(this.changeNameDetected(), 'file_info.dialog_cancel_changes', 'docs', [], {
          startsWithNo: true,
        })
        .subscribe(() => this.closeRequested.emit());
    }
  }

  protected delete(): void {
    // Kept from before the question, so the file named in it, the one deleted and the one reported
    // are the same even if the input changes meanwhile.
    const file = this.file();
    this._askToDelete$('file_info.dialog_delete', file.name).subscribe(() =>
      this.sending.send(this._docsService.fileDelete$(file.id), {
        done: () => this.fileDeleted.emit(file),
      }),
    );
  }
}
