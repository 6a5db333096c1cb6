/*
 * Runs the editor in which a bookable resource is created, changed or deleted. `RecordEditor`
 * holds the draft that the user changes and the stored record; `submit` makes a form from both and
 * sends it with the roles in one call. If a save of an existing resource gets no answer, the
 * resource is fetched again and its pictures are matched with the draft, so that a retry starts
 * from what the server has.
 */
import { Component, computed, inject, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { EMPTY, forkJoin, Observable, tap } from 'rxjs';

import { withArrived } from '@attachments/manager/attachment-changes';
import { AttachmentsManagerComponent } from '@attachments/manager/attachments-manager/attachments-manager.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { whenUnanswered } from '@core/server/or-find';
import { ColorChooseComponent } from '@shell/inputs/color-choose/color-choose.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { MessageService } from '@shell/page/message.service';
import { ResourceRecord } from '../../timeline.model';
import { ResourceService } from '../../timelines/resource.service';
import { TimelineStateService } from '../../timelines/timeline-state.service';
import { errorBodyOf } from '../../timelines/wire/error-text';
import { imageGroupOf } from '../../timelines/wire/image-fields';
import { AvailabilitySelectorComponent } from '../availability/selector/availability-selector.component';
import { EditorFrameComponent } from '../frame/editor-frame.component';
import { RecordEditor } from '../frame/record-editor';
import { rolesOf } from '../permissions/permissions';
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
  private readonly _messageService = inject(MessageService);
  private readonly _resourceService = inject(ResourceService);
  private readonly _store = inject(TimelineStateService).store;

  /**
   * Undefined as long as the selector isn't rendered, so its users have to cope without it.
   */
  private readonly _availability = viewChild(AvailabilitySelectorComponent);
  protected readonly editor = new RecordEditor<ResourceRecord, ResourceDraft>({
    name: 'resource',
    warning: 'delete_warning_resource',
    // `forkJoin` emits once both requests have completed and fails as soon as one does, so the
    // editor doesn't open with a resource whose roles are missing.
    load$: (id) =>
      forkJoin([
        this._resourceService.resourceGet$(id),
        this._resourceService.resourceRoleConnectionsGet$(id),
      ]),
    draftOf,
  });
  /**
   * Without a rendered availability selector there is nothing left to complete, so `?? true`
   * leaves the decision to the editor.
   */
  protected readonly canSubmit = computed(
    () => this.editor.isSubmittable() && (this._availability()?.isComplete() ?? true),
  );

  protected submit(): void {
    // Has to come before the draft is read, so that whatever the flush still writes to it gets
    // into the form.
    this._availability()?.flush();
    // Both are read once, so form, request and fallback work with the same record. `stored` is
    // null for a new resource; without a draft nothing is sent.
    const [draft, stored] = [this.editor.draft(), this.editor.stored()];
    if (draft) {
      const form = formOf(draft, stored);
      // The fallback needs an id to ask for. A new resource has none yet, so `EMPTY` takes its
      // place and emits nothing.
      this.editor.save(
        this._resourceService
          .resourceCreateUpdate$(form, stored, rolesOf(draft.permissions))
          .pipe(whenUnanswered(stored ? this._arrivedPictures$(stored) : EMPTY)),
        // The pictures have arrived, and the next try must not send them again.
        ({ images }) => this.editor.change({ images: imageGroupOf(images) }),
      );
    }
  }

  protected resourceDelete(resource: ResourceRecord): void {
    // The store is told the id of the timeline that holds the bookings, not that of the resource.
    // `tap` runs when the request emits, so after a failed delete the timeline stays in the store.
    const request$ = this._resourceService
      .resourceDelete$(resource.id)
      .pipe(tap(() => this._store.removeTimeline(resource.timeline)));
    this.editor.delete(resource, request$, { failed: (error) => this._tellDeleteFailure(error) });
  }

  /** After a save without an answer: shows what has arrived beside what the next try would send. */
  private _arrivedPictures$({ id, images: before }: ResourceRecord): Observable<unknown> {
    return this._resourceService.resourceGet$(id).pipe(
      tap((resource) => {
        // Read when the answer is there, not when the request starts, so picture changes made in
        // the meantime count.
        const images = this.editor.draft()?.images;
        // By an address, another resource may have been opened.
        if (images && this.editor.stored()?.id === id) {
          const { attachements: now } = imageGroupOf(resource.images);
          this.editor.change({ images: withArrived(images, before, now) });
          // The next `formOf` works out the picture changes from the stored record. With the old
          // one it would not know of the pictures that have just arrived.
          this.editor.stored.set(resource);
        }
      }),
    );
  }

  /**
   * A `detail` that is a string is shown as the server wrote it. Anything else, such as a missing
   * or structured one, goes to the general failure message.
   */
  private _tellDeleteFailure(error: unknown): void {
    const { detail } = errorBodyOf(error);
    if (typeof detail === 'string') {
      this._messageService.tellText(detail, { isFailure: true });
    } else {
      this._messageService.tellFailure(error);
    }
  }
}
