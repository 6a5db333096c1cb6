import { Service } from '@angular/core';

import { ComponentLoader } from '@shell/frame/features/feature.model';
import './timeline.texts';

/** Offers the timeline while the installation has them switched on. */
@Service()
export class TimelineService {
  private _attachmentPicker: ComponentLoader | null = null;

  /** Takes the component in which the user chooses what to attach. */
  init(attachmentPicker: ComponentLoader | null = null): void {
    this._attachmentPicker ??= attachmentPicker;
  }
}
