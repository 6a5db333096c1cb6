/*
 * Gathers what the user edits, namely the plain fields, the times and the attachments, and turns
 * it into the form that is saved. An existing event comes in through `fill`, which leaves
 * `occurrence` alone, so the times have to be filled separately. `markUnchanged` then keeps a
 * snapshot of the three parts, and `isChanged` compares the present ones with it by identity.
 */
import { computed, signal } from '@angular/core';

import { NotificationSettingOption } from '../timeline.constants';
import { EventForm, EventRecord, SeriesRecord, TimelineRecord } from '../timeline.model';
import { EventAttachmentGroups } from './event-attachment-groups';
import { MainOccurrence } from './main-occurrence';

const NEW_EVENT = {
  participation_poll: false,
  timelines: [] as readonly number[],
  is_markdown_enabled: false,
  mail_enabled: false,
  push_enabled: false,
  title: '',
  description: null as string | null,
  location: null as string | null,
  notification_offset: null as number | null,
};

type EventData = Readonly<typeof NEW_EVENT>;

/** All that the user has put into the event editor. */
export class EventDraft {
  readonly data = signal<EventData>(NEW_EVENT);
  readonly occurrence = new MainOccurrence();
  readonly attachments = new EventAttachmentGroups();
  readonly isSubmittable = computed(
    () => !!this.data().title && this.data().timelines.length > 0 && this.occurrence.isValid(),
  );

  private _loaded: EventRecord | null = null;
  /**
   * Null until `markUnchanged` is first called; up to then `isChanged` answers false.
   */
  private _begun: readonly unknown[] | null = null;

  change(change: Partial<EventData>): void {
    // Makes a new object even when the values are equal, so a title that is altered and typed back
    // still counts as a change.
    this.data.update((data) => ({ ...data, ...change }));
  }

  fill(event: EventRecord): void {
    // Copies just the keys of `NEW_EVENT`, so other properties of the record stay out of the
    // draft. Null or undefined falls back to the default there, while false, '' and 0 are kept: an
    // offset of 0 stays 0.
    const fields = Object.keys(NEW_EVENT) as (keyof EventData)[];
    this.change(
      Object.fromEntries(fields.map((field) => [field, event[field] ?? NEW_EVENT[field]])),
    );
    this.attachments.fill(event);
    this._loaded = event;
  }

  /** Adds the files that have come to the event since it was loaded. */
  showArrived(event: EventRecord): void {
    if (this._loaded) {
      this.attachments.showArrived(this._loaded, event);
      const { images, files, video } = event;
      // Moves the base on, so that the next call compares with these files and not with those
      // first loaded.
      this._loaded = { ...this._loaded, images, files, video };
    }
  }

  /** What it holds now is not the user's work. */
  markUnchanged(): void {
    this._begun = this._values();
  }

  isChanged(): boolean {
    const values = this._values();
    return !!this._begun?.some((value, index) => value !== values[index]);
  }

  /** A new event also takes the timeline's way of telling people. */
  chooseTimeline(timeline: TimelineRecord | undefined): void {
    this.change({ timelines: timeline ? [timeline.id] : [] });
    if (timeline && !this._loaded) {
      this.change({
        push_enabled: timeline.push_setting === NotificationSettingOption.alwaysActive,
        mail_enabled: timeline.mail_setting === NotificationSettingOption.alwaysActive,
      });
    }
  }

  toForm(occurrenceId: number | null, series: SeriesRecord | null | undefined): EventForm {
    const { start, end } = this.occurrence.range();
    const times = { start: start.toISOString(), end: end.toISOString() };
    return {
      ...this.data(),
      ...this.attachments.fields(this._loaded),
      occurences: [{ id: occurrenceId, ...times, full_day: this.occurrence.isFullDay() }],
      series: series && withoutEmptyLists(series),
    };
  }

  /** An edit never changes one of these in place, so `!==` finds every edit. */
  private _values(): readonly unknown[] {
    return [this.data(), this.occurrence.range(), ...this.attachments.groups()];
  }
}

/**
 * `enddate` is taken out first because the filter reads `length`, which would throw on null. It is
 * passed on whatever its value, while a rule of [] is dropped and one of [1] stays.
 */
function withoutEmptyLists({ enddate, ...rules }: SeriesRecord): SeriesRecord {
  return {
    enddate,
    ...Object.fromEntries(Object.entries(rules).filter(([, list]) => list.length)),
  };
}
