import { Component, computed, inject, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { DocsFolder } from '../../docs.model';
import { BytesOutPipe } from '../bytes-out.pipe';
import { ScreenWidthService } from '../screen-width.service';
import { injectDateLine, PICKER_NAME_LENGTH } from './row';

const NAME_LENGTH = 25;

/** The row of a folder. */
@Component({
  selector: 'zen-docs-list-folder',
  imports: [BytesOutPipe, TranslatePipe, TruncatePipe],
  templateUrl: './docs-list-folder.component.html',
  styleUrl: './row.scss',
  host: { style: '--picture: url(assets/icons/docs_folder.svg)' },
})
export class DocsListFolderComponent {
  private readonly _dateLineOf = injectDateLine();
  private readonly _screenWidthService = inject(ScreenWidthService);

  readonly folder = input.required<DocsFolder>();
  /** The only line, in the place of name, size and date. */
  readonly alternateTitle = input<string>();
  readonly attachmentMode = input(false);
  readonly attachmentSelected = input(false);
  readonly folderInfoRequest = output<DocsFolder>();
  readonly folderClicked = output<DocsFolder>();
  readonly attachmentClick = output<DocsFolder>();

  protected readonly dateLine = computed(() => this._dateLineOf(this.folder().updated_at));
  protected readonly nameLength = computed(() => {
    const length = this.attachmentMode() ? PICKER_NAME_LENGTH : NAME_LENGTH;
    return this._screenWidthService.isNarrow() ? length : Infinity;
  });
}
