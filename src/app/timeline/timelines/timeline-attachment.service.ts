/*
 * Links the timeline to the attachment picker: `init` registers the component for choosing
 * timeslots, and the other methods pass on the choice or close the picker.
 */
import { inject, Service } from '@angular/core';

import { AttachmentPickerService } from '@attachments/picker/attachment-picker.service';
import { ComponentLoader } from '@shell/frame/features/feature.model';
import { TimelineFeatureSettings, TimeslotAttachmentType } from '../timeline.constants';
import { TimeslotRecord } from '../timeline.model';
import { TIMELINE_FEATURE } from '../timeline.module';

/** Offers timeslots in the attachment bars, in a build that has this switched on. */
@Service()
export class TimelineAttachmentService {
  private readonly _pickerService = inject(AttachmentPickerService);

  init(picker: ComponentLoader | null = null): void {
    // Without a loader, or with the setting off, nothing is registered and the call ends silently.
    if (picker && TimelineFeatureSettings.attachmentEnabled) {
      this._pickerService.register(TimeslotAttachmentType, picker, TIMELINE_FEATURE);
    }
  }

  removeAttachmentComponent(): void {
    this._pickerService.close();
  }

  attachmentItemsSelected(timeslots: readonly TimeslotRecord[]): void {
    this._pickerService.select(timeslots);
  }
}
