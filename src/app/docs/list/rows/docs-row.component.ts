import { Component, computed, inject, input, output } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { DocsEntry, DocsItem } from '../../docs.model';
import { BytesOutPipe } from '../bytes-out.pipe';
import { DATE_FORMAT } from '../date-format';
import { ScreenWidthService } from '../screen-width.service';

/** How much of a name a narrow screen shows. */
const NAME_LENGTHS = { file: 23, folder: 25, picker: 20 };

/** What the rows of files and folders look like. What stands inside comes under the date. */
@Component({
  selector: 'zen-docs-row',
  imports: [BytesOutPipe, DatePipe, TranslatePipe, TruncatePipe],
  templateUrl: './docs-row.component.html',
  styleUrl: './docs-row.component.scss',
  host: {
    style: `--file: url(assets/icons/docs_file_muted.svg); --folder: url(assets/icons/docs_folder.svg);
      --badge: url(assets/icons/docs_info.svg)`,
  },
})
export class DocsRowComponent {
  private readonly _screenWidthService = inject(ScreenWidthService);

  readonly type = input.required<DocsEntry['type']>();
  readonly item = input.required<DocsItem>();
  readonly bytes = input<number | null>();
  /** The only line, in the place of name, size and date. */
  readonly alternateTitle = input<string>();
  /** What the row can be marked for. */
  readonly mark = input<'picking' | 'deleting' | null>(null);
  readonly isMarked = input(false);
  readonly symbolClicked = output();
  readonly contentClicked = output();
  readonly markClicked = output();

  protected readonly DATE_FORMAT = DATE_FORMAT;
  protected readonly nameLength = computed(() =>
    this._screenWidthService.isNarrow()
      ? NAME_LENGTHS[this.mark() === 'picking' ? 'picker' : this.type()]
      : Infinity,
  );
}
