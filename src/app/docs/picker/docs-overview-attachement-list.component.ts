/*
 * Loads one folder at a time, starting at the top, and shows its entries sorted by name. The
 * selection is kept apart from the loaded folder, so it survives moving between folders. Applying
 * hands it to the host and, unless that is switched off, to `DocsService` as well; closing
 * likewise informs both. Failed moves are told as messages and leave the former folder in view.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { forkJoin, map, tap, timer } from 'rxjs';

import { AttachmentPickerComponent } from '@attachments/picker/attachment-picker/attachment-picker.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { DocsEntry, DocsFolder, entryKey, ROOT_FOLDER_ID } from '../docs.model';
import { DocsService } from '../docs.service';
import { FolderNamePipe } from '../list/folder-name.pipe';
import { compareBy, orderings } from '../list/ordering';
import { rowBlocks } from '../list/row-blocks';
import { DocsListFileComponent } from '../list/rows/docs-list-file.component';
import { DocsListFolderComponent } from '../list/rows/docs-list-folder.component';

/** No folder is shown sooner after its tap, so that a double tap doesn't land in it. */
const CHANGE_TIME = 350;

/** Walks through the folders and lets the user pick: what to attach, or where to move a folder. */
@Component({
  selector: 'zen-docs-overview-attachement-list',
  imports: [
    AttachmentPickerComponent,
    DocsListFileComponent,
    DocsListFolderComponent,
    FolderNamePipe,
    LoadStateComponent,
    TranslatePipe,
    TruncatePipe,
  ],
  templateUrl: './docs-overview-attachement-list.component.html',
  styleUrls: ['../list/row-blocks.scss', './docs-overview-attachement-list.component.scss'],
})
export class DocsOverviewAttachementListComponent {
  private readonly _docsService = inject(DocsService);
  private readonly _folderNamePipe = inject(FolderNamePipe);
  private readonly _messageService = inject(MessageService);
  private readonly _translatePipe = inject(TranslatePipe);

  /** Only one entry can be picked. */
  readonly radioSelect = input(false);
  readonly foldersOnly = input(false);
  /** In the place of "Apply". */
  readonly applyTitle = input<string>();
  /** The top folder itself can be picked. */
  readonly includeRootSelection = input(false);
  /** Only the outputs tell of the choice; the attachment bars hear nothing. */
  readonly disableServiceSubscription = input(false);
  readonly closeRequested = output();
  /** With `radioSelect` the one entry, else the list. */
  readonly selectionChosen = output<DocsEntry | readonly DocsEntry[]>();

  protected readonly ROOT_FOLDER_ID = ROOT_FOLDER_ID;
  /**
   * Field initializers run in order, so `_docsService` has to stay declared above this line.
   */
  protected readonly loading = new Loading(this._docsService.folder$(ROOT_FOLDER_ID));
  /** None while the next one is loaded; after a failure the former one again. */
  protected readonly folder = computed(() =>
    this.loading.status() === 'loading' ? undefined : this.loading.value(),
  );
  /**
   * `filter` returns a new array, so `sort` doesn't reorder the items of the loaded folder.
   */
  private readonly _entries = computed(() =>
    (this.folder()?.items ?? [])
      .filter(({ type }) => type === 'folder' || !this.foldersOnly())
      .sort(compareBy(orderings.name)),
  );
  protected readonly blocks = rowBlocks(this._entries);
  /**
   * Null unless the top folder is the one in view and holds something; an empty top folder isn't
   * offered. With `foldersOnly`, files still count as content here.
   */
  protected readonly rootItem = computed(() => {
    const folder = this.folder();
    return this.includeRootSelection() && folder?.is_root && folder.items?.length
      ? entryOf(folder)
      : null;
  });

  /** In the order in which they were picked, from whichever folder. */
  protected readonly objectsSelected = signal<readonly DocsEntry[]>([]);
  /**
   * Compares by key rather than by object, since loading a folder again can bring new objects for
   * entries already picked.
   */
  private readonly _selectedKeys = computed(() => new Set(this.objectsSelected().map(entryKey)));
  /**
   * A single picked folder is shown by name; otherwise files and folders are counted. Two files
   * and one folder give "2" with the plural for documents, a comma, then the singular for a
   * folder. Nothing picked gives an empty text.
   */
  protected readonly summary = computed(() => {
    const selected = this.objectsSelected();
    const [first] = selected;
    if (this.radioSelect() && first?.type === 'folder') {
      return this._folderNamePipe.transform(first.name, first.item.id);
    }
    const files = selected.filter(({ type }) => type === 'file').length;
    return [
      this._count(files, 'folder_create.a_document', 'folder_create.documents'),
      this._count(
        selected.length - files,
        'overview_attachment_list.a_folder',
        'overview_attachment_list.folders_plural',
      ),
    ]
      .filter(Boolean)
      .join(', ');
  });

  protected open(id: number): void {
    // Without a folder in view, as during a load, a further tap is ignored instead of replacing
    // the load under way.
    if (this.folder()) {
      this._messageService.withdrawFailure();
      // `forkJoin` waits for both: an answer after 100 ms is shown at 350, one after 900 at 900.
      // An error passes at once without waiting for the timer, and `tap` lets it through to
      // `Loading`.
      this.loading.load(
        forkJoin([this._docsService.folder$(id), timer(CHANGE_TIME)]).pipe(
          map(([folder]) => folder),
          tap({ error: (error) => this._messageService.tellFailure(error) }),
        ),
      );
    }
  }

  protected isSelected(entry: DocsEntry): boolean {
    return this._selectedKeys().has(entryKey(entry));
  }

  /**
   * Picking again takes an entry out, also with `radioSelect`, where another entry replaces it. In
   * a list of A and B, toggling A leaves B; toggling A once more gives B, A, because it is added
   * at the end.
   */
  protected toggle(entry: DocsEntry): void {
    const others = this.radioSelect()
      ? []
      : this.objectsSelected().filter((other) => entryKey(other) !== entryKey(entry));
    this.objectsSelected.set(this.isSelected(entry) ? others : [...others, entry]);
  }

  protected apply(): void {
    const selected = this.objectsSelected();
    // With `radioSelect` and nothing picked, `selected[0]` is undefined and the empty list is
    // emitted instead, so receivers must expect a list there too.
    this.selectionChosen.emit((this.radioSelect() && selected[0]) || selected);
    if (!this.disableServiceSubscription()) {
      // Gets the list in both modes, unlike the output.
      this._docsService.attachmentItemsSelected(selected);
    }
  }

  protected close(): void {
    this.closeRequested.emit();
    if (!this.disableServiceSubscription()) {
      this._docsService.removeAttachmentComponent();
    }
  }

  /**
   * Zero gives an empty text, which `summary` filters out so that no stray comma remains. One
   * gives the singular text without a number.
   */
  private _count(count: number, one: string, many: string): string {
    if (count === 1) {
      return this._translatePipe.transform(one, 'docs');
    }
    return count ? `${count} ${this._translatePipe.transform(many, 'docs')}` : '';
  }
}

/**
 * Wraps the open folder in the form its rows have, so it can be toggled and compared like them.
 * The size is undefined when `file_info` is missing.
 */
function entryOf(item: DocsFolder): Extract<DocsEntry, { type: 'folder' }> {
  const { name, created_at, updated_at, file_info } = item;
  return { type: 'folder', item, name, created_at, updated_at, size_bytes: file_info?.size_bytes };
}
