import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { catchError, forkJoin, map, Observable, of, switchMap, tap, throwError } from 'rxjs';

import { ContactService } from '@contacts/contact.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ColorChooseComponent } from '@shell/inputs/color-choose/color-choose.component';
import { FormOptionsComponent } from '@shell/inputs/form-options/form-options.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { showBackdrop, showTitle } from '@shell/page/slots/page-frame';
import {
  NotificationSettingOption,
  PSEUDO_TIMELINE_ID,
  TimelineFeatureSettings,
} from '../../timeline.constants';
import { TimelineForm, TimelineRecord } from '../../timeline.model';
import { RolesNotSavedError } from '../../timelines/resource.service';
import { TimelineService } from '../../timelines/timeline.service';
import { TimelineStateService } from '../../timelines/timeline-state.service';
import { editedId } from '../frame/edited-id';
import { EditorFrameComponent } from '../frame/editor-frame.component';
import { EditorOutcome } from '../frame/editor-outcome';
import {
  isComplete,
  loadPermissions$,
  permissionFieldsOf,
  Permissions,
  permissionsOf,
  rolesOf,
} from '../permissions/permissions';
import { PermissionsComponent } from '../permissions/permissions.component';

interface Draft extends Pick<TimelineForm, 'name' | 'color' | 'push_setting' | 'mail_setting'> {
  readonly permissions: Permissions;
}

/** Creates a timeline of events, or changes or deletes the one that the address names. */
@Component({
  selector: 'zen-timeline-timeline-create-edit',
  imports: [
    ColorChooseComponent,
    EditorFrameComponent,
    FormOptionsComponent,
    FormsModule,
    LoadStateComponent,
    PermissionsComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './timeline-create-edit.component.html',
  styles: `
    @use 'unit' as *;

    :host {
      display: block;
    }

    .notifications {
      display: grid;
      gap: u(40);
      grid-template-columns: repeat(2, minmax(0, 1fr));
    }
  `,
})
export class TimelineCreateEditComponent {
  private readonly _contactService = inject(ContactService);
  private readonly _stateService = inject(TimelineStateService);
  private readonly _timelineService = inject(TimelineService);
  private readonly _translatePipe = inject(TranslatePipe);

  private readonly _id = editedId();
  private readonly _question = new Question();
  private readonly _deletion = new Sending();
  private readonly _outcome = new EditorOutcome(
    () => this.loading.status() === 'ready' && this.timelineData() !== this.loading.value(),
  );
  protected readonly loading = new Loading<Draft>();
  protected readonly saving = new Sending();
  /** What the server holds; also a new timeline whose roles could not be saved. */
  protected readonly timelineEdit = signal<TimelineRecord | null>(null);
  protected readonly timelineData = signal(draftOf());
  protected readonly isChoosing = signal(false);
  protected readonly isSubmittable = computed(() => {
    const { name, permissions } = this.timelineData();
    const isCovered = this.isChoosing() || this._question.isOpen();
    return this.loading.status() === 'ready' && !isCovered && !!name && isComplete(permissions);
  });
  protected readonly timelineSettings = TimelineFeatureSettings;
  protected readonly pushOptions = [
    {
      value: NotificationSettingOption.alwaysActive,
      label: this._text('timeline_push_options_always_active'),
    },
    {
      value: NotificationSettingOption.choosable,
      label: this._text('timeline_push_options_choosable'),
    },
    {
      value: NotificationSettingOption.notActive,
      label: this._text('timeline_push_options_not_active'),
    },
  ];

  constructor() {
    showTitle(() => ({
      text: this._text(this._id() === null ? 'timeline_create' : 'timeline_edit'),
      backText: null,
    }));
    showBackdrop(this._question.isOpen);
    effect(() => {
      const id = this._id();
      const draft$ = id === null ? of(draftOf()) : this._load$(id);
      untracked(() => this.loading.load(draft$.pipe(tap((draft) => this.timelineData.set(draft)))));
    });
  }

  protected change(change: Partial<Draft>): void {
    this.timelineData.update((draft) => ({ ...draft, ...change }));
  }

  protected chooseSetting(
    field: 'push_setting' | 'mail_setting',
    [value]: readonly string[],
  ): void {
    this.change({ [field]: value });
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
    const key = this._id() === null ? 'timeline_created_dialog' : 'timeline_updated_dialog';
    this.saving.send(this._save$(), {
      done: ({ name }) => void this._outcome.finish(key, name),
      failed: (error) => this._outcome.tellSaveFailure(error),
    });
  }

  protected timelineDelete({ id, name }: TimelineRecord): void {
    this._question
      .confirm$('delete_warning', 'timeline', [name], { staysOpen: true })
      .subscribe(() =>
        this._deletion.send(this._timelineService.timelineDelete$(id), {
          done: () => {
            this._stateService.selectTimeline(PSEUDO_TIMELINE_ID);
            void this._outcome.finish('timeline_deleted_dialog', name);
          },
        }),
      );
  }

  private _load$(id: number): Observable<Draft> {
    return forkJoin([
      this._timelineService.timelineGet$(id),
      this._timelineService.timelineRoleConnectionsGet$(id),
    ]).pipe(
      switchMap(([timeline, connections]) =>
        loadPermissions$(timeline, connections, this._contactService).pipe(
          tap(() => this.timelineEdit.set(timeline)),
          map((permissions) => draftOf(timeline, permissions)),
        ),
      ),
    );
  }

  private _save$(): Observable<TimelineRecord> {
    const { permissions, ...fields } = this.timelineData();
    const form = { ...fields, ...permissionFieldsOf(permissions) };
    return this._timelineService.timelineCreateUpdate$(form, this.timelineEdit()).pipe(
      switchMap((saved) =>
        this._timelineService.timelineRoleConnectionsUpdate$(saved.id, rolesOf(permissions)).pipe(
          map(() => saved),
          catchError(() => {
            this.timelineEdit.set(saved);
            return throwError(() => new RolesNotSavedError(saved));
          }),
        ),
      ),
    );
  }

  private _text(key: string): string {
    return this._translatePipe.transform(key, 'timeline');
  }
}

function draftOf(timeline?: TimelineRecord, permissions = permissionsOf()): Draft {
  return {
    name: timeline?.name ?? '',
    color: timeline?.color ?? '#cc0000',
    push_setting: timeline?.push_setting ?? NotificationSettingOption.choosable,
    mail_setting: timeline?.mail_setting ?? NotificationSettingOption.choosable,
    permissions,
  };
}
