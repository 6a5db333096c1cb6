import { Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { forkJoin, map, Observable, of, switchMap, tap } from 'rxjs';

import { AttachmentsManagerComponent } from '@attachments/manager/attachments-manager/attachments-manager.component';
import { ContactService } from '@contacts/contact.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ColorChooseComponent } from '@shell/inputs/color-choose/color-choose.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { showBackdrop, showTitle } from '@shell/page/slots/page-frame';
import { ResourceRecord } from '../../timeline.model';
import { errorBodyOf } from '../../timelines/error-text';
import { imageGroupOf } from '../../timelines/image-fields';
import { ResourceService, RolesNotSavedError } from '../../timelines/resource.service';
import { TimelineStateService } from '../../timelines/timeline-state.service';
import { AvailabilitySelectorComponent } from '../availability/selector/availability-selector.component';
import { editedId } from '../frame/edited-id';
import { EditorFrameComponent } from '../frame/editor-frame.component';
import { EditorOutcome } from '../frame/editor-outcome';
import { isComplete, loadPermissions$, rolesOf } from '../permissions/permissions';
import { PermissionsComponent } from '../permissions/permissions.component';
import { draftOf, formOf, ResourceDraft } from './resource-draft';

/** Creates something that can be booked, or changes or deletes the one that the address names. */
@Component({
  selector: 'zen-timeline-resource-create-edit',
  imports: [
    AttachmentsManagerComponent,
    AvailabilitySelectorComponent,
    ColorChooseComponent,
    EditorFrameComponent,
    FormsModule,
    LoadStateComponent,
    PermissionsComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './resource-create-edit.component.html',
  styles: ':host { display: block; }',
})
export class ResourceCreateEditComponent {
  private readonly _contactService = inject(ContactService);
  private readonly _messageService = inject(MessageService);
  private readonly _resourceService = inject(ResourceService);
  private readonly _store = inject(TimelineStateService).store;
  private readonly _translatePipe = inject(TranslatePipe);

  private readonly _id = editedId();
  private readonly _availability = viewChild(AvailabilitySelectorComponent);
  private readonly _question = new Question();
  private readonly _deletion = new Sending();
  private readonly _outcome = new EditorOutcome(
    () => this.loading.status() === 'ready' && this.resourceData() !== this.loading.value(),
  );
  protected readonly loading = new Loading<ResourceDraft>();
  protected readonly saving = new Sending();
  /** What the server holds; also a new resource whose roles could not be saved. */
  protected readonly resourceEdit = signal<ResourceRecord | null>(null);
  protected readonly resourceData = signal(draftOf());
  protected readonly isChoosing = signal(false);
  protected readonly isSubmittable = computed(() => {
    const { name, permissions } = this.resourceData();
    const isCovered = this.isChoosing() || this._question.isOpen();
    return this.loading.status() === 'ready' && !isCovered && !!name && isComplete(permissions);
  });

  constructor() {
    showTitle(() => {
      const key = this._id() === null ? 'resource_create' : 'resource_edit';
      return { text: this._translatePipe.transform(key, 'timeline'), backText: null };
    });
    showBackdrop(this._question.isOpen);
    effect(() => {
      const id = this._id();
      const draft$ = id === null ? of(draftOf()) : this._load$(id);
      untracked(() => this.loading.load(draft$.pipe(tap((draft) => this.resourceData.set(draft)))));
    });
  }

  protected change(change: Partial<ResourceDraft>): void {
    this.resourceData.update((draft) => ({ ...draft, ...change }));
  }

  protected close(): void {
    if (this.isChoosing() || this._question.isOpen()) {
      this.isChoosing.set(false);
      this._question.close();
    } else {
      void this._outcome.leave();
    }
  }

  protected submit(): void {
    this._availability()?.flush();
    const draft = this.resourceData();
    const stored = this.resourceEdit();
    const key = this._id() === null ? 'timeline_created_dialog' : 'timeline_updated_dialog';
    const request$ = this._resourceService.resourceCreateUpdate$(
      formOf(draft, stored),
      stored,
      rolesOf(draft.permissions),
    );
    this.saving.send(request$, {
      done: ({ name }) => void this._outcome.finish(key, name),
      failed: (error) => this._keepAfterFailure(error),
    });
  }

  protected resourceDelete({ id, name, timeline }: ResourceRecord): void {
    this._question
      .confirm$('delete_warning_resource', 'timeline', [name], { staysOpen: true })
      .subscribe(() =>
        this._deletion.send(
          this._resourceService
            .resourceDelete$(id)
            .pipe(tap(() => this._store.removeTimeline(timeline))),
          {
            done: () => void this._outcome.finish('resource_deleted_dialog', name),
            failed: (error) => this._tellDeleteFailure(error),
          },
        ),
      );
  }

  private _load$(id: number): Observable<ResourceDraft> {
    return forkJoin([
      this._resourceService.resourceGet$(id),
      this._resourceService.resourceRoleConnectionsGet$(id),
    ]).pipe(
      switchMap(([resource, connections]) =>
        loadPermissions$(resource, connections, this._contactService).pipe(
          tap(() => this.resourceEdit.set(resource)),
          map((permissions) => draftOf(resource, permissions)),
        ),
      ),
    );
  }

  private _keepAfterFailure(error: unknown): void {
    if (error instanceof RolesNotSavedError) {
      const saved = error.saved as ResourceRecord;
      this.resourceEdit.set(saved);
      // They have arrived, and the next try must not send them again.
      this.change({ images: imageGroupOf(saved.images) });
    }
    this._outcome.tellSaveFailure(error);
  }

  private _tellDeleteFailure(error: unknown): void {
    const { detail } = errorBodyOf(error);
    if (typeof detail === 'string') {
      this._messageService.tellText(detail, { isFailure: true });
    } else {
      this._messageService.tellFailure();
    }
  }
}
