/*
 * Lets the author choose the event's timeline, its reminder and, where the timeline allows it, the
 * ways of notifying. The draft holds the truth: selections are computed from its data, and a
 * choice is written back into it. The timelines themselves come from the store that the timeline's
 * pages share.
 */
import { Component, computed, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { SelectFieldComponent } from '@shell/inputs/select-field/select-field.component';
import {
  NotificationSettingOption,
  TimelineCategory,
  TimelineFeatureSettings,
} from '../timeline.constants';
import { TimelineStateService } from '../timelines/timeline-state.service';
import { canWriteIn } from '../timelines/timeline-state-entry';
import { EventDraft } from './event-draft';

/**
 * The empty value stands for no choice in both select fields.
 */
const BLANK = { name: '---', value: '' };
/**
 * Offsets are in milliseconds: 600,000 are 10 minutes, 86,400,000 are 24 hours.
 */
const REMINDERS = [
  { key: 'remind_10_minutes', offset: 600_000 },
  { key: 'remind_day_before', offset: 86_400_000 },
];

/** The fields of the event editor that say who sees the event, and how they hear of it. */
@Component({
  selector: 'zen-timeline-event-audience',
  imports: [FormBooleanInputComponent, FormsModule, SelectFieldComponent, TranslatePipe],
  templateUrl: './event-audience.component.html',
  // Its fields are cells of the editor's grid.
  styles: `
    :host {
      display: contents;
    }

    .first {
      grid-column: 1;
    }

    @media (width < 768px) {
      .select {
        grid-column: 1 / -1;
      }
    }
  `,
})
export class EventAudienceComponent {
  private readonly _store = inject(TimelineStateService).store;
  private readonly _translatePipe = inject(TranslatePipe);

  readonly draft = input.required<EventDraft>();
  /** What the server said of the timeline. */
  readonly error = input<string>();

  protected readonly data = computed(() => this.draft().data());
  /**
   * The draft has a list of ids, of which this form shows one: the first match in the store's
   * order. Undefined if nothing is chosen or the store doesn't have the timeline.
   */
  private readonly _timeline = computed(() =>
    this._store.timelines.find(({ id }) => this.data().timelines.includes(id)),
  );
  protected readonly timelineSelectedId = computed(() => String(this._timeline()?.id ?? ''));
  /**
   * Offers the event timelines the user can write in. The one already chosen is kept even without
   * that right, as the field would otherwise have no option for its value.
   */
  protected readonly timelineOptions = computed(() => [
    BLANK,
    ...this._store.timelines
      .filter(({ category }) => category === TimelineCategory.events)
      .filter((timeline) => canWriteIn(timeline) || timeline === this._timeline())
      .map(({ id, name }) => ({ name, value: String(id) })),
  ]);
  /**
   * False while no timeline is chosen, and where the timeline doesn't leave the choice to the
   * author.
   */
  protected readonly isPushEnabled = computed(
    () => this._timeline()?.push_setting === NotificationSettingOption.choosable,
  );
  protected readonly isEmailEnabled = computed(
    () => this._timeline()?.mail_setting === NotificationSettingOption.choosable,
  );
  protected readonly remindOptions = [
    BLANK,
    ...REMINDERS.map(({ key, offset }) => ({
      name: this._translatePipe.transform(key, 'timeline'),
      value: String(offset),
    })),
  ];
  /** Blank also for an offset that isn't offered, which is kept until the user chooses. */
  protected readonly selectedReminder = computed(() =>
    String(
      REMINDERS.find(({ offset }) => offset === this.data().notification_offset)?.offset ?? '',
    ),
  );
  protected readonly timelineSettings = TimelineFeatureSettings;

  // A select field also reports what is written into it, which is no choice.

  protected timelineChange(id: string): void {
    // Without this check, a value written into the field would come back as a choice and change
    // the draft.
    if (id !== this.timelineSelectedId()) {
      this.draft().chooseTimeline(this._store.timelineById(Number(id)));
    }
  }

  protected remindOptionChange(offset: string): void {
    if (offset !== this.selectedReminder()) {
      // The blank option turns into 0 and then null, which is no reminder; "600000" becomes the
      // number. An offset that isn't offered survives, as the field reports blank and blank is
      // already selected.
      this.draft().change({ notification_offset: Number(offset) || null });
    }
  }
}
