import { Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { DocsEntry, DocsFile, DocsFolder } from '../docs.model';
import { DocsService } from '../docs.service';
import { rowBlocks } from './row-blocks';
import { DocsListFileComponent } from './rows/docs-list-file.component';
import { DocsListFolderComponent } from './rows/docs-list-folder.component';

/** The rows of a folder or of a search, in the given order. */
@Component({
  selector: 'zen-docs-overview-list',
  imports: [DocsListFileComponent, DocsListFolderComponent],
  templateUrl: './docs-overview-list.component.html',
  styleUrl: './row-blocks.scss',
})
export class DocsOverviewListComponent {
  private readonly _docsService = inject(DocsService);

  readonly items = input<readonly DocsEntry[]>([]);
  readonly searchMode = input(false);
  /** Files can be marked for deletion. */
  readonly deletePermission = input(false);
  readonly showInfo = output<DocsEntry>();
  readonly folderForward = output<DocsFolder>();

  protected readonly blocks = rowBlocks(this.items);
  private readonly _deleteItems = toSignal(this._docsService.deleteItemsChanged$, {
    requireSync: true,
  });
  protected readonly markedIds = computed(() => new Set(this._deleteItems().map(({ id }) => id)));

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      // A search's result lies over the folder, whose files stay marked when the result closes.
      if (!this.searchMode()) {
        this._docsService.deleteItems = [];
      }
    });
  }

  protected handelDeleteChanged(file: DocsFile, isMarked: boolean): void {
    const others = this._docsService.deleteItems.filter(({ id }) => id !== file.id);
    this._docsService.deleteItems = isMarked ? [...others, file] : others;
  }
}
