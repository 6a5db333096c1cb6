import { Service } from '@angular/core';

import { ComponentLoader } from '@shell/frame/features/feature.model';
import './forms.texts';

/** Offers the forms while the installation has them switched on. */
@Service()
export class FormsService {
  private _attachmentPicker: ComponentLoader | null = null;

  /** Takes the component in which the user chooses what to attach. */
  init(attachmentPicker: ComponentLoader | null = null): void {
    this._attachmentPicker ??= attachmentPicker;
  }
}
