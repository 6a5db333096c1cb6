import { inject, signal, Signal } from '@angular/core';

import { LoadStatus } from '@shell/page/loading/loading';
import { PAGE_SIZE, TimeslotDirection } from '../../timeline.constants';
import { TimeslotQuery } from '../../timeline.model';
import { TimelineService } from '../../timelines/timeline.service';
import { TimelineStateService } from '../../timelines/timeline-state.service';
import { TimelineStateEntry } from '../../timelines/timeline-state-entry';

/** Asks for the pages of one list, and knows how far each kind is. */
export class TimeslotPaging {
  private readonly _store = inject(TimelineStateService).store;
  private readonly _timelineService = inject(TimelineService);

  /** Of the first page and the newer ones, which the end of the list draws. */
  readonly status = signal<LoadStatus>('loading');
  readonly isLoadingOlder = signal(false);

  private _lastQuery: TimeslotQuery = {};
  /** The end was reached while a page was loading, which may not move it. */
  private _isNewerWanted = false;

  constructor(private readonly _entry: Signal<TimelineStateEntry>) {}

  loadFirst(): void {
    this.load({});
  }

  loadNewer(): void {
    this._isNewerWanted = this.status() === 'loading';
    if (!this._isNewerWanted) {
      this.load({ origin: this._entry().timeslots.at(-1)?.id });
    }
  }

  /** Without a query, the last one is tried again. */
  load(query = { ...this._lastQuery }): void {
    this._lastQuery = query;
    this._isNewerWanted = false;
    this.status.set('loading');
    this._request({ direction: TimeslotDirection.future, ...query }).then(
      // A list whose turn never came asks again when it is shown next.
      (page) => page && this._end(query, 'ready'),
      () => this._end(query, 'failed'),
    );
  }

  async loadOlder(): Promise<void> {
    this.isLoadingOlder.set(true);
    try {
      const origin = this._entry().timeslots[0]?.id;
      await this._request({ direction: TimeslotDirection.past, origin });
    } finally {
      this.isLoadingOlder.set(false);
    }
  }

  private _end(query: TimeslotQuery, status: LoadStatus): void {
    if (query !== this._lastQuery) {
      return;
    }
    this.status.set(status);
    if (status === 'ready' && this._isNewerWanted) {
      this.loadNewer();
    }
  }

  private _request(query: TimeslotQuery): Promise<unknown> {
    const { id, isPseudo } = this._entry();
    if (this._store.currentState?.filling !== this._entry().filling) {
      return Promise.resolve(null);
    }
    const timelines = isPseudo ? null : [id];
    return this._timelineService.updateTimeslots({ timelines, per_page: PAGE_SIZE, ...query });
  }
}
