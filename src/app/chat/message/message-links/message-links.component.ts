/*
 * Passes the links of a message to its template and starts downloads of its files. A download is
 * handed to the transfer service by path, and nothing here waits for its outcome or shows it.
 */
import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { safeAddress } from '@core/safety/safe-address';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { ChatMessageRecord, MessageFile } from '../../chat.model';

/** The files of a message, and the forms, events and documents that it points to. */
@Component({
  selector: 'zen-chat-message-links',
  imports: [RouterLink, TranslatePipe, TruncatePipe],
  templateUrl: './message-links.component.html',
  styleUrl: './message-links.component.scss',
})
export class MessageLinksComponent {
  private readonly _fileTransferService = inject(FileTransferService);

  readonly msg = input.required<ChatMessageRecord>();
  readonly isOwn = input(false);

  /**
   * A template reaches only members of its class, so the imported function is held as a field to
   * be called there.
   */
  protected readonly safeAddress = safeAddress;

  protected download({ path }: MessageFile): void {
    this._fileTransferService.download(path);
  }
}
