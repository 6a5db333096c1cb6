/*
 * Collects chosen and dropped files as rows with editable names, then turns them into one form and
 * sends it. `_setFiles` is the way rows come and go, and it keeps the host informed whether there
 * are any. The upload ends early when the user cancels or the component is destroyed.
 */
import { Component, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { Subject, takeUntil } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FileDropDirective } from '@shell/inputs/files/file-drop.directive';
import { takeFiles } from '@shell/inputs/files/take-files';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { DocsFile, DocsFolder } from '../../docs.model';
import { DocsService } from '../../docs.service';

/**
 * The HTTP status for a request body larger than the server accepts; it selects a message of its
 * own.
 */
const TOO_LARGE = 413;

interface UploadEntry {
  /** The same file may be chosen twice. */
  readonly key: number;
  readonly file: File;
  /**
   * Starts as the file's own name and may be edited to anything, even blank; `toForm` deals with
   * that.
   */
  readonly name: string;
}

/** Takes files, lets the user name them, and sends them into the folder in one request. */
@Component({
  selector: 'zen-docs-upload-dialog',
  imports: [
    FileDropDirective,
    PagesPanelComponent,
    ProgressButtonComponent,
    RouterLink,
    StateIconComponent,
    TranslatePipe,
  ],
  templateUrl: './docs-upload-dialog.component.html',
  styleUrls: ['../panel.scss', './docs-upload-dialog.component.scss'],
})
export class DocsUploadDialogComponent {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _docsService = inject(DocsService);
  private readonly _messageService = inject(MessageService);

  readonly folder = input.required<DocsFolder>();
  /** The files that were added; null when the user cancels. */
  readonly uploadFinished = output<readonly DocsFile[] | null>();
  /** True while files are chosen. */
  readonly hideCloseRequest = output<boolean>();

  protected readonly uploadFiles = signal<readonly UploadEntry[]>([]);

  protected readonly sending = new Sending();

  private readonly _question = new Question();
  private readonly _cancelled$ = new Subject<void>();
  /**
   * Only ever counts up, so the key of a removed row isn't given to a later one. The first key is
   * 1.
   */
  private _lastKey = 0;

  protected choose(chooser: HTMLInputElement): void {
    this._add(takeFiles(chooser));
  }

  protected drop(files: readonly File[]): void {
    // A drop isn't tied to a button that could be disabled, so permission and a running upload are
    // checked here.
    if (this.folder().permissions?.add_files && !this.sending.isBusy()) {
      this._add(files);
    }
  }

  protected rename(key: number, name: string): void {
    // Sets the signal without `_setFiles`, because a new name doesn't change whether there are
    // rows. An unknown key changes no entry.
    this.uploadFiles.update((entries) =>
      entries.map((entry) => (entry.key === key ? { ...entry, name } : entry)),
    );
  }

  protected remove(key: number): void {
    this._setFiles(this.uploadFiles().filter((entry) => entry.key !== key));
  }

  protected upload(): void {
    // The form is built now, so it holds the names as they stand at the tap. `_destroyRef` is
    // passed explicitly because this method runs outside an injection context.
    const upload$ = this._docsService
      .upload$(toForm(this.uploadFiles()), this.folder().id)
      .pipe(takeUntil(this._cancelled$), takeUntilDestroyed(this._destroyRef));
    this.sending.upload(upload$, {
      done: (files) => this.uploadFinished.emit(files),
      // The rows stay as they are after a failure, so the user can remove some or try again.
      // Status 413 passes its own text key; another status, such as 500, passes null.
      failed: (error) =>
        this._messageService.tellFailure(
          error,
          error.status === TOO_LARGE ? 'entity_too_large' : null,
        ),
    });
  }

  protected askToCancel(): void {
    this._question
      .confirmIf$(this.uploadFiles().length > 0, 'overview.cancel_changes', 'docs')
      .subscribe(() => this.cancel());
  }

  protected cancel(): void {
    // Ends a running upload first, so that no value from it can follow the null.
    this._cancelled$.next();
    this.uploadFinished.emit(null);
  }

  private _add(files: readonly File[]): void {
    const added = files.map((file) => ({ key: ++this._lastKey, file, name: file.name }));
    this._setFiles([...this.uploadFiles(), ...added]);
  }

  private _setFiles(entries: readonly UploadEntry[]): void {
    this.uploadFiles.set(entries);
    // Emitted with each addition or removal: two rows reduced to one gives true again, and
    // removing the last gives false.
    this.hideCloseRequest.emit(entries.length > 0);
  }
}

/**
 * Adds each file and its name in the same pass, so the two repeated fields keep the same order and
 * length. Only the test is trimmed: for `a.pdf`, a typed "  " gives `a.pdf`, while " b.pdf" keeps
 * its space.
 */
function toForm(entries: readonly UploadEntry[]): FormData {
  const form = new FormData();
  for (const { file, name: typed } of entries) {
    const name = typed.trim() ? typed : file.name;
    form.append('files', file, name);
    form.append('names', name);
  }
  return form;
}
