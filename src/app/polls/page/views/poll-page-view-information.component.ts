/*
 * Displays the text of an information with its media below and a list of files to download. Title
 * and content are bound as markup after passing through nl2br, and the translation takes
 * precedence over the item. The block of files is left out when the attachments are null or empty,
 * and a tap on a file passes its address to the transfer service. Nothing is emitted, as there is
 * nothing to answer.
 */
import { Component, inject, input } from '@angular/core';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { Nl2brPipe } from '@shell/widgets/text/nl2br.pipe';
import { SafeLinksDirective } from '@shell/widgets/text/safe-links.directive';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { PollInformation, PollItemTranslation } from '../../poll.model';
import { PollMediaComponent } from '../poll-media/poll-media.component';

/** A block that only informs: a text with its video, photos and files. */
@Component({
  selector: 'zen-poll-page-view-information',
  imports: [Nl2brPipe, PollMediaComponent, TruncatePipe],
  template: `
    <h2 class="title" [innerHTML]="translation()?.title ?? item().title | nl2br"></h2>
    <div [innerHTML]="translation()?.content ?? item().content | nl2br"></div>
    <zen-poll-media
      gallery="tapped"
      [isWide]="true"
      [video]="item().video"
      [images]="item().images"
    />
    @if (item().attachments?.length) {
      <div>
        <h3 class="note">Downloads</h3>
        @for (file of item().attachments; track file.id) {
          <button type="button" class="action" (click)="download(file.url)">
            <img class="icon" src="assets/icons/download_icon.svg" alt="" />
            {{ file.name | truncate: 28 }}
          </button>
        }
      </div>
    }
  `,
  styleUrl: './view.scss',
  hostDirectives: [SafeLinksDirective],
})
export class PollPageViewInformationComponent {
  private readonly _fileTransferService = inject(FileTransferService);

  readonly item = input.required<PollInformation>();
  /**
   * Replaces title and content separately, so a translation with only a title leaves the original
   * content in place. An empty string counts as translated and is shown as such; only a missing or
   * null value falls back.
   */
  readonly translation = input<PollItemTranslation>();

  protected download(url: string): void {
    this._fileTransferService.download(url);
  }
}
