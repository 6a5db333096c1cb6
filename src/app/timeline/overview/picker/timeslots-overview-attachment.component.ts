/*
 * Loads a page of timeslots and lets the user mark some of them for attaching. The request and the
 * rows are apart: the loading object follows the request, while the rows are read from the store
 * under the pseudo timeline. Clicks on rows change one list of marked records, from which the
 * summary, the marks and the apply button all follow. Applying hands that list to the attachment
 * service, and closing asks the same service to remove the picker.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { defer } from 'rxjs';

import { AttachmentPickerComponent } from '@attachments/picker/attachment-picker/attachment-picker.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { PAGE_SIZE, PSEUDO_TIMELINE_ID } from '../../timeline.constants';
import { TimeslotRecord } from '../../timeline.model';
import { TimelineService } from '../../timelines/timeline.service';
import { TimelineAttachmentService } from '../../timelines/timeline-attachment.service';
import { TimelineStateService } from '../../timelines/timeline-state.service';
import { OverviewTimeslotComponent } from '../timeslot-row/overview-timeslot.component';

/** Chooses timeslots to attach among the coming ones of all timelines. */
@Component({
  selector: 'zen-timeline-timeslots-overview-attachment',
  imports: [
    AttachmentPickerComponent,
    LoadStateComponent,
    OverviewTimeslotComponent,
    TranslatePipe,
  ],
  template: `
    <zen-base-attachment-picker
      [canApply]="selectedTimeslots().length > 0"
      [heading]="'timeslots_plural' | translate: 'timeline'"
      [summary]="objectSelectedText()"
      (applied)="attachmentService.attachmentItemsSelected(selectedTimeslots())"
      (closed)="attachmentService.removeAttachmentComponent()"
    >
      @for (timeslot of timeslots(); track timeslot.id) {
        <zen-timeline-overview-timeslot
          [attachmentMode]="true"
          [attachmentSelected]="isSelected(timeslot)"
          [timeslot]="timeslot"
          (attachmentClick)="timeslotSelected($event)"
        />
      } @empty {
        <zen-base-load-state [isEmpty]="true" [loading]="page">
          {{ 'no_content' | translate: 'timeline' }}
        </zen-base-load-state>
      }
    </zen-base-attachment-picker>
  `,
})
export class TimeslotsOverviewAttachmentComponent {
  private readonly _store = inject(TimelineStateService).store;
  private readonly _timelineService = inject(TimelineService);
  private readonly _translatePipe = inject(TranslatePipe);
  protected readonly attachmentService = inject(TimelineAttachmentService);

  /**
   * No single timeline is named, hence the null. Being deferred, the request is made anew at each
   * subscription.
   */
  protected readonly page = new Loading(
    defer(() => this._timelineService.updateTimeslots({ timelines: null, per_page: PAGE_SIZE })),
  );
  /**
   * Undefined until the store first delivers. The template then draws its empty branch, where the
   * load state stands.
   */
  protected readonly timeslots = toSignal(this._store.onTimelineSlotsChanged(PSEUDO_TIMELINE_ID));
  /** In the order in which they were marked. */
  protected readonly selectedTimeslots = signal<readonly TimeslotRecord[]>([]);
  /**
   * A number is named only from two on: 3 marked give "3" and the plural, while 1 and 0 both give
   * the singular without a number.
   */
  protected readonly objectSelectedText = computed(() => {
    const count = this.selectedTimeslots().length;
    return count > 1
      ? `${count} ${this._translatePipe.transform('timeslots_plural', 'timeline')}`
      : this._translatePipe.transform('timeslots_single', 'timeline');
  });

  constructor() {
    // Field initializers run before this, so the rows are already subscribed to the store when the
    // timelines are asked for.
    this._timelineService.updateTimelines();
  }

  /**
   * Compares ids and not objects, so a record that arrives again as a new object still counts as
   * marked.
   */
  protected isSelected({ id }: TimeslotRecord): boolean {
    return this.selectedTimeslots().some((selected) => selected.id === id);
  }

  /**
   * Marks the timeslot, or takes the mark off. With 3 and 2 marked, a click on 2 leaves 3, and
   * another click puts 2 at the end again. A new array is set each time, because the signal would
   * not notice a change within the old one.
   */
  protected timeslotSelected(timeslot: TimeslotRecord): void {
    const others = this.selectedTimeslots().filter(({ id }) => id !== timeslot.id);
    this.selectedTimeslots.set(this.isSelected(timeslot) ? others : [...others, timeslot]);
  }
}
