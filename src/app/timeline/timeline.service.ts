import { Service, Type } from '@angular/core';

import { followFeatureItem } from '@shell/frame/features/feature-item';

/** Offers the timeline while the installation has them switched on. */
@Service()
export class TimelineService {
  private _attachmentPicker: Type<unknown> | null = null;

  constructor() {
    followFeatureItem('EXTENSIONS_ZENTORY_TIMELINE', {
      id: 'zentory_timeline',
      i18n_key: 'item.timeline',
      routingPath: '/timeline/',
      icon: 'timeline_outline.svg',
      ordering: 39,
      count: null,
    });
  }

  /** Takes the component in which the user chooses what to attach. */
  init(attachmentPicker: Type<unknown> | null = null): void {
    this._attachmentPicker ??= attachmentPicker;
  }
}
