import { computed, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { BehaviorSubject, distinctUntilChanged, map, Observable } from 'rxjs';

import { LocalStore } from '@core/storage/local-store';
import { startOfDay } from '../dates/days';
import {
  DEFAULT_COLOR,
  PAGE_SIZE,
  PSEUDO_TIMELINE_ID,
  TimelineCategory,
  TimelineStorageKeys,
} from '../timeline.constants';
import { NormalizedTimeslot, OrderSetting, TimelineRecord } from '../timeline.model';
import { TimelineStateEntry } from './timeline-state-entry';

type Change = (entry: TimelineStateEntry) => TimelineStateEntry;

/**
 * Holds the timelines with their timeslots, and which of them the user looks at. Its getters read
 * signals, so templates and `computed` follow them.
 */
export class TimelineStore {
  private readonly _states$ = new BehaviorSubject<readonly TimelineStateEntry[]>(pseudoEntries());
  private readonly _currentId$ = new BehaviorSubject(storedTimelineId());
  private readonly _category$ = new BehaviorSubject(storedCategory());

  /** The real timelines of both categories. */
  readonly onTimelinesUpdated: Observable<readonly TimelineRecord[]> = this._states$.pipe(
    map((entries) => entries.filter(({ isPseudo }) => !isPseudo).map(({ timeline }) => timeline)),
    distinctUntilChanged(
      (one, other) => one.length === other.length && one.every((at, index) => at === other[index]),
    ),
  );
  readonly onCurrentTimelineChange = this._currentId$.asObservable();
  readonly onCategoryChange = this._category$.asObservable();

  private readonly _states = toSignal(this._states$, { requireSync: true });
  private readonly _timelines = toSignal(this.onTimelinesUpdated, { requireSync: true });
  private readonly _currentId = toSignal(this.onCurrentTimelineChange, { requireSync: true });
  private readonly _category = toSignal(this.onCategoryChange, { requireSync: true });
  private readonly _removedIds = new Set<number>();
  private readonly _isInit = signal(false);
  private readonly _filteredStates = computed(() =>
    this.stateByCategory(this._category()).toSorted(
      ({ timeline: one }, { timeline: other }) =>
        Number(one.is_hidden) - Number(other.is_hidden) || one.order - other.order,
    ),
  );

  /** The server has told its timelines since the last reset. */
  get isInit(): boolean {
    return this._isInit();
  }

  get timelines(): readonly TimelineRecord[] {
    return this._timelines();
  }

  /** The entries of the current category, in the order of the tabs. */
  get filteredStates(): readonly TimelineStateEntry[] {
    return this._filteredStates();
  }

  /** The place of the current entry among them; -1 while there is none. */
  get activeIndex(): number {
    return this.filteredStates.findIndex(({ id }) => id === this.currentTimelineId);
  }

  get currentTimelineId(): number {
    return this._currentId();
  }

  get currentState(): TimelineStateEntry | undefined {
    return this.filteredStates[this.activeIndex];
  }

  get currentTimeline(): TimelineRecord | undefined {
    return this.currentState?.timeline;
  }

  get currentCategory(): TimelineCategory {
    return this._category();
  }

  set currentCategory(category: TimelineCategory) {
    if (category !== this.currentCategory) {
      this._changeAll((entry) => (entry.isPseudo ? withSearch(entry, null) : entry));
    }
    this._category$.next(category);
    LocalStore.set(TimelineStorageKeys.currentTarget, category);
    this._keepSelectionValid();
  }

  get currentSearch(): string | null {
    return this.currentState?.search ?? null;
  }

  set currentSearch(text: string | null) {
    this.change(this.currentState, (entry) => withSearch(entry, text || null));
  }

  /** A real timeline of either category, or the pseudo timeline of the current one. */
  timelineById(id: number): TimelineRecord | undefined {
    return id === PSEUDO_TIMELINE_ID
      ? this.stateById(id)?.timeline
      : this.timelines.find((timeline) => timeline.id === id);
  }

  stateById(id: number, category = this.currentCategory): TimelineStateEntry | undefined {
    return this._states().find((entry) => isEntry(entry, id, category));
  }

  stateByCategory(category: TimelineCategory): readonly TimelineStateEntry[] {
    return this._states().filter((entry) => entry.category === category);
  }

  onTimelineSlotsChanged(id = this.currentTimelineId): Observable<readonly NormalizedTimeslot[]> {
    const category = this.currentCategory;
    return this._states$.pipe(
      map((entries) => entries.find((entry) => isEntry(entry, id, category))?.timeslots ?? []),
      distinctUntilChanged(),
    );
  }

  selectTimeline(id: number): void {
    this._currentId$.next(id);
    LocalStore.set(TimelineStorageKeys.activeIndex, id);
  }

  /** Takes all timelines that the user may see; any other is gone. */
  setTimelines(records: readonly TimelineRecord[]): void {
    const pseudo = this._states$.value.filter(({ isPseudo }) => isPseudo);
    this._states$.next([...pseudo, ...records.map((record) => this._entryWith(record))]);
    this._isInit.set(true);
    this._keepSelectionValid();
  }

  /** Changes the timelines that are held, and adds the others. */
  updateTimelines(records: readonly TimelineRecord[]): void {
    const entries = new Map(records.map((record) => [record.id, this._entryWith(record)]));
    const added = [...entries.values()].filter(({ id }) => !this.stateById(id));
    this._states$.next([
      ...this._states$.value.map((entry) => entries.get(entry.id) ?? entry),
      ...added,
    ]);
  }

  removeTimeline(id: number): void {
    if (id === this.currentTimelineId) {
      this.selectTimeline(PSEUDO_TIMELINE_ID);
    }
    const { category } = this.timelineById(id) ?? {};
    this._states$.next(this._states$.value.filter((entry) => entry.id !== id));
    this._changeAll((entry) =>
      entry.isPseudo && entry.category === category ? entry.reset() : entry,
    );
  }

  applyOrder(settings: readonly OrderSetting[]): void {
    this._changeAll((entry) => {
      const setting = settings.find(({ item_object_id }) => item_object_id === entry.id);
      return setting
        ? entry.updateTimeline({ order: setting.order, is_hidden: setting.is_hidden })
        : entry;
    });
  }

  /** Changes the entry as it is by now; nothing happens when it was reset since it was read. */
  change(entry: TimelineStateEntry | undefined, change: Change): void {
    this._changeAll((held) => (held.filling === entry?.filling ? change(held) : held));
  }

  /** A page that was under way at the deletion still brings the timeslot. */
  wasRemoved(timeslotId: number): boolean {
    return this._removedIds.has(timeslotId);
  }

  removeTimeslots(ids: readonly number[]): void {
    ids.forEach((id) => this._removedIds.add(id));
    this._changeAll((entry) => entry.removeTimeslots(ids));
  }

  /** Empties the lists of a category, after a change of which only the server knows the extent. */
  resetTimeslots(category: TimelineCategory): void {
    this._changeAll((entry) => (entry.category === category ? entry.reset() : entry));
  }

  /**
   * Lets the lists of a category come again. The one on the screen has that time among what it shows,
   * the others begin today.
   */
  renewTimeslots(category: TimelineCategory, time: string | Date = new Date()): void {
    const { currentState } = this;
    const [shownTime, now] = [new Date(time), new Date()];
    this._changeAll((entry) =>
      entry.category === category ? entry.renew(entry === currentState ? shownTime : now) : entry,
    );
  }

  /** Lets each list begin today again; one that does, and is short, keeps what it holds. */
  rewind(): void {
    this._changeAll((entry) => {
      const { firstDay, timeslots } = entry;
      const hasPast = timeslots.some(({ end }) => end < startOfDay());
      return firstDay || hasPast || timeslots.length > PAGE_SIZE ? entry.reset() : entry;
    });
  }

  /** Forgets all but the selection, which is read from the storage again. */
  reset(): void {
    this._isInit.set(false);
    this._removedIds.clear();
    this._states$.next(pseudoEntries());
    this._currentId$.next(storedTimelineId());
    this._category$.next(storedCategory());
  }

  private _entryWith(record: TimelineRecord): TimelineStateEntry {
    return this.stateById(record.id)?.updateTimeline(record) ?? new TimelineStateEntry(record);
  }

  private _keepSelectionValid(): void {
    if (this.isInit && !this.currentState) {
      this.selectTimeline(PSEUDO_TIMELINE_ID);
    }
  }

  private _changeAll(change: Change): void {
    const held = this._states$.value;
    const changed = held.map(change);
    if (changed.some((entry, index) => entry !== held[index])) {
      this._states$.next(changed);
    }
  }
}

function isEntry(entry: TimelineStateEntry, id: number, category: TimelineCategory): boolean {
  return entry.id === id && (!entry.isPseudo || entry.category === category);
}

function withSearch(entry: TimelineStateEntry, search: string | null): TimelineStateEntry {
  return search === entry.search ? entry : entry.reset().with({ search });
}

function pseudoEntries(): TimelineStateEntry[] {
  const shared = {
    id: PSEUDO_TIMELINE_ID,
    order: -Infinity,
    color: DEFAULT_COLOR,
    role: null,
    is_hidden: false,
    permission_channel: null,
    resource: null,
  };
  return [
    new TimelineStateEntry({ ...shared, name: 'all', category: TimelineCategory.events }),
    new TimelineStateEntry({
      ...shared,
      name: 'my_bookings',
      category: TimelineCategory.resources,
    }),
  ];
}

function storedTimelineId(): number {
  return LocalStore.get<number>(TimelineStorageKeys.activeIndex) ?? PSEUDO_TIMELINE_ID;
}

function storedCategory(): TimelineCategory {
  return LocalStore.get<TimelineCategory>(TimelineStorageKeys.currentTarget) ?? 'events';
}
