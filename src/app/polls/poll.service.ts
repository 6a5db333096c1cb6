import { Service } from '@angular/core';

import { ComponentLoader } from '@shell/frame/features/feature.model';
import './poll.texts';

/** Offers the polls while the installation has them switched on. */
@Service()
export class PollService {
  private _attachmentPicker: ComponentLoader | null = null;

  /** Takes the component in which the user chooses what to attach. */
  init(attachmentPicker: ComponentLoader | null = null): void {
    this._attachmentPicker ??= attachmentPicker;
  }
}
