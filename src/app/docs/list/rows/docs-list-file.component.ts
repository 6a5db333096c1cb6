import { Component, computed, inject, input, output, signal } from '@angular/core';
import { RouterLink } from '@angular/router';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { nativeBridge } from '@core/bridge/native-bridge';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { DocsFile } from '../../docs.model';
import { FolderNamePipe } from '../folder-name.pipe';
import { DocsRowComponent } from './docs-row.component';

/** The row of a file; a tap on its name opens it. */
@Component({
  selector: 'zen-docs-list-file',
  imports: [DocsRowComponent, FolderNamePipe, LoadingItemComponent, RouterLink, TranslatePipe],
  templateUrl: './docs-list-file.component.html',
  styleUrl: './docs-list-file.component.scss',
})
export class DocsListFileComponent {
  private readonly _fileTransferService = inject(FileTransferService);

  readonly file = input.required<DocsFile>();
  /** Stands in a picker: nothing is downloaded. */
  readonly attachmentMode = input(false);
  readonly attachmentSelected = input(false);
  /** Leads to the file's folder, too. */
  readonly searchMode = input(false);
  readonly folderName = input<string | null>();
  readonly deleteMode = input(false);
  readonly deleteSelected = input(false);
  readonly attachmentClick = output<DocsFile>();
  readonly fileInfoRequest = output<DocsFile>();
  readonly fileClicked = output<DocsFile>();
  readonly deleteChanged = output<boolean>();

  // An id, because the row shows another file when the list is sorted anew.
  private readonly _downloadedId = signal<number | null>(null);
  protected readonly isDownloading = computed(() => this._downloadedId() === this.file().id);

  protected download(): void {
    const file = this.file();
    if (this.attachmentMode()) {
      this.fileClicked.emit(file);
    } else if (!this.isDownloading()) {
      this._downloadedId.set(nativeBridge().fileTransfer ? file.id : null);
      this._fileTransferService.download(file.file).subscribe(() => this._downloadedId.set(null));
    }
  }
}
