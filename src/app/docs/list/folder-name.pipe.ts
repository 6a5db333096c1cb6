import { inject, Injectable, Pipe, PipeTransform } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ROOT_FOLDER_ID } from '../docs.model';

/** The name of the folder with this id; the top one is "Documents", whatever the server calls it. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'folderName' })
export class FolderNamePipe implements PipeTransform {
  private readonly _translatePipe = inject(TranslatePipe);

  transform(name: string, id: number | null | undefined): string {
    return id === ROOT_FOLDER_ID
      ? this._translatePipe.transform('folder_create.documents', 'docs')
      : name;
  }
}
