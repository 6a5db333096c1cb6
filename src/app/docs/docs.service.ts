import { HttpEvent, HttpEventType } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, MonoTypeOperatorFunction, Observable, Subject, tap } from 'rxjs';

import { AttachmentPickerService } from '@attachments/picker/attachment-picker.service';
import { AuthService } from '@core/account/auth.service';
import { acceptGone } from '@core/server/accept-gone';
import { ApiService } from '@core/server/api.service';
import { expectReply, isRecord } from '@core/server/expect-reply';
import { isUnanswered } from '@core/server/unanswered';
import { ComponentLoader } from '@shell/frame/features/feature.model';
import {
  DOCS_ATTACHMENT_TYPE,
  DocsEntry,
  DocsFile,
  DocsFolder,
  DocsSearchResult,
  FolderValues,
} from './docs.model';
import { DOCS_FEATURE } from './docs.module';
import './docs.texts';

/** Sends the requests about folders and files, and keeps the files that are marked for deletion. */
@Service()
export class DocsService {
  private readonly _apiService = inject(ApiService);
  private readonly _attachmentPickerService = inject(AttachmentPickerService);

  /** Something may have changed, because the reply to a change was lost. */
  readonly changeUnanswered$ = new Subject<void>();
  /** In the order in which they were marked. */
  readonly deleteItemsChanged$ = new BehaviorSubject<readonly DocsFile[]>([]);

  constructor() {
    inject(AuthService)
      .logout$.pipe(takeUntilDestroyed())
      .subscribe(() => (this.deleteItems = []));
  }

  get deleteItems(): readonly DocsFile[] {
    return this.deleteItemsChanged$.value;
  }

  set deleteItems(files: readonly DocsFile[]) {
    this.deleteItemsChanged$.next(files);
  }

  /** Takes the component in which the user chooses what to attach. */
  init(attachmentPicker: ComponentLoader): void {
    this._attachmentPickerService.register(DOCS_ATTACHMENT_TYPE, attachmentPicker, DOCS_FEATURE);
  }

  /** Hands what was picked to the attachment bars, and closes the picker. */
  attachmentItemsSelected(entries: readonly DocsEntry[]): void {
    this._attachmentPickerService.select(entries);
  }

  removeAttachmentComponent(): void {
    this._attachmentPickerService.close();
  }

  folder$(id: number): Observable<DocsFolder> {
    return this._apiService.get$(`/docs/folders/${id}/`).pipe(expectReply(isRecord<DocsFolder>));
  }

  /** Tells its progress, then the files that were added. */
  upload$(form: FormData, folderId: number): Observable<HttpEvent<readonly DocsFile[] | null>> {
    const headers = this._apiService.multipartHeaders();
    return this._apiService
      .postProgress$<readonly DocsFile[] | null>(
        `/docs/folders/${folderId}/add_files`,
        form,
        headers,
      )
      .pipe(
        tap((event) => refuseOtherUpload(event)),
        // The server may have all files when the user cancels.
        tap({ unsubscribe: () => this.changeUnanswered$.next() }),
        this._noticeLoss(),
      );
  }

  folderCreate$(values: FolderValues, parentId: number): Observable<unknown> {
    return this._apiService.post$(`/docs/folders/${parentId}/add_folder`, values);
  }

  folderChange$(values: FolderValues, id: number): Observable<DocsFolder> {
    return this._apiService
      .put$(`/docs/folders/${id}/`, values)
      .pipe(expectReply(isRecord<DocsFolder>), this._noticeLoss());
  }

  folderDelete$(id: number): Observable<unknown> {
    return this._apiService.delete$(`/docs/folders/${id}/`).pipe(acceptGone(), this._noticeLoss());
  }

  fileChange$(values: Pick<DocsFile, 'name'>, id: number): Observable<DocsFile> {
    return this._apiService
      .put$(`/docs/files/${id}`, values)
      .pipe(expectReply(isRecord<DocsFile>), this._noticeLoss());
  }

  fileDelete$(id: number): Observable<unknown> {
    return this._apiService.delete$(`/docs/files/${id}`).pipe(acceptGone(), this._noticeLoss());
  }

  /** The reply has one entry for each file that was deleted. */
  filesDelete$(ids: readonly number[], folderId: number): Observable<readonly unknown[]> {
    // The server takes the list as a text.
    const body = { files: JSON.stringify(ids) };
    return this._apiService
      .post$(`/docs/folders/${folderId}/remove_files`, body)
      .pipe(expectReply(Array.isArray), this._noticeLoss());
  }

  search$(search: string): Observable<DocsSearchResult | null> {
    return this._apiService.get$('/docs/search', { search });
  }

  private _noticeLoss<T>(): MonoTypeOperatorFunction<T> {
    return tap({ error: (error) => isUnanswered(error) && this.changeUnanswered$.next() });
  }
}

/**
 * The dialog closes at the reply, and the user's choice of files is gone. So a reply without the
 * list of stored files counts as a failure.
 */
function refuseOtherUpload(event: HttpEvent<unknown>): void {
  if (event.type === HttpEventType.Response && !Array.isArray(event.body)) {
    throw new Error('unexpected reply');
  }
}
