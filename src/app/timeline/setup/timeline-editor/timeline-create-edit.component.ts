/*
 * Runs the editor in which a timeline of events is created, changed or deleted. `RecordEditor`
 * loads the record with its roles, turns them into a draft through `draftOf` and carries out the
 * requests. Saving takes two requests in a fixed order, first the timeline and then its roles,
 * because a new timeline has no id until the first has answered. A failure between the two is
 * reported as an error of its own.
 */
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { catchError, forkJoin, map, Observable, switchMap, tap, throwError } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ColorChooseComponent } from '@shell/inputs/color-choose/color-choose.component';
import { FormOptionsComponent } from '@shell/inputs/form-options/form-options.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import {
  NotificationSettingOption,
  PSEUDO_TIMELINE_ID,
  TimelineFeatureSettings,
} from '../../timeline.constants';
import { TimelineForm, TimelineRecord } from '../../timeline.model';
import { RolesNotSavedError } from '../../timelines/resource.service';
import { TimelineService } from '../../timelines/timeline.service';
import { TimelineStateService } from '../../timelines/timeline-state.service';
import { EditorFrameComponent } from '../frame/editor-frame.component';
import { RecordEditor } from '../frame/record-editor';
import {
  permissionFieldsOf,
  Permissions,
  permissionsOf,
  rolesOf,
} from '../permissions/permissions';
import { PermissionsComponent } from '../permissions/permissions.component';

/**
 * Keeps the permissions as one value for the permissions component; `_save$` splits them into the
 * fields of the form and the list of roles.
 */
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
  private readonly _stateService = inject(TimelineStateService);
  private readonly _timelineService = inject(TimelineService);
  private readonly _translatePipe = inject(TranslatePipe);

  protected readonly editor = new RecordEditor<TimelineRecord, Draft>({
    name: 'timeline',
    warning: 'delete_warning',
    // Waits for both requests and fails if either does, so a timeline isn't shown for editing with
    // its roles missing.
    load$: (id) =>
      forkJoin([
        this._timelineService.timelineGet$(id),
        this._timelineService.timelineRoleConnectionsGet$(id),
      ]),
    draftOf,
  });
  protected readonly timelineSettings = TimelineFeatureSettings;
  /**
   * The labels are translated once, while the fields are initialised from top to bottom.
   * `_translatePipe` therefore has to be declared above, since `_text` already uses it here.
   */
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

  /**
   * The options arrive as a list, of which the first value counts; an empty list writes undefined.
   * Because the key is computed from a union, the compiler doesn't check that `value` is a valid
   * `NotificationSettingOption`.
   */
  protected chooseSetting(
    field: 'push_setting' | 'mail_setting',
    [value]: readonly string[],
  ): void {
    this.editor.change({ [field]: value });
  }

  protected submit(): void {
    const draft = this.editor.draft();
    if (draft) {
      this.editor.save(this._save$(draft));
    }
  }

  protected timelineDelete(timeline: TimelineRecord): void {
    // Once the delete has been answered, the selection moves to the pseudo timeline, so it doesn't
    // stay on an id that is gone. If the request fails, `tap` is skipped and the selection stays.
    const request$ = this._timelineService
      .timelineDelete$(timeline.id)
      .pipe(tap(() => this._stateService.selectTimeline(PSEUDO_TIMELINE_ID)));
    this.editor.delete(timeline, request$);
  }

  /**
   * The roles are sent even when the list is empty, as for "owner_exclusive", so that roles from
   * an earlier option are taken away.
   */
  private _save$({ permissions, ...fields }: Draft): Observable<TimelineRecord> {
    const form = { ...fields, ...permissionFieldsOf(permissions) };
    // The inner `catchError` covers the roles request alone. By then the timeline exists, so the
    // error carries `saved` for the caller to go on with. If the first request fails, its error
    // passes through unchanged and no roles are sent. On success, `map` gives back the timeline
    // instead of the reply about the roles.
    return this._timelineService.timelineCreateUpdate$(form, this.editor.stored()).pipe(
      switchMap((saved) =>
        this._timelineService.timelineRoleConnectionsUpdate$(saved.id, rolesOf(permissions)).pipe(
          map(() => saved),
          catchError(() => throwError(() => new RolesNotSavedError(saved))),
        ),
      ),
    );
  }

  private _text(key: string): string {
    return this._translatePipe.transform(key, 'timeline');
  }
}

/**
 * With no arguments it describes a new timeline: `permissionsOf()` finds no channel, option or
 * roles and gives "owner_exclusive", and both settings start as "user_defined".
 */
function draftOf(timeline?: TimelineRecord, permissions = permissionsOf()): Draft {
  return {
    name: timeline?.name ?? '',
    color: timeline?.color ?? '#cc0000',
    push_setting: timeline?.push_setting ?? NotificationSettingOption.choosable,
    mail_setting: timeline?.mail_setting ?? NotificationSettingOption.choosable,
    permissions,
  };
}
