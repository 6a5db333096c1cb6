import { Location } from '@angular/common';
import { inject, Service, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { MonoTypeOperatorFunction, tap } from 'rxjs';

import { ContactRecord } from '@contacts/contact.model';
import { Account } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { isUnanswered } from '@core/server/unanswered';
import { MessageService } from '@shell/page/message.service';
import type { BookingDraft } from '../booking/booking-draft';
import {
  TimelineCategory,
  TimelineEditState,
  TimelineOverviewState,
  TimelineRoutePaths,
} from '../timeline.constants';
import { TimelineRecord, TimeslotRecord } from '../timeline.model';
import '../timeline.texts';
import { canWriteIn, TimelineStateEntry } from './timeline-state-entry';
import { TimelineStore } from './timeline-store';
import { errorText } from './wire/error-text';

/** For `Sending`, with a request whose failure `linkErrorHandler` tells. */
export const TOLD_ALREADY = { failed: (): void => undefined };

/**
 * What the timeline's pages share: the store, and what the overview shows. Its getters read signals.
 * Backdrop, title and navigation are left to the pages, which derive them from `state`.
 */
@Service()
export class TimelineStateService {
  private readonly _location = inject(Location);
  private readonly _messageService = inject(MessageService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly store = new TimelineStore();
  /** Where the page of a resource leads back to. */
  prevState: TimelineOverviewState = TimelineOverviewState.default;
  /** The input of the booking page during a look at a resource. */
  bookingDraft: BookingDraft | null = null;

  private readonly _account = toSignal(inject(ProfileService).account$);
  private readonly _state = signal<TimelineOverviewState>(TimelineOverviewState.default);
  private readonly _edited = signal<TimeslotRecord | null>(null);
  private readonly _shown = signal<TimeslotRecord | null>(null);
  private readonly _userList = signal<readonly ContactRecord[] | null>(null);
  private readonly _userListTitle = signal('');
  private _editState: TimelineEditState = TimelineEditState.default;

  get state(): TimelineOverviewState {
    return this._state();
  }

  set state(state: TimelineOverviewState) {
    this._state.set(state);
    if (state === TimelineOverviewState.default) {
      this._closeTimeslot();
    } else if (state === TimelineOverviewState.createBooking) {
      this._openBooking();
    }
  }

  /** The timeslot in the event editor; null for a new event. */
  get timeslotEditActive(): TimeslotRecord | null {
    return this._edited();
  }

  set timeslotEditActive(timeslot: TimeslotRecord | null) {
    if (timeslot && !this._edited()) {
      this.state = TimelineOverviewState.createEdit;
    }
    this._edited.set(timeslot);
  }

  get timeslotDetailActive(): TimeslotRecord | null {
    return this._shown();
  }

  set timeslotDetailActive(timeslot: TimeslotRecord | null) {
    if (timeslot && this.state !== TimelineOverviewState.createEdit) {
      this.state = TimelineOverviewState.timeslotDetail;
    }
    this._shown.set(timeslot);
  }

  /** The participants who are listed over an event. */
  get userListForDisplay(): readonly ContactRecord[] | null {
    return this._userList();
  }

  set userListForDisplay(users: readonly ContactRecord[] | null) {
    this._userList.set(users?.length ? users : null);
  }

  get userListTitle(): string {
    return this._userListTitle();
  }

  set userListTitle(title: string) {
    this._userListTitle.set(title);
  }

  get currentCategory(): TimelineCategory {
    return this.store.currentCategory;
  }

  get currentTarget(): TimelineCategory {
    return this.store.currentCategory;
  }

  set currentTarget(category: TimelineCategory) {
    this.state = TimelineOverviewState.default;
    this.store.currentCategory = category;
  }

  get currentState(): TimelineStateEntry | undefined {
    return this.store.currentState;
  }

  get currentTimeline(): TimelineRecord | undefined {
    return this.store.currentTimeline;
  }

  get search(): string | null {
    return this.store.currentSearch;
  }

  set search(text: string | null) {
    this.store.currentSearch = text;
  }

  /** The user may add to the current timeline, or to any of those that a pseudo timeline gathers. */
  get canCreate(): boolean {
    const current = this.currentState;
    const entries = current?.isPseudo ? this.store.filteredStates : [current];
    return entries.some((entry) => entry && canWriteIn(entry.timeline));
  }

  get permissions(): Account['module_infos']['timeline'] {
    return this._account()?.module_infos?.timeline;
  }

  selectTimeline(id: number): void {
    this.store.selectTimeline(id);
  }

  setEditState(state: TimelineEditState): void {
    this._editState = state;
  }

  getEditState(): TimelineEditState {
    return this._editState;
  }

  previousState(state: TimelineOverviewState): void {
    this.prevState = state;
  }

  navigateResourceDetail(id: number): void {
    void this._router.navigate(['/', TimelineRoutePaths.timelineResourceDetail, id]);
  }

  /** Tells a text, or what the server said of a failure. */
  errorNotification(error: unknown): void {
    const text = errorText(error, this._translatePipe);
    // A frame later, so that it takes the place of the general words with which `Sending` tells the
    // failure of a page that the user has left.
    requestAnimationFrame(() =>
      isUnanswered(error)
        ? this._messageService.tellFailure(error)
        : this._messageService.tellText(text, { isFailure: true }),
    );
  }

  /** Tells a failure, and passes it on. */
  linkErrorHandler<T>(): MonoTypeOperatorFunction<T> {
    return tap({ error: (error: unknown) => this.errorNotification(error) });
  }

  private _closeTimeslot(): void {
    const isAddressed = this._location.path().startsWith(`/${TimelineRoutePaths.timelineDetail}`);
    if (this._shown() && isAddressed && !this._router.currentNavigation()) {
      this._location.replaceState(`/${TimelineRoutePaths.timeline}`);
    }
    this._edited.set(null);
    this._shown.set(null);
    this._userList.set(null);
  }

  private _openBooking(): void {
    const address = `/${TimelineRoutePaths.bookingCreate}`;
    if (!this._router.currentNavigation() && this._router.url !== address) {
      // The overview would be left without its controls when the page can't be fetched.
      this._router.navigateByUrl(address).catch(() => {
        this.state = TimelineOverviewState.default;
        this._messageService.tellProblem();
      });
    }
  }
}
