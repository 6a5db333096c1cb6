/*
 * Shows the open folder as a sorted list, with at most one panel over it. OpenFolder supplies the
 * folder, while the panel signal says what lies above, and show() is the one place that sets it.
 * When the user closes a panel, follows a link or goes back, _mayDiscard$() first asks about
 * unsaved changes. A finished upload, change or deletion closes its panel at once, then brings the
 * folder up to date and tells the user.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationSkipped, Router } from '@angular/router';
import { defaultIfEmpty, filter, map, Observable, Subject, takeUntil } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { scrollerOf } from '@shell/page/loading/list-end.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import {
  CustomDialogContentDirective,
  HeaderAdditionalContentDirective,
  HeaderLeftContentDirective,
  HeaderRightContentDirective,
} from '@shell/page/slots/header-content.directives';
import { hideNavigation, showBackdrop, showTitle } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { HeaderCloseButtonComponent } from '@shell/widgets/buttons/header/header-close-button.component';
import { HeaderCreateButtonComponent } from '@shell/widgets/buttons/header/header-create-button.component';
import { NoContentComponent } from '@shell/widgets/status/no-content/no-content.component';
import {
  DocsEntry,
  DocsFile,
  DocsFolder,
  DocsSearchResult,
  isWithin,
  ROOT_FOLDER_ID,
} from '../docs.model';
import { DocsService } from '../docs.service';
import { DocsFolderInfoComponent } from '../folder/info/docs-folder-info.component';
import { DocsOverviewListComponent } from '../list/docs-overview-list.component';
import { orderedItems, Ordering, orderingLabels, orderings } from '../list/ordering';
import { DocsDeleteDialogComponent } from '../panels/docs-delete-dialog.component';
import { DocsOrderingSelectionComponent } from '../panels/docs-ordering-selection.component';
import { DocsFileInfoComponent } from '../panels/file-info/docs-file-info.component';
import { DocsUploadDialogComponent } from '../panels/upload/docs-upload-dialog.component';
import { DocsSearchBarComponent } from '../search/docs-search-bar.component';
import { DocsSearchResultComponent } from '../search/docs-search-result.component';
import { DocsFolderHeaderComponent } from './header/docs-folder-header.component';
import { DocsNavigationButtonDeleteComponent } from './header/docs-navigation-button-delete.component';
import { OpenFolder } from './open-folder';

/** What hangs from the header, with what it shows. */
type Panel =
  | { readonly state: 'upload' | 'orderSelect' | 'deleteMultiple' }
  | { readonly state: 'searchResult'; readonly result: DocsSearchResult }
  | { readonly state: 'folderInfo'; readonly folder: DocsFolder }
  | { readonly state: 'fileInfo'; readonly file: DocsFile; readonly folder: DocsFolder };

/** Clears the title bar for the folder's own header. */
const SUBFOLDER_TITLE = { text: '', backText: null, stayTillChange: true };

/** The documents, one folder at a time, and the panels in which they are changed. */
@Component({
  selector: 'zen-docs-overview',
  imports: [
    CustomDialogContentDirective,
    DocsDeleteDialogComponent,
    DocsFileInfoComponent,
    DocsFolderHeaderComponent,
    DocsFolderInfoComponent,
    DocsNavigationButtonDeleteComponent,
    DocsOrderingSelectionComponent,
    DocsOverviewListComponent,
    DocsSearchBarComponent,
    DocsSearchResultComponent,
    DocsUploadDialogComponent,
    HeaderAdditionalContentDirective,
    HeaderCloseButtonComponent,
    HeaderCreateButtonComponent,
    HeaderLeftContentDirective,
    HeaderRightContentDirective,
    LoadStateComponent,
    NoContentComponent,
    TranslatePipe,
  ],
  templateUrl: './docs-overview.component.html',
  styleUrl: './docs-overview.component.scss',
})
export class DocsOverviewComponent {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _docsService = inject(DocsService);
  private readonly _messageService = inject(MessageService);
  private readonly _route = inject(ActivatedRoute);
  private readonly _router = inject(Router);

