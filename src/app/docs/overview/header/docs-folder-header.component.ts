/*
 * Shows the name, file count and size of the folder passed in, inside a button that asks for its
 * details. A back button stands before it only when the folder has a parent. The component changes
 * nothing itself: taps leave through the two outputs, and the host decides what follows.
 */
import { Component, inject, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { DocsFolder } from '../../docs.model';
import { BytesOutPipe } from '../../list/bytes-out.pipe';
import { FolderNamePipe } from '../../list/folder-name.pipe';
import { ScreenWidthService } from '../../list/screen-width.service';

/** The title of an open folder, with the way up and the way to its information. */
@Component({
  selector: 'zen-docs-folder-header',
  imports: [BytesOutPipe, FolderNamePipe, TranslatePipe, TruncatePipe],
  template: `
    @let shown = folder();
    @let count = shown.file_info?.file_count ?? 0;
    @if (shown.parent) {
      <button
        type="button"
        class="back"
        [attr.aria-label]="'back' | translate"
        [disabled]="!active()"
        (click)="folderBack.emit()"
      >
        ←
      </button>
    }
    <button
      type="button"
      class="title"
      [attr.aria-disabled]="!active()"
      (click)="active() && folderInfo.emit()"
    >
      <span class="symbol" style="--picture: url(assets/icons/docs_folder.svg)">
        <img class="badge" src="assets/icons/docs_info.svg" alt="" />
      </span>
      <span class="name">{{
        shown.name | folderName: shown.id | truncate: (isNarrow() ? 20 : 85)
      }}</span>
      <span class="count">
        {{
          count === 1
            ? ('folder_create.a_document' | translate: 'docs')
            : count + ' ' + ('folder_create.documents' | translate: 'docs')
        }}, {{ shown.file_info?.size_bytes | bytesout }}
      </span>
    </button>
  `,
  styleUrl: './docs-folder-header.component.scss',
})
export class DocsFolderHeaderComponent {
  /**
   * Without `file_info` the count falls back to 0; exactly 1 takes the singular text, and other
   * counts stand as a number before the plural.
   */
  readonly folder = input.required<DocsFolder>();
  /** False while a panel is open. */
  readonly active = input(true);
  /**
   * Can't fire while `active` is false, because the back button is then truly disabled.
   */
  readonly folderBack = output();
  /**
   * The title button is only marked `aria-disabled`, so it still receives clicks; the check of
   * `active()` in its handler holds them back.
   */
  readonly folderInfo = output();

  /**
   * The signal itself, not its value, so the name is cut anew, at 20 instead of 85, when the width
   * changes.
   */
  protected readonly isNarrow = inject(ScreenWidthService).isNarrow;
}
