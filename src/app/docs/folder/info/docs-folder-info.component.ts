/*
 * Edits one folder as a draft: name, public flag, rights and new parent are held in signals beside
 * the given record and go to the server together in save(). The effects tell the parent component
 * whether there is something to save and whether the panel has to stay open. Moving takes two
 * steps, since checkTarget() loads the chosen folder and _moveTo() accepts or refuses it; an
 * accepted target still waits for save(). Deletion is a request of its own, sent after a question.
 */
import {
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { FormsModule } from '@angular/forms';

import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { holdPage } from '@shell/page/slots/page-frame';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { InfoBoxComponent } from '@shell/widgets/status/info-box/info-box.component';
import { DocsEntry, DocsFolder, isWithin } from '../../docs.model';
import { DocsService } from '../../docs.service';
import { BytesOutPipe } from '../../list/bytes-out.pipe';
import { FolderNamePipe } from '../../list/folder-name.pipe';
import { injectDeleteQuestion } from '../../panels/ask-to-delete';
import { DocsFactsComponent } from '../../panels/docs-facts.component';
import {
  DocsOptionComponent,
  DocsOptionsListComponent,
} from '../../panels/docs-options-list.component';
import { DocsOverviewAttachementListComponent } from '../../picker/docs-overview-attachement-list.component';
import { offeredRights, RightsDraft } from '../rights-draft';

/** The facts of a folder; who may, renames, restricts, moves or deletes it here. */
@Component({
  selector: 'zen-docs-folder-info',
  imports: [
    BytesOutPipe,
    ContactOverviewComponent,
    DocsFactsComponent,
    DocsOptionComponent,
    DocsOptionsListComponent,
    DocsOverviewAttachementListComponent,
    FormBooleanInputComponent,
    FormsModule,
    InfoBoxComponent,
    PagesPanelComponent,
    ProgressButtonComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './docs-folder-info.component.html',
  styleUrls: ['../../panels/panel.scss', './docs-folder-info.component.scss'],
})
export class DocsFolderInfoComponent {
  private readonly _docsService = inject(DocsService);
  private readonly _folderNamePipe = inject(FolderNamePipe);
  private readonly _messageService = inject(MessageService);
  private readonly _translatePipe = inject(TranslatePipe);

  /** The whole record, not that of a row. */
  readonly folder = input.required<DocsFolder>();
  readonly folderDeleted = output<DocsFolder>();
  readonly folderChangesSaved = output<DocsFolder>();
  /** Whether there is something to save. */
  readonly folderChanges = output<boolean>();
  /** True while a picker is open, or a request runs. */
  readonly hideCloseRequest = output<boolean>();
  readonly closeRequested = output();

  protected readonly shownName = computed(() => this._nameOf(this.folder()));
  /**
   * What the user types stays until shownName yields another text. A new record with the same name
   * leaves the typed text alone.
   */
  protected readonly name = linkedSignal(this.shownName);
  private readonly _isRenamed = computed(() => this.name() !== this.shownName());
  /**
   * The source is the record itself, so another record resets the flag even if the user has
   * switched it.
   */
  protected readonly isPublic = linkedSignal(() => !!this.folder().is_public);
  protected readonly rights = new RightsDraft(() => this.folder().restriction_users);
  protected readonly offeredRights = computed(() => offeredRights(this.isPublic()));
  protected readonly isMoving = signal(false);
  private readonly _newParent = signal<DocsFolder | null>(null);
  protected readonly newLocation = computed(() => {
    const parent = this._newParent();
    const label = this._translatePipe.transform('folder_info.new_location', 'docs');
    return parent && `${label}: ${this._nameOf(parent)}`;
  });
  /**
   * Name, flag and rights are compared with the record, so a flag switched twice or a name typed
   * back counts as no change. A chosen target counts as soon as it is set.
   */
  protected readonly hasChanges = computed(
    () =>
      this._isRenamed() ||
      this.isPublic() !== !!this.folder().is_public ||
      this.rights.hasChanges() ||
      !!this._newParent(),
  );
  protected readonly sending = new Sending();

  /**
   * Kept apart from sending, so that loading a target neither holds the page nor asks the parent
   * to hide its close button.
   */
  private readonly _checking = new Sending();
  private readonly _askToDelete$ = injectDeleteQuestion();

  constructor() {
    holdPage(this.sending.isBusy);
    effect(() => this.folderChanges.emit(this.hasChanges()));
    effect(() =>
      this.hideCloseRequest.emit(
        !!this.rights.openRight() || this.isMoving() || this.sending.isBusy(),
      ),
    );
  }

  /** A row doesn't tell the rights and the path of its folder, so the target is loaded. */
  protected checkTarget(choice: DocsEntry | readonly DocsEntry[]): void {
    // An array has no key 'item', so a list of entries is ignored.
    if ('item' in choice) {
      this._checking.send(this._docsService.folder$(choice.item.id), {
        // The picker can be closed while the target loads. A late reply must not set a move that
        // the user has given up.
        done: (target) => this.isMoving() && this._moveTo(target),
      });
    }
  }

  protected save(): void {
    if (!this.hasChanges()) {
      return;
    }
    // For the top folder, shownName is a translated label. Unless the user has typed something
    // else, the stored name is sent, so that the label doesn't replace it on the server.
    const { id, name } = this.folder();
    // What is undefined isn't sent, and stays as it is.
    const values = {
      name: this._isRenamed() ? this.name() : name,
      is_public: this.isPublic(),
      restriction_read_user_ids: this.rights.chosen().read,
      restriction_write_user_ids: this.rights.chosen().write,
      new_parent_folder: this._newParent()?.id,
    };
    this.sending.send(this._docsService.folderChange$(values, id), {
      done: (saved) => this.folderChangesSaved.emit(saved),
    });
  }

  protected delete(): void {
    // Read before the question is asked, so that the request and folderDeleted mean the same
    // folder even if the input changes meanwhile.
    const folder = this.folder();
    this._askToDelete$('folder_info.dialog_delete', this.shownName()).subscribe(() =>
      this.sending.send(this._docsService.folderDelete$(folder.id), {
        done: () => this.folderDeleted.emit(folder),
      }),
    );
  }

  /**
   * Missing permissions count as a refusal. After a refusal isMoving stays true, so the user can
   * pick another target.
   */
  private _moveTo(target: DocsFolder): void {
    if (!target.permissions?.add_folder) {
      this._messageService.tell('folder_info.no_write_perms', 'docs');
    } else if (isWithin(target, this.folder()) || target.id === this.folder().parent) {
      this._messageService.tell('folder_info.no_move_option', 'docs');
    } else {
      // Nothing is sent yet: this makes hasChanges true, and save() passes the id on.
      this._newParent.set(target);
      this.isMoving.set(false);
    }
  }

  private _nameOf({ name, id }: DocsFolder): string {
    return this._folderNamePipe.transform(name, id);
  }
}
