import { Service, Type } from '@angular/core';

import { followFeatureItem } from '@shell/frame/features/feature-item';

/** Offers the polls while the installation has them switched on. */
@Service()
export class PollService {
  private _attachmentPicker: Type<unknown> | null = null;

  constructor() {
    followFeatureItem('EXTENSIONS_ZENTORY_POLL', {
      id: 'zentory_poll',
      i18n_key: 'item.poll',
      routingPath: '/polls/',
      icon: 'poll_outline.svg',
      ordering: 42,
      count: null,
    });
  }

  /** Takes the component in which the user chooses what to attach. */
  init(attachmentPicker: Type<unknown> | null = null): void {
    this._attachmentPicker ??= attachmentPicker;
  }
}
