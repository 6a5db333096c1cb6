import { Service, Type } from '@angular/core';

import { followFeatureItem } from '@shell/frame/features/feature-item';

/** Offers the documents while the installation has them switched on. */
@Service()
export class DocsService {
  private _attachmentPicker: Type<unknown> | null = null;

  constructor() {
    followFeatureItem('EXTENSIONS_ZENTORY_DOC', {
      id: 'zentory_docs',
      i18n_key: 'item.documents',
      routingPath: '/documents/',
      icon: 'documents_outline.svg',
      ordering: 45,
      count: null,
    });
  }

  /** Takes the component in which the user chooses what to attach. */
  init(attachmentPicker: Type<unknown> | null = null): void {
    this._attachmentPicker ??= attachmentPicker;
  }
}
