import { computed, signal } from '@angular/core';

import { isSameDay, startOfDay } from '../dates/days';
import { DAY, DEFAULT_LENGTH, thisMinute } from '../dates/instants';
import { TimeslotRecord } from '../timeline.model';

/** The times of the one occurrence that the editor shows. */
export class MainOccurrence {
  readonly start = signal(thisMinute());
  readonly end = signal(new Date(this.start().getTime() + DEFAULT_LENGTH));
  readonly isFullDay = signal(false);
  readonly isValid = computed(() => this.isFullDay() || this.end() >= this.start());

  /** The whole days that the loaded event has; the form asks only for the first of them. */
  private readonly _loadedDays = signal<{ start: Date; end: Date } | null>(null);

  /** What is saved. */
  readonly range = computed(() => {
    if (!this.isFullDay()) {
      return { start: this.start(), end: this.end() };
    }
    const loaded = this._loadedDays();
    // Untouched, so that the days of an event from another time zone stay the same ones.
    if (loaded && isSameDay(loaded.start, this.start())) {
      return loaded;
    }
    const days = loaded ? Math.round((loaded.end.getTime() - loaded.start.getTime()) / DAY) : 1;
    const start = startOfDay(this.start());
    const end = new Date(
      start.getFullYear(),
      start.getMonth(),
      start.getDate() + Math.max(1, days),
    );
    return { start, end: new Date(end.getTime() - 1) };
  });

  fill(times: Pick<TimeslotRecord, 'start' | 'end' | 'full_day'>): void {
    const range = { start: new Date(times.start), end: new Date(times.end) };
    this.start.set(range.start);
    this.end.set(range.end);
    this.isFullDay.set(times.full_day);
    this._loadedDays.set(times.full_day ? range : null);
  }
}
