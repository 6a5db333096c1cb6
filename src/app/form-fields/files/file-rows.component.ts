import { Component, inject, input } from '@angular/core';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { StoredFile } from '../form-field.model';
import { FileList } from './file-list';

/** Files by their names; a tap on a stored one downloads it. */
@Component({
  selector: 'zen-base-form-components-file-rows',
  imports: [TranslatePipe, TruncatePipe],
  templateUrl: './file-rows.component.html',
  styleUrl: './file-rows.component.scss',
  host: { '[hidden]': '!entries().length' },
})
export class FileRowsComponent extends FileList<StoredFile> {
  private readonly _fileTransferService = inject(FileTransferService);

  readonly nameLength = input(Infinity);
  /** A long name takes several lines instead of being cut at the end of the first. */
  readonly isWrapping = input(false);

  protected urlOf(entry: StoredFile | File): string | null {
    return entry instanceof File ? null : entry.url;
  }

  protected download(url: string): void {
    this._fileTransferService.download(url);
  }
}
