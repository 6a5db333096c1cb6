import { HttpErrorResponse } from '@angular/common/http';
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
  /**
   * The user has reached the end of the list while a page was loading. If that adds no rows, the
   * end isn't reported again, so the next page is loaded right after it.
   */
  private _isNewerWanted = false;

  constructor(private readonly _entry: Signal<TimelineStateEntry>) {}

  loadFirst(): void {
    this._load({});
  }

  loadNewer(): void {
    this._isNewerWanted = this.status() === 'loading';
    if (!this._isNewerWanted) {
      this._load({ origin: this._entry().timeslots.at(-1)?.id });
    }
  }

  /** Tries the last page again, from where the list ends by now. */
  load(): void {
    if (this._lastQuery.origin) {
      this.loadNewer();
    } else {
      this.loadFirst();
    }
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

  private _load(query: TimeslotQuery): void {
    this._lastQuery = query;
    this._isNewerWanted = false;
    this.status.set('loading');
    this._request({ direction: TimeslotDirection.future, ...query }).then(
      // No page comes when the user has gone to another list. This one asks again when it is shown.
      (page) => page && this._end(query, 'ready'),
      () => this._end(query, 'failed'),
    );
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

  private async _request(query: TimeslotQuery): Promise<unknown> {
    const { id, isPseudo, filling, timeslots } = this._entry();
    if (this._store.currentState?.filling !== filling) {
      return null;
    }
    const page = { timelines: isPseudo ? null : [id], per_page: PAGE_SIZE };
    try {
      return await this._timelineService.updateTimeslots({ ...page, ...query });
    } catch (error) {
      const origin = timeslots.find((timeslot) => timeslot.id === query.origin);
      if (!origin || (error as HttpErrorResponse).status !== 404) {
        throw error;
      }
      // A colleague has deleted the timeslot from which the page leads on. So the page is asked for
      // by that one's time, and also brings what begins at the same moment.
      this._store.removeTimeslots([origin.id]);
      const time = origin.start.getTime() + Number(query.direction === TimeslotDirection.past);
      const origin_datetime = new Date(time).toISOString();
      return this._timelineService.updateTimeslots({
        ...{ ...page, ...query, origin: null, origin_datetime },
      });
    }
  }
}
