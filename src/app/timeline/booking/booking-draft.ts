import { linkedSignal, signal } from '@angular/core';

import { DEFAULT_LENGTH, thisMinute } from '../dates/instants';
import { SeriesRecord } from '../timeline.model';

/** All that the user has put into the booking page. */
export class BookingDraft {
  readonly start = signal(thisMinute());
  readonly end = signal(new Date(this.start().getTime() + DEFAULT_LENGTH));
  readonly isSeries = signal(false);
  /** The rule with which the series editor begins; the editor holds it from then on. */
  readonly series = signal<SeriesRecord | null>(null);
  readonly search = signal('');
  /** In the order in which they were picked. */
  readonly selectedIds = signal<readonly number[]>([]);
  /** The choice ends when its resource leaves the selection. */
  readonly chosenId = linkedSignal<readonly number[], number | null>({
    source: this.selectedIds,
    computation: (ids, previous) => ids.find((id) => id === previous?.value) ?? null,
  });

  /** The proposed time, and no resource. */
  private readonly _begun = this._values();

  isChanged(): boolean {
    return this._values().some((value, index) => value !== this._begun[index]);
  }

  switchSeries(isOn: boolean): void {
    this.series.set(null);
    this.isSeries.set(isOn);
  }

  /** An edit never changes one of these in place, so `!==` finds every edit. */
  private _values(): readonly unknown[] {
    return [this.start(), this.end(), this.isSeries(), this.selectedIds()];
  }
}
