import { Component, computed, inject, input, output, signal } from '@angular/core';
import { RouterLink } from '@angular/router';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { nativeBridge } from '@core/bridge/native-bridge';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { DocsFile } from '../../docs.model';
import { BytesOutPipe } from '../bytes-out.pipe';
import { FolderNamePipe } from '../folder-name.pipe';
import { ScreenWidthService } from '../screen-width.service';
import { injectDateLine, PICKER_NAME_LENGTH } from './row';

const NAME_LENGTH = 23;

/** The row of a file; a tap on its name opens it. */
@Component({
  selector: 'zen-docs-list-file',
  imports: [
    BytesOutPipe,
    FolderNamePipe,
    LoadingItemComponent,
    RouterLink,
    TranslatePipe,
    TruncatePipe,
  ],
  templateUrl: './docs-list-file.component.html',
  styleUrl: './row.scss',
  host: { style: '--picture: url(assets/icons/docs_file.svg)' },
})
export class DocsListFileComponent {
  private readonly _dateLineOf = injectDateLine();
  private readonly _fileTransferService = inject(FileTransferService);
  private readonly _screenWidthService = inject(ScreenWidthService);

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
  protected readonly dateLine = computed(() => this._dateLineOf(this.file().updated_at));
  protected readonly nameLength = computed(() => {
    const length = this.attachmentMode() ? PICKER_NAME_LENGTH : NAME_LENGTH;
    return this._screenWidthService.isNarrow() ? length : Infinity;
  });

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
