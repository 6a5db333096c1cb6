/*
 * Builds the action menu of a template in two variants. The one for the overview begins with
 * filling in and opening the editor pages; the other offers publishing, deleting and the settings.
 * Both end with the export and the duplicate entry. Publishing, deleting and exporting are emitted
 * to the parent, while navigation and the creation of a fill happen here. The list is computed, so
 * a new `form` or a change of the busy state rebuilds it.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';

import { whenUnanswered } from '@core/server/or-find';
import { Sending } from '@shell/page/sending';
import {
  ActionMenuComponent,
  MenuAction,
} from '@shell/widgets/menu/action-menu/action-menu.component';
import { FormsRoutes, FormTemplateRow } from '../forms.model';
import { FormsService } from '../forms.service';
import { FormsChannelDataService } from '../records/forms-channel-data.service';
import { duplicateAction } from './duplicate-action';

/** What can be done with a template: from the overview, or with more rights from its editor. */
@Component({
  selector: 'zen-forms-form-menu',
  imports: [ActionMenuComponent],
  template: '<zen-base-action-menu scope="forms" [actions]="actions()" />',
  styles: ':host { display: block; }',
})
export class FormsFormMenuComponent<T extends FormTemplateRow> {
  private readonly _formsChannelDataService = inject(FormsChannelDataService);
  private readonly _formsService = inject(FormsService);
  private readonly _router = inject(Router);

  readonly form = input.required<T>();
  /** The menu of the overview, which begins with filling in. */
  readonly isBeginFillContent = input(false);
  readonly requestFormPublish = output<T>();
  readonly requestFormUnpublish = output<T>();
  readonly requestFormDelete = output<T>();
  readonly requestFormFillsDelete = output<T>();
  readonly requestFormExportCSV = output<T>();

  private readonly _creation = new Sending();
  /**
   * `duplicateAction` calls `inject`, so it has to run in a field initializer or the constructor.
   * It gets the input signal itself, not its value, because a required input can't be read yet at
   * this point.
   */
  private readonly _duplicate = duplicateAction(this.form);
  protected readonly actions = computed<readonly MenuAction[]>(() => {
    const form = this.form();
    return [
      ...(this.isBeginFillContent() ? this._fillActions(form) : this._manageActions(form)),
      {
        key: 'export_forms',
        icon: 'export',
        isShown: form.is_exportable,
        run: () => this.requestFormExportCSV.emit(form),
      },
      this._duplicate(),
    ];
  });

  /**
   * Called from within the `actions` computed, so the read of `_creation.isBusy()` is tracked
   * there and the fill entry turns busy without further wiring.
   */
  private _fillActions(form: T): MenuAction[] {
    return [
      {
        key: 'template_action_fill',
        icon: 'form-fill',
        isShown: form.is_published,
        isBusy: this._creation.isBusy(),
        run: () => this._fillIn(form),
      },
      {
        key: 'template_action_edit',
        icon: 'form',
        isShown: form.is_edit_permission,
        run: () => this._open(`${FormsRoutes.formsEditPages}/${form.id}`),
      },
    ];
  }

  /**
   * Without edit permission this part is empty, but the caller still adds the export and duplicate
   * entries, each with its own condition.
   */
  private _manageActions(form: T): MenuAction[] {
    if (!form.is_edit_permission) {
      return [];
    }
    // Publish and unpublish exclude each other through `is_published`. The entry that deletes the
    // fills needs at least one of them: a missing `fills` and an empty one both hide it.
    return [
      {
        key: 'template_action_publish',
        icon: 'publish',
        isShown: !form.is_published,
        run: () => this.requestFormPublish.emit(form),
      },
      {
        key: 'template_action_unpublish',
        icon: 'unpublish',
        isShown: form.is_published,
        run: () => this.requestFormUnpublish.emit(form),
      },
      {
        key: 'template_action_delete',
        icon: 'delete_outline',
        isShown: form.is_deleteable,
        run: () => this.requestFormDelete.emit(form),
      },
      {
        key: 'template_action_delete_form_fill',
        icon: 'form-fill',
        isShown: !!form.fills?.length,
        run: () => this.requestFormFillsDelete.emit(form),
      },
      {
        key: 'template_action_settings',
        icon: 'settings',
        isShown: true,
        run: () => this._open(`${FormsRoutes.formsEdit}/${form.id}`),
      },
    ];
  }

  private _fillIn({ id }: T): void {
    const fill$ = this._formsService
      .formFillCreate$(id)
      .pipe(whenUnanswered(this._formsChannelDataService.reload$('filled')));
    // The page of the new fill can open only in `done`, as its path needs the id from the reply.
    this._creation.send(fill$, {
      done: (fill) => this._open(`forms/fills/${id}/${fill.id}`),
    });
  }

  /**
   * Callers pass the path without a leading slash, which is added here to make it absolute: for
   * template 7 and fill 42, `forms/fills/7/42` becomes `/forms/fills/7/42`.
   */
  private _open(path: string): void {
    void this._router.navigateByUrl(`/${path}`);
  }
}
