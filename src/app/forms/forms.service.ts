import { Service, Type } from '@angular/core';

import { followFeatureItem } from '@shell/frame/features/feature-item';

/** Offers the forms while the installation has them switched on. */
@Service()
export class FormsService {
  private _attachmentPicker: Type<unknown> | null = null;

  constructor() {
    followFeatureItem('EXTENSIONS_ZENTORY_FORMS', {
      id: 'zentory_forms',
      i18n_key: 'item.forms',
      routingPath: '/forms/',
      icon: 'forms_outline.svg',
      ordering: 42,
      count: null,
    });
  }

  /** Takes the component in which the user chooses what to attach. */
  init(attachmentPicker: Type<unknown> | null = null): void {
    this._attachmentPicker ??= attachmentPicker;
  }
}
