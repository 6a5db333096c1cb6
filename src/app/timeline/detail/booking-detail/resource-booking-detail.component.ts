/*
 * Shows one booking from two records: the resource says what was booked, the timeslot when. The
 * label of the time comes from the shared time text service and is computed again when the
 * timeslot changes. The color reaches the styles as a custom property on the host, where the text
 * of a series takes it up.
 */
import { Component, computed, inject, input } from '@angular/core';

import { AttachmentImagesComponent } from '@attachments/display/attachment-images.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SmartTranslatePipe } from '@core/machine-translation/smart-translate.pipe';
import { OwnerShortInfoComponent } from '@shell/widgets/people/owner-short-info/owner-short-info.component';
import { TranslationSelectionButtonComponent } from '@shell/widgets/translation/translation-selection-button.component';
import { DEFAULT_COLOR } from '../../timeline.constants';
import { ResourceRecord, TimeslotRecord } from '../../timeline.model';
import { TimeTextService } from '../time-text.service';

/** What was booked, by whom and for when. */
@Component({
  selector: 'zen-timeline-resource-booking-detail',
  imports: [
    AttachmentImagesComponent,
    OwnerShortInfoComponent,
    SmartTranslatePipe,
    TranslatePipe,
    TranslationSelectionButtonComponent,
  ],
  templateUrl: './resource-booking-detail.component.html',
  styles: `
    @use '../detail-body';
    @use 'ink';

    .series {
      color: ink.told-apart(var(--timeline-color));
      font-weight: 600;
    }
  `,
  host: { '[class.desktop-columns]': 'isAttached()', '[style.--timeline-color]': 'color()' },
})
export class ResourceBookingDetailComponent {
  private readonly _timeTextService = inject(TimeTextService);

  readonly resourceBooking = input.required<ResourceRecord>();
  readonly timeslot = input.required<TimeslotRecord>();
  readonly color = input(DEFAULT_COLOR);

  /**
   * False for a missing list of images as well as for an empty one; the host then goes without its
   * class for columns.
   */
  protected readonly isAttached = computed(() => !!this.resourceBooking().images?.length);
  protected readonly fromToLabel = computed(() =>
    this._timeTextService.bookingLabel(this.timeslot()),
  );
}
