/*
 * Lets the user name a folder, choose who may read or write it, and create it inside the folder of
 * the address. The route's id decides the parent and starts its loading; signals and the
 * RightsDraft hold the entries until submit sends them in one request. While a right is open, the
 * title and the back link serve that step instead of the whole page.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Router } from '@angular/router';

import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { idOfRoute$ } from '@shell/page/loading/id-of-route';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { Sending } from '@shell/page/sending';
import { followBackLink } from '@shell/page/slots/back-link';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { hideNavigation, holdPage, showTitle } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { ButtonsComponent } from '@shell/widgets/buttons/buttons.component';
import { InfoBoxComponent } from '@shell/widgets/status/info-box/info-box.component';
import { DocsFolder, DocsRight, ROOT_FOLDER_ID } from '../../docs.model';
import { DocsService } from '../../docs.service';
import { FolderNamePipe } from '../../list/folder-name.pipe';
import {
  DocsOptionComponent,
  DocsOptionsListComponent,
} from '../../panels/docs-options-list.component';
import { offeredRights, RightsDraft } from '../rights-draft';

/** Creates a folder inside the one of the address. */
@Component({
  selector: 'zen-docs-folder-create',
  imports: [
    ButtonsComponent,
    ContactOverviewComponent,
    DocsOptionComponent,
    DocsOptionsListComponent,
    FocusLayerDirective,
    FolderNamePipe,
    FormBooleanInputComponent,
    FormsModule,
    InfoBoxComponent,
    LoadStateComponent,
    NavigationContentDirective,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './docs-folder-create.component.html',
  styleUrl: './docs-folder-create.component.scss',
})
export class DocsFolderCreateComponent {
  private readonly _docsService = inject(DocsService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  protected readonly loading = new Loading<DocsFolder>();
  /**
   * Undefined until the loading is ready, so the value is not read before that.
   */
  protected readonly folder = computed(() =>
    this.loading.status() === 'ready' ? this.loading.value() : undefined,
  );
  protected readonly folderName = signal('');
  protected readonly isPublic = signal(true);
  protected readonly rights = new RightsDraft();
  protected readonly offeredRights = computed(() => offeredRights(this.isPublic()));
  protected readonly hasPicked = signal(false);
  protected readonly sending = new Sending();

  private _folderId = ROOT_FOLDER_ID;
  /**
   * Set once the folder exists; it ends the question about unsaved work and stops a further
   * submit.
   */
  private _isCreated = false;

  constructor() {
    hideNavigation();
    holdPage(this.sending.isBusy);
    showTitle(() => {
      // With 'write' open the key is folder_create.write_perms; with no right open it is
      // folder_create.create_folder.
      const right = this.rights.openRight();
      const key = right ? `folder_create.${right}_perms` : 'folder_create.create_folder';
      return { text: this._translatePipe.transform(key, 'docs') };
    });
    askBeforeLeaving(() => !this._isCreated && (!!this.folderName() || this.rights.hasChanges()));
    idOfRoute$().subscribe((id) => {
      // An address without an id, or with 0, stands for the root folder. The id is kept because
      // submit and the way back need the same parent that is loaded here.
      this._folderId = id || ROOT_FOLDER_ID;
      this.loading.load(this._docsService.folder$(this._folderId));
    });
    // Goes back one step at a time: an open right is closed first, and only without one does the
    // page give way to the parent.
    followBackLink(() => (this.rights.openRight() ? this.rights.close() : this._showParent()));
  }

  protected pick(right: DocsRight): void {
    this.hasPicked.set(true);
    this.rights.open(right);
  }

  protected submit(): void {
    // A second submit after success would create another folder with the same values.
    if (!this.folderName() || this._isCreated) {
      return;
    }
    const values = {
      name: this.folderName(),
      restriction_write_user_ids: this.rights.idsOf('write'),
      restriction_read_user_ids: this.rights.idsOf('read'),
      is_public: this.isPublic(),
    };
    this.sending.send(this._docsService.folderCreate$(values, this._folderId), {
      done: () => {
        // Must come before the navigation, or the name would still count as unsaved work and the
        // user would be asked.
        this._isCreated = true;
        this._showParent();
      },
    });
  }

  private _showParent(): void {
    void this._router.navigate(['/documents', this._folderId]);
  }
}