  protected readonly openFolder = new OpenFolder();
  protected readonly folder = this.openFolder.folder;
  /**
   * Turns the direction into a number: undefined gives 0, true gives 1 and false gives -1.
   */
  protected readonly side = computed(() => {
    const isFromRight = this.openFolder.folderFromRight();
    return isFromRight === undefined ? 0 : isFromRight ? 1 : -1;
  });
  protected readonly createPermission = computed(() => {
    const permissions = this.folder()?.permissions;
    return permissions?.add_files || permissions?.add_folder;
  });

  protected readonly orderingLabels = orderingLabels;
  protected readonly ordering = signal<Ordering>(orderings.name);
  protected readonly orderingReverse = signal(false);
  /**
   * Sorted anew when the folder, the ordering or the direction changes; empty while there is no
   * folder.
   */
  protected readonly items = computed(() =>
    orderedItems(this.folder()?.items ?? [], this.ordering(), this.orderingReverse()),
  );

  /**
   * With requireSync, toSignal() throws unless the observable emits on subscription, so the signal
   * has a list from the start.
   */
  private readonly _marked = toSignal(this._docsService.deleteItemsChanged$, { requireSync: true });
  /** Without those that have gone since they were marked. */
  protected readonly deleteItems = computed(() => {
    // With files 4 and 7 marked and only 4 left in the folder, the result is file 4. Without the
    // right to delete files it is empty, though the marks themselves stay in the service.
    const { items, permissions } = this.folder() ?? {};
    const ids = new Set(items?.filter(({ type }) => type === 'file').map(({ item }) => item.id));
    return permissions?.delete_files ? this._marked().filter(({ id }) => ids.has(id)) : [];
  });

  protected readonly panel = signal<Panel | null>(null);
  /** The panel is left through its own buttons only. */
  protected readonly hideCloseRequest = signal(false);
  protected readonly folderChanges = signal(false);
  /**
   * An open picker or a running request counts as unsaved too, even when no field differs yet.
   */
  private readonly _isUnsaved = computed(() => this.folderChanges() || this.hideCloseRequest());
  protected readonly hasCloseButton = computed(() =>
    ['searchResult', 'fileInfo', 'folderInfo'].includes(this.panel()?.state ?? ''),
  );
  protected readonly clearInput$ = new Subject<boolean>();

  private readonly _infoLoading = new Sending();
  protected readonly isWaiting = computed(
    () => this.openFolder.loading.status() === 'loading' || this._infoLoading.isBusy(),
  );
  /**
   * Fires whenever a panel is set or another folder is requested for one, and so ends a load
   * started by _showWithFolder().
   */
  private readonly _panelChanged$ = new Subject<void>();
  private readonly _question = new Question();

