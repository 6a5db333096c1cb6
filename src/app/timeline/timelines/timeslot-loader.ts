/*
 * A load first waits its turn, then lays the caller's params over the defaults of the current
 * timeline and sends them. The reply is stripped of removed timeslots, normalized and sorted once,
 * and the same page goes to each receiving list and to the caller. How a list takes it depends on
 * the direction and on whether it is the first page.
 */
import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';

import { ApiService, QueryParams } from '@core/server/api.service';
import { PSEUDO_TIMELINE_ID, TimelineApiBase, TimeslotDirection } from '../timeline.constants';
import { NormalizedTimeslot, TimeslotQuery, TimeslotRecord } from '../timeline.model';
import { TimelineStateService } from './timeline-state.service';
import { TimelineStateEntry } from './timeline-state-entry';
import { normalizeTimeslots, sortTimeslots } from './timeslots';

/** Brings pages of timeslots into the store, one at a time. */
export class TimeslotLoader {
  /**
   * inject() in a field needs an injection context, so a loader can only be created where one
   * exists, such as in a field of a service.
   */
  private readonly _apiService = inject(ApiService);
  private readonly _store = inject(TimelineStateService).store;

  /**
   * Null while idle; otherwise a promise that doesn't reject, so that a failed page can't break
   * those waiting.
   */
  private _request: Promise<unknown> | null = null;

  /** Waits for the page that is under way. Gives null when its own is no longer wanted by then. */
  async load(
    params: TimeslotQuery,
    isWanted: () => boolean,
  ): Promise<readonly NormalizedTimeslot[] | null> {
    // A loop, not an if: several calls may wake from the same promise, and the first of them sets
    // a new request for which the others must wait again.
    while (this._request) {
      await this._request;
    }
    // Read after the wait, so the query fits the timeline that is current now.
    const current = this._store.currentState ?? this._store.stateById(PSEUDO_TIMELINE_ID);
    if (!current || !isWanted()) {
      return null;
    }
    const request = this._fetch({ ...current.queryParams, ...params }, current.search);
    // The failure is swallowed only for the queue; the caller still gets it through `request`.
    this._request = request.catch(() => undefined).then(() => (this._request = null));
    return request;
  }

  private async _fetch(query: TimeslotQuery, search: string | null): Promise<NormalizedTimeslot[]> {
    // Read now: a list that is reset meanwhile, for another search or day, doesn't get the reply.
    const receivers = (query.timelines ?? [PSEUDO_TIMELINE_ID])
      .map((id) => this._store.stateById(id, query.category))
      .filter((entry) => entry?.search === search);
    // If the request completes without a value, this counts as an empty page.
    const reply = await firstValueFrom(
      this._apiService.get$<readonly TimeslotRecord[]>(
        `${TimelineApiBase}/timeslots`,
        paramsOf(query, search),
      ),
      { defaultValue: [] },
    );
    const page = sortTimeslots(
      normalizeTimeslots(reply.filter(({ id }) => !this._store.wasRemoved(id))),
    );
    // Counts the reply and not the page: of 2 timeslots with per_page 2, one may have been removed
    // here, yet more can follow. Without per_page every reply counts as full.
    const isFull = reply.length >= (query.per_page ?? 0);
    for (const receiver of receivers) {
      this._store.change(receiver, (entry) => withPage(entry, page, isFull, query));
    }
    return page;
  }
}

function paramsOf(query: TimeslotQuery, search: string | null): QueryParams {
  // Without named timelines the hidden ones are excluded, and the null is filtered out below.
  // False, 0 and an empty list are kept.
  const values = { exclude_hidden: query.timelines ? null : true, ...query, search };
  return Object.fromEntries(
    Object.entries(values).filter(([, value]) => value !== null && value !== undefined),
  ) as QueryParams;
}

function withPage(
  entry: TimelineStateEntry,
  page: readonly NormalizedTimeslot[],
  isFull: boolean,
  { direction, origin, origin_datetime }: TimeslotQuery,
): TimelineStateEntry {
  if (direction === TimeslotDirection.past) {
    return entry.addTimeslots(page).with({ isTimeslotsOlderEndReached: !isFull });
  }
  // Only a page from the list's own starting point may replace what is there; one that continues
  // from an origin or another date is just added.
  const isFirst = !origin && origin_datetime === entry.queryParams.origin_datetime;
  return isFirst ? entry.takeFirstPage(page, isFull) : entry.addTimeslots(page);
}
