/*
 * Shows the fields of an account and reports what is changed in them, without keeping the changes.
 * The account comes in as an input, and a change goes out as a partial account with one field. The
 * parent has to merge it and hand the result back, since the next value is compared with that
 * input. Titles and choices come from services as signals, and the constructor asks for the
 * departments and locations anew.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { map } from 'rxjs';

import { DepartmentService } from '@contacts/directory-lists/department.service';
import { LocationService } from '@contacts/directory-lists/location.service';
import { Account } from '@core/account/account.model';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { EnvironmentService } from '@core/settings/environment.service';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { SelectFieldComponent } from '@shell/inputs/select-field/select-field.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { ProfileField } from '../profile-form';

/**
 * The account page keeps a title for each of these in a Record over this type, so a new panel
 * needs a title there to compile.
 */
export type ProfilePanel = 'exceptionsPush' | 'absences';

/** The fields of the own account. */
@Component({
  selector: 'zen-base-profile-fields',
  imports: [FormBooleanInputComponent, FormsModule, SelectFieldComponent, TextBoxComponent],
  templateUrl: './profile-fields.component.html',
  styleUrl: './profile-fields.component.scss',
})
export class ProfileFieldsComponent {
  private readonly _departmentService = inject(DepartmentService);
  private readonly _locationService = inject(LocationService);
  private readonly _translatePipe = inject(TranslatePipe);
  private readonly _translationService = inject(DynamicTranslationService);

  readonly account = input.required<Account>();
  readonly changed = output<Partial<Account>>();
  readonly panelRequested = output<ProfilePanel>();

  protected readonly languages = inject(EnvironmentService).settings.languages;
  protected readonly isTranslating = toSignal(
    this._translationService.isAutomatedTranslationActive$,
  );
  /**
   * The additional entry goes first. The spread builds a new array, so the service's own list is
   * left as it is. Until the service emits, the value is undefined.
   */
  protected readonly translationLanguages = toSignal(
    this._translationService.translationLanguageExtensions$.pipe(
      map((languages) => [{ title: 'Keine', language: '' }, ...languages]),
    ),
  );
  private readonly _departments = toSignal(this._departmentService.departments$);
  private readonly _locations = toSignal(this._locationService.locations$);
  /**
   * The account holds just the id. With department 3 and a list that has { id: 3, title: 'Sales'
   * }, this is 'Sales'. It is undefined while the list is missing or has no such id.
   */
  protected readonly department = computed(
    () => this._departments()?.find(({ id }) => id === this.account().department)?.title,
  );
  protected readonly location = computed(
    () => this._locations()?.find(({ id }) => id === this.account().location)?.title,
  );

  constructor() {
    // The titles don't wait for these calls: they are computed again whenever a new list or
    // account arrives.
    this._locationService.update();
    this._departmentService.update();
  }

  protected label(key: string): string {
    return this._translatePipe.transform(`user_account.${key}`, 'settings');
  }

  /** The select fields also report what was written into them, which is no change. */
  protected modelChange(field: ProfileField, value: string | boolean | undefined): void {
    // The comparison is strict: false is reported like any other value, and a text in place of a
    // null birthday counts as a change. Once the parent has handed the merged account back, the
    // same value is no longer reported.
    if (value !== undefined && value !== this.account()[field]) {
      this.changed.emit({ [field]: value });
    }
  }
}