  constructor() {
    showTitle(() => (this.folder() && !this.folder()?.is_root ? SUBFOLDER_TITLE : null));
    hideNavigation(() => !!this.panel());
    showBackdrop(
      () => !!this.panel(),
      () => this._closeByBackdrop(),
    );
    askBeforeLeaving(this._isUnsaved);

    // What was changed without a reply shows, before the user tries again.
    this._docsService.changeUnanswered$
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.openFolder.reload());
    // The top folder must not get what was chosen for one that is gone.
    this.openFolder.gone$
      .pipe(filter(() => ['upload', 'deleteMultiple'].includes(this.panel()?.state ?? '')))
      .subscribe(() => this.show(null));
    // The route's paramMap emits on subscription, so this call already asks for the first folder.
    // Like the two calls below, it needs the injection context of the constructor, for
    // takeUntilDestroyed() without an argument or for inject().
    this._followAddress();
    this._followBackButton();
    this._startFoldersAtTop();
  }

  /**
   * Both flags are reset before the panel changes, because a folder panel that goes away doesn't
   * report false any more. Otherwise _isUnsaved would stay true and the user would be asked about
   * changes that are gone.
   */
  protected show(panel: Panel | null): void {
    this._panelChanged$.next();
    this.hideCloseRequest.set(false);
    this.folderChanges.set(false);
    this.panel.set(panel);
    if (!panel) {
      // Not done when another panel follows, so that showing a search result leaves the search
      // text alone.
      this.clearInput$.next(true);
    }
  }

  /** These panels work on the open folder, which must not change or go under them. */
  protected showForFolder(state: 'upload' | 'deleteMultiple'): void {
    // While the folder is being left, the request is dropped and not kept for later.
    if (!this.openFolder.isLeaving()) {
      this.show({ state });
    }
  }

  protected closeOverlay(): void {
    this._mayDiscard$().subscribe((mayDiscard) => mayDiscard && this.show(null));
  }

  protected folderForward(folder: DocsFolder): void {
    // Closes the panel first, so that it doesn't lie over the next folder.
    this.show(null);
    this.openFolder.forward(folder);
  }

  protected order(ordering: Ordering): void {
    this.ordering.set(ordering);
    this.show(null);
  }

  protected showSearchResult(result: DocsSearchResult): void {
    // A slow answer must not take away what the user has begun since.
    if (!this._isUnsaved() && this.panel()?.state !== 'deleteMultiple') {
      this.show({ state: 'searchResult', result });
    }
  }

  protected showInfo({ type, item }: DocsEntry): void {
    const shown = this.folder();
    if (type === 'folder') {
      this.showFolderInfo(item.id);
    } else if (item.folder === shown?.id) {
      this.show({ state: 'fileInfo', file: item, folder: shown });
    } else {
      this._showWithFolder(item.folder, (folder) => ({ state: 'fileInfo', file: item, folder }));
    }
  }

  protected showFolderInfo(id: number): void {
    this._showWithFolder(id, (folder) => ({ state: 'folderInfo', folder }));
  }

  /**
   * With null the panel just closes. A list reloads the folder, and its length chooses between the
   * text for one file and that for several.
   */
  protected uploadFinished(files: readonly DocsFile[] | null): void {
    this.show(null);
    if (files) {
      this.openFolder.reload();
      const key =
        files.length === 1 ? 'overview.message_file_added' : 'overview.message_files_added';
      this._messageService.tell(key, 'docs', [files.length]);
    }
  }

  /**
   * Null and an empty list differ: null just closes the panel, while an empty list means that no
   * file was deleted. In that case the marks are kept, but the folder is reloaded all the same.
   */
  protected deleteFinished(files: readonly unknown[] | null): void {
    this.show(null);
    if (!files) {
      return;
    }
    this.openFolder.reload();
    if (files.length) {
      this._docsService.deleteItems = [];
      this._messageService.tell(files.length > 1 ? 'files_deleted' : 'file_deleted', 'docs', [
        files.length,
      ]);
    } else {
      this._messageService.tellProblem('no_file_deleted', 'docs');
    }
  }

  protected fileChanged({ folder, name }: DocsFile): void {
    this.show(null);
    if (folder === this.folder()?.id) {
      this.openFolder.reload();
    }
    this._messageService.tell('overview.message_file_changed', 'docs', [name]);
  }

  protected fileDeleted(file: DocsFile): void {
    this.show(null);
    this.openFolder.remove(file);
    // Starts from all marks and not from deleteItems(), which leaves out marks that don't belong
    // to the open folder.
    this._docsService.deleteItems = this._marked().filter(({ id }) => id !== file.id);
    this._messageService.tell('overview.message_file_deleted', 'docs', [file.name]);
  }

  protected folderChangesSaved({ name }: DocsFolder): void {
    this.show(null);
    this.openFolder.reload();
    this._messageService.tell('overview.message_folder_changed', 'docs', [name]);
  }

  protected async folderDeleted(deleted: DocsFolder): Promise<void> {
    this.show(null);
    this.openFolder.forget(deleted.id);
    const shown = this.folder();
    // Through a search, one can delete a folder from deep inside it.
    const parent = shown && !isWithin(shown, deleted) ? shown.parent : deleted.parent;
    if (parent) {
      this.openFolder.remember(parent);
      // If the address names the deleted folder, it is replaced, so that the browser's history
      // doesn't lead back there, and the new id makes _followAddress() show the parent. If it
      // names another folder, the address stays and the parent is shown directly.
      if (Number(this._route.snapshot.paramMap.get('id')) === deleted.id) {
        await this._router.navigate(['/documents', parent], { replaceUrl: true });
      } else {
        this.openFolder.show(parent, false);
      }
    } else {
      this.openFolder.reload();
    }
    this._messageService.tell('overview.message_folder_deleted', 'docs', [deleted.name]);
  }

  /** Loads the folder afresh for its rights, unless the user turns to something else meanwhile. */
  private _showWithFolder(id: number, panelOf: (folder: DocsFolder) => Panel): void {
    // Ends an earlier load first, so that after two quick taps only the later one opens its panel.
    this._panelChanged$.next();
    const folder$ = this._docsService
      .folder$(id)
      .pipe(takeUntil(this._panelChanged$), takeUntilDestroyed(this._destroyRef));
    // The panel opens when the folder has arrived. Until then isWaiting is true, and a failure
    // leaves the present panel as it is.
    this._infoLoading.send(folder$, {
      done: (folder) => this.show(panelOf(folder)),
      failed: (error) => this.openFolder.explainFailure(error),
    });
  }

  private _mayDiscard$(): Observable<boolean> {
    // A question that completes without an answer counts as a refusal. Without the default,
    // subscribers would hear nothing, and the back button couldn't remember the folder that was
    // refused.
    return this._question
      .confirmIf$(this._isUnsaved(), 'overview.cancel_changes', 'docs')
      .pipe(defaultIfEmpty(false));
  }

  /**
   * A tap beside the panel is ignored while a picker or request needs it, and also while several
   * files are being deleted. Elsewhere it acts like the close button and may ask first.
   */
  private _closeByBackdrop(): void {
    if (!this.hideCloseRequest() && this.panel()?.state !== 'deleteMultiple') {
      this.closeOverlay();
    }
  }

  private _followAddress(): void {
    const showAddress = () => {
      this.show(null);
      // Without an id, Number(null) is 0, and a text that is no number gives NaN. Both are falsy
      // and lead to the top folder.
      this.openFolder.show(Number(this._route.snapshot.paramMap.get('id')) || ROOT_FOLDER_ID);
    };
    this._route.paramMap.pipe(takeUntilDestroyed()).subscribe(showAddress);
    // The address stays when the user opens another folder. The router then skips a link to that
    // address, but the link has to show the folder of the address again.
    this._router.events
      .pipe(
        filter((event) => event instanceof NavigationSkipped),
        takeUntilDestroyed(),
      )
      .subscribe(() => this._mayDiscard$().subscribe((mayDiscard) => mayDiscard && showAddress()));
  }

  /**
   * Handles steps back between folders that were opened without a new address. Steps that carry no
   * numeric folderId are left to others.
   */
  private _followBackButton(): void {
    const { historyBack$, historyRoutingItem$ } = inject(HistoryRoutingService);
    historyRoutingItem$
      .pipe(
        map(({ data }) => data?.folderId),
        filter((folderId) => typeof folderId === 'number'),
        takeUntilDestroyed(),
      )
      .subscribe((folderId) => {
        // When the user has gone up, or the next folder couldn't be loaded, the last step leads to
        // the folder that they see already. So "back" takes one more.
        if (folderId === this.folder()?.id && !this.openFolder.isLeaving()) {
          historyBack$.next(true);
          return;
        }
        this._mayDiscard$().subscribe((mayDiscard) => {
          if (mayDiscard) {
            this.show(null);
            this.openFolder.show(folderId, false);
          } else {
            // The user stays here, so the folder of this step is remembered and not shown.
            this.openFolder.remember(folderId);
          }
        });
      });
  }

  private _startFoldersAtTop(): void {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Reduced to the id, so that a reload, which brings a new record of the same folder, doesn't
    // throw the user back to the top.
    const folderId = computed(() => this.folder()?.id);
    // Runs after rendering, when the rows of the new folder are in the page. Without a folder or a
    // scroller nothing happens.
    afterRenderEffect(() => folderId() && scrollerOf(element)?.scrollTo({ top: 0 }));
  }
}
