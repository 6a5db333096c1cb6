/*
 * Renders one timeslot as a row whose texts and colour are computed signals over the timeslot
 * input, so they follow it without any handler. The ids the timeslot carries are looked up in the
 * timeline store first, and colour and name both draw on that result. A tap ends in one of two
 * places: an output while the row serves as a picker, or the subject of the timeline service
 * otherwise.
 */
import { Component, computed, inject, input, output } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SmartTranslatePipe } from '@core/machine-translation/smart-translate.pipe';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { isSameDay } from '../../dates/days';
import { TimeslotType } from '../../timeline.constants';
import { NormalizedTimeslot, TimelineRecord } from '../../timeline.model';
import { readableColorOf } from '../../timelines/readable-color';
import { ResourceService } from '../../timelines/resource.service';
import { TimelineService } from '../../timelines/timeline.service';
import { TimelineNamesPipe } from '../../timelines/timeline-names.pipe';
import { TimelineStateService } from '../../timelines/timeline-state.service';

/** The row of an event or a booking. A tap opens it, or in a picker marks it. */
@Component({
  selector: 'zen-timeline-overview-timeslot',
  imports: [PersonNamePipe, SmartTranslatePipe, TimelineNamesPipe],
  templateUrl: './overview-timeslot.component.html',
  styleUrl: './overview-timeslot.component.scss',
  host: { '[style.--timeline-color]': 'color()' },
})
export class OverviewTimeslotComponent {
  private readonly _datePipe = inject(DatePipe);
  private readonly _resourceService = inject(ResourceService);
  private readonly _store = inject(TimelineStateService).store;
  private readonly _timelineService = inject(TimelineService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly timeslot = input.required<NormalizedTimeslot>();
  readonly timeline = input<TimelineRecord | null>(null);
  readonly attachmentMode = input(false);
  readonly attachmentSelected = input(false);
  readonly isBubbleHidden = input(false);
  readonly attachmentClick = output<NormalizedTimeslot>();

  /**
   * Ids the store doesn't know become an empty array and vanish in the flattening, so this list
   * can be shorter than the ids of the timeslot, or empty.
   */
  private readonly _timelines = computed(() =>
    this.timeslot().timelines.flatMap((id) => this._store.timelineById(id) ?? []),
  );
  /**
   * A given timeline counts only with an id above 0; with null or an id of 0 or less, the first
   * known timeline of the timeslot decides. If there is none, undefined is passed on.
   */
  protected readonly color = computed(() => {
    const given = this.timeline();
    const timeline = given && given.id > 0 ? given : this._timelines()[0];
    return readableColorOf(timeline);
  });
  /**
   * Undefined when neither the resource nor a timeline of the booking is known yet; it is computed
   * again once a signal it read changes.
   */
  protected readonly name = computed(() => {
    const { name, type_info } = this.timeslot();
    if (type_info.content_type === TimeslotType.event) {
      return name;
    }
    // The timeline of a resource bears its name, and may be known sooner.
    return (this._resourceService.withId(type_info.object_id) ?? this._timelines().at(-1))?.name;
  });
  protected readonly startText = computed(() =>
    this._datePipe.transform(this.timeslot().start, 'HH:mm'),
  );
  protected readonly timeAndPlace = computed(() => {
    const { start, end, full_day, location } = this.timeslot();
    // The end carries its date only if it falls on another day: 10:00 on 8 May to 12:00 on 9 May
    // 2024 reads "10:00 - 09.05.2024 12:00", while an end on 8 May reads just "12:00".
    const endFormat = isSameDay(start, end) ? 'HH:mm' : 'dd.MM.yyyy HH:mm';
    const time = full_day
      ? this._translatePipe.transform('full_day', 'timeline')
      : `${this.startText()} - ${this._datePipe.transform(end, endFormat)}`;
    return location ? `${time} | ${location}` : time;
  });

  protected choose(): void {
    if (this.attachmentMode()) {
      this.attachmentClick.emit(this.timeslot());
    } else {
      // The whole timeslot is handed over, so whoever listens needn't look it up by id.
      this._timelineService.requestTimslotDetail$.next(this.timeslot());
    }
  }
}
