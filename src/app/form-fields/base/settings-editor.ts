import { ModelSignal } from '@angular/core';

import '../form-components.texts';
import { FormFieldValues } from '../form-field.model';

/** Edits the settings of one kind of field. */
export abstract class SettingsEditor {
  abstract readonly item: ModelSignal<FormFieldValues>;

  protected set(change: FormFieldValues): void {
    this.item.update((item) => ({ ...item, ...change }));
  }
}
