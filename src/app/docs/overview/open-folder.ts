import { HttpErrorResponse } from '@angular/common/http';
import { computed, inject, signal } from '@angular/core';
import { catchError, EMPTY, Observable, Subject, tap, throwError } from 'rxjs';

import { isMissing } from '@core/server/is-missing';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { DocsFile, DocsFolder, ROOT_FOLDER_ID } from '../docs.model';
import { DocsService } from '../docs.service';

/** The folder that the page shows, and the steps from one to the next, which leave the address as it is. */
export class OpenFolder {
  private readonly _docsService = inject(DocsService);
  private readonly _historyRoutingService = inject(HistoryRoutingService);
  private readonly _messageService = inject(MessageService);

  readonly loading = new Loading<DocsFolder>();
  /** The folder that was shown is gone, and the top one is about to take its place. */
  readonly gone$ = new Subject<void>();
  private readonly _folder = signal<DocsFolder | undefined>(undefined);
  private readonly _requestedId = signal<number | undefined>(undefined);
  private readonly _isOtherRequested = computed(() => this._requestedId() !== this._folder()?.id);
  /** It stays while the next one is loaded and when a reload fails, but not when another has failed. */
  readonly folder = computed(() =>
    this.loading.status() === 'failed' && this._isOtherRequested() ? undefined : this._folder(),
  );
  /** Another folder is about to take its place. */
  readonly isLeaving = computed(
    () => this.loading.status() === 'loading' && this._isOtherRequested(),
  );
  private readonly _folderFromRight = signal<boolean | undefined>(undefined);
  /** The side from which the folder has come: from the right is deeper. The first comes from none. */
  readonly folderFromRight = this._folderFromRight.asReadonly();

  private _folderId = ROOT_FOLDER_ID;

  /** Takes the place of a load that is under way. A folder that is gone gives way to the top one. */
  show(id: number, folderFromRight = this._folderFromRight()): void {
    this._folderId = id;
    this.loading.load(
      this._load$(id, folderFromRight).pipe(
        catchError((error: HttpErrorResponse) => {
          if (id === ROOT_FOLDER_ID || !isMissing(error)) {
            return throwError(() => error);
          }
          this.gone$.next();
          this._messageService.tellProblem('overview.folder_gone', 'docs');
          return this._load$(ROOT_FOLDER_ID, false);
        }),
      ),
    );
  }

  reload(): void {
    this.show(this._folderId);
  }

  forward({ id }: DocsFolder): void {
    this._step(id, true, this._folderId);
  }

  back(): void {
    const parent = this.folder()?.parent;
    if (parent) {
      this._step(parent, false, parent);
    }
  }

  /** Takes away the row of a file that was deleted. */
  remove({ id }: DocsFile): void {
    this._folder.update((folder) => {
      const gone = folder?.items?.find(({ type, item }) => type === 'file' && item.id === id);
      if (!folder || !gone) {
        return folder;
      }
      const file_info = folder.file_info && {
        file_count: folder.file_info.file_count - 1,
        size_bytes: (folder.file_info.size_bytes ?? 0) - (gone.size_bytes ?? 0),
      };
      return { ...folder, file_info, items: folder.items?.filter((entry) => entry !== gone) };
    });
    if (this.loading.status() === 'loading' && !this.isLeaving()) {
      // What is on its way may still hold the file.
      this.reload();
    }
  }

  /** The phone's back button leads to this folder next. */
  remember(folderId: number): void {
    this._historyRoutingService.addHistoryRoutingItem({
      route: `documents/${folderId}`,
      data: { folderFromRight: false, folderId },
      routingDisabled: true,
    });
  }

  /** The phone's back button passes over a folder that was deleted. */
  forget(folderId: number): void {
    this._historyRoutingService.addHistoryIgnoreRoute(`/documents/${folderId}`);
  }

  /** Says why another folder could not be loaded. One that is gone may still stand in this one. */
  explainFailure(error: HttpErrorResponse, isOutdated = false): void {
    const isGone = isMissing(error);
    this._messageService.tellProblem(isGone ? 'overview.folder_gone' : null, 'docs');
    if (isGone || isOutdated) {
      this.reload();
    }
  }

  /** After a step that fails, the user is where they were and can tap again. */
  private _step(id: number, folderFromRight: boolean, wayBack: number): void {
    if (this.isLeaving()) {
      return;
    }
    // The step cancels a reload that is under way, so that has to be made up for if the step fails.
    const isReloading = this.loading.status() === 'loading';
    this._messageService.withdrawFailure();
    // At once: who turns back while the next folder is loaded stays in this one.
    this.remember(wayBack);
    this.loading.load(
      this._load$(id, folderFromRight).pipe(
        catchError((error: HttpErrorResponse) => {
          this.explainFailure(error, isReloading);
          return EMPTY;
        }),
      ),
    );
  }

  private _load$(id: number, folderFromRight: boolean | undefined): Observable<DocsFolder> {
    this._requestedId.set(id);
    return this._docsService.folder$(id).pipe(
      tap((folder) => {
        this._folderId = id;
        this._folderFromRight.set(folderFromRight);
        this._folder.set(folder);
      }),
    );
  }
}
