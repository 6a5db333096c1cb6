import {
  computed,
  DestroyRef,
  inject,
  Injector,
  runInInjectionContext,
  Service,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  distinctUntilChanged,
  EMPTY,
  filter,
  interval,
  merge,
  Observable,
  Subject,
  Subscription,
  tap,
} from 'rxjs';

import { AttachmentPickerService } from '@attachments/picker/attachment-picker.service';
import { AuthService } from '@core/account/auth.service';
import { DeviceService } from '@core/bridge/device/device.service';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { NavigationService } from '@core/navigation/navigation.service';
import { patchRecords, publishRecords } from '@core/records';
import { ApiService } from '@core/server/api.service';
import { expectReply, isRecord } from '@core/server/expect-reply';
import { orFind, orGone } from '@core/server/or-find';
import { isUnanswered } from '@core/server/unanswered';
import { ComponentLoader } from '@shell/frame/features/feature.model';
import { FeatureService } from '@shell/frame/features/feature.service';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { SendingQueue } from '@shell/page/sending-queue';
import {
  Poll,
  PollAnalyzeOverview,
  PollExportData,
  PollPublishingData,
  PollReminderData,
  PollSettings,
  PollTitleTranslation,
} from '../poll.model';
import '../poll.texts';
import { POLLS_FEATURE } from '../polls.module';
import { getPollsNavigationBadge } from './poll-state';

const POLLS_ENDPOINT = '/polls/polls/';
const REFRESH_INTERVAL = 30_000;

/** Holds the user's polls and keeps them and the badge current. */
@Service()
export class PollService {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _deviceService = inject(DeviceService);
  private readonly _featureService = inject(FeatureService);
  private readonly _historyService = inject(HistoryRoutingService);
  private readonly _injector = inject(Injector);
  private readonly _navigationService = inject(NavigationService);
  private readonly _pickerService = inject(AttachmentPickerService);
  private readonly _translationService = inject(DynamicTranslationService);

  /** Null until the first load. */
  readonly polls$ = new BehaviorSubject<readonly Poll[] | null>(null);
  /** Whether the last load of the list failed. */
  readonly isFailed$ = new BehaviorSubject(false);
  readonly pollTranslationTitles$ = new BehaviorSubject<readonly PollTitleTranslation[]>([]);
  /** A poll that the user has published or taken back; the panel may be closed by then. */
  readonly publicationChanged$ = new Subject<Poll>();
  /** The language into which the pages of the open poll are translated. */
  readonly translationActive = signal<string | null>(null);

  private readonly _pageChanges = new Map<number, SendingQueue>();
  private readonly _isAutomated = toSignal(this._translationService.isAutomatedTranslationActive$);
  private readonly _language = toSignal(this._translationService.automatedTranslationLanguage$);
  /** The language into which the titles of the list are translated. */
  readonly titleLanguage = computed(() => (this._isAutomated() && this._language()) || null);
  private readonly _titleList = toSignal(this.pollTranslationTitles$, { requireSync: true });
  private readonly _titles = computed(
    () => new Map(this._titleList().map(({ id, title }) => [id, title])),
  );

  private _isInitialized = false;
  private _loading = Subscription.EMPTY;
  private _translating = Subscription.EMPTY;

  /** Takes the component in which the user chooses polls to attach. */
  init(attachmentPicker: ComponentLoader): void {
    if (this._isInitialized) {
      return;
    }
    this._isInitialized = true;
    this._pickerService.register('poll', attachmentPicker, POLLS_FEATURE);
    this.polls$.subscribe(() => this._showBadge());
    this._authService.logout$.subscribe(() => {
      this.polls$.next(null);
      this.isFailed$.next(false);
      this.pollTranslationTitles$.next([]);
      this._pageChanges.clear();
    });
    this._translationService.automatedTranslationLanguage$
      .pipe(distinctUntilChanged())
      .subscribe(() => {
        this._translating.unsubscribe();
        this.pollTranslationTitles$.next([]);
        if (this.polls$.value) {
          this._updateTitles();
        }
      });
    const resume$ = this._deviceService.resume$.pipe(filter(Boolean));
    merge(this._authService.login$, resume$, interval(REFRESH_INTERVAL))
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe(() => this.updatePolls());
    this.updatePolls();
  }

  /** A load that is under way will do, unless something has changed since it began. */
  updatePolls({ isOutdated = false } = {}): void {
    const isOffered = this._authService.is_logged_in && this._featureService.isOn(POLLS_FEATURE);
    if (!isOffered || (!this._loading.closed && !isOutdated)) {
      return;
    }
    this._loading.unsubscribe();
    this.isFailed$.next(false);
    this._updateTitles();
    this._loading = this._apiService.get$<readonly Poll[] | null>(POLLS_ENDPOINT).subscribe({
      next: (polls) => {
        if (polls) {
          publishRecords(this.polls$, polls);
        }
        // Also when nothing has changed: the item may have come into the navigation only now.
        this._showBadge();
      },
      error: () => this.isFailed$.next(true),
    });
  }

  /** The machine's title, while the user has everything translated; it follows as a signal does. */
  getTranslatedTitle({ id }: Poll): string | undefined {
    return this.titleLanguage() ? this._titles().get(id) : undefined;
  }

  poll$(id: number): Observable<Poll> {
    return this._keep$(this._apiService.get$(`${POLLS_ENDPOINT}${id}`));
  }

  pollTranslationTitle$(id: number, language: string): Observable<PollTitleTranslation> {
    return this._apiService.get$(`${POLLS_ENDPOINT}${id}/translate`, { language });
  }

  pollCreate$(settings: PollSettings): Observable<Poll> {
    return this._add$(this._apiService.post$(POLLS_ENDPOINT, settings));
  }

  pollDublicate$(body: { title: string; poll_id: number }): Observable<Poll> {
    return this._add$(this._apiService.post$(`${POLLS_ENDPOINT}dublicate`, body));
  }

  pollUpdate$(settings: PollSettings): Observable<Poll> {
    return this._keep$(this._apiService.put$(`${POLLS_ENDPOINT}${settings.id}`, settings));
  }

  pollDelete$(id: number): Observable<unknown> {
    return this._apiService.delete$(`${POLLS_ENDPOINT}${id}`).pipe(
      orGone(this._apiService.get$(`${POLLS_ENDPOINT}${id}`)),
      tap(() => {
        this._change((polls) => polls.filter((poll) => poll.id !== id));
        for (const page of ['analyze', 'detail', 'edit', 'edit_pages']) {
          this._historyService.addHistoryIgnoreRoute(`/polls/${page}/${id}`);
        }
      }),
    );
  }

  pollClearParticipants$(id: number): Observable<Poll> {
    return this._keep$(this._apiService.delete$(`${POLLS_ENDPOINT}${id}/participants`));
  }

  /** Without data the poll comes out at once. What has to wait isn't sent once `isWanted` says no. */
  publish$(
    { id }: Poll,
    data: PollPublishingData | null = null,
    isWanted = () => true,
  ): Observable<Poll> {
    const isDone = (poll: Poll) => (data ? isPublishedBy(poll, data) : poll.is_published);
    const published$ = this._announce$(
      // The HTTP client sends no body at all for null.
      this._apiService.post$(`${POLLS_ENDPOINT}${id}/publish`, data ?? 'null'),
      this._pollIf$(id, isDone),
    );
    return this.pageChanges(id).afterAll$(published$, isWanted);
  }

  /**
   * Takes the changes to the pages of a poll. They go out in their order, because the reply to one knows
   * nothing of the next, and publishing the poll waits for them.
   */
  pageChanges(pollId: number): SendingQueue {
    const queue =
      this._pageChanges.get(pollId) ??
      runInInjectionContext(this._injector, () => new SendingQueue());
    this._pageChanges.set(pollId, queue);
    return queue;
  }

  unpublish$({ id }: Poll): Observable<Poll> {
    return this._announce$(
      this._apiService.post$(`${POLLS_ENDPOINT}${id}/unpublish`, {}),
      this._pollIf$(id, ({ publishing_date }) => !publishing_date),
    );
  }

  pollComplete$({ id }: Poll): Observable<Poll> {
    return this._keep$(
      this._apiService.post$(`${POLLS_ENDPOINT}${id}/complete`, {}),
      this._pollIf$(id, ({ is_completed }) => is_completed),
    );
  }

  pollUncomplete$({ id }: Poll): Observable<Poll> {
    return this._keep$(
      this._apiService.put$(`${POLLS_ENDPOINT}${id}/uncomplete`, {}),
      this._pollIf$(id, ({ is_completed }) => !is_completed),
    );
  }

  pollHide$(id: number, hidden = true): Observable<Pick<Poll, 'is_hidden'>> {
    return this._apiService
      .put$<Pick<Poll, 'is_hidden'>>(`${POLLS_ENDPOINT}${id}/toggle_hide`, { is_hidden: hidden })
      .pipe(
        orFind<Pick<Poll, 'is_hidden'>>(this._pollIf$(id, (poll) => poll.is_hidden === hidden)),
        tap(({ is_hidden }) => this._change((polls) => patchRecords(polls, [{ id, is_hidden }]))),
      );
  }

  pollAnalyzeOverview$(id: number): Observable<PollAnalyzeOverview> {
    return this._apiService.get$(`${POLLS_ENDPOINT}${id}/analyze_overview`);
  }

  pollExportData$(id: number): Observable<PollExportData> {
    return this._apiService.get$(`${POLLS_ENDPOINT}${id}/export_token_data`);
  }

  pollRemind$(id: number, data: PollReminderData): Observable<unknown> {
    return this._apiService.post$(`${POLLS_ENDPOINT}${id}/remind`, data);
  }

  /** For a request without an answer: delivers the poll if it is as the request wanted it. */
  private _pollIf$(id: number, isDone: (poll: Poll) => boolean): Observable<Poll> {
    return this._apiService.get$<Poll>(`${POLLS_ENDPOINT}${id}`).pipe(filter(isDone));
  }

  /** A poll that is not in the list, as one opened by a link, stays out of it. */
  private _keep$(poll$: Observable<Poll>, found$: Observable<Poll> = EMPTY): Observable<Poll> {
    return poll$.pipe(
      expectReply(isRecord<Poll>),
      orFind(found$),
      tap((poll) => this._change((polls) => patchRecords(polls, [poll]))),
    );
  }

  private _announce$(poll$: Observable<Poll>, found$: Observable<Poll>): Observable<Poll> {
    return this._keep$(poll$, found$).pipe(tap((poll) => this.publicationChanged$.next(poll)));
  }

  /** The list shows the new poll, also when no answer came. */
  private _add$(poll$: Observable<unknown>): Observable<Poll> {
    const update = () => this.updatePolls({ isOutdated: true });
    return poll$.pipe(
      expectReply(isRecord<Poll>),
      tap({ next: update, error: (error) => isUnanswered(error) && update() }),
    );
  }

  private _change(change: (polls: readonly Poll[]) => readonly Poll[]): void {
    const held = this.polls$.value;
    const polls = held && change(held);
    if (polls === held) {
      return;
    }
    this.polls$.next(polls);
    // The load that is under way began before the change, and its reply would undo it in the list.
    if (!this._loading.closed) {
      this.updatePolls({ isOutdated: true });
    }
  }

  private _updateTitles(): void {
    const language = this._translationService.automatedTranslationLanguage;
    if (!language || !this._translationService.isAutomatedTranslationActive) {
      return;
    }
    this._translating.unsubscribe();
    this._translating = this._apiService
      .get$<readonly PollTitleTranslation[] | null>(`${POLLS_ENDPOINT}translate/`, {
        language,
        ignore_preferred: '1',
      })
      .subscribe({
        next: (titles) => {
          const all = [...this.pollTranslationTitles$.value, ...(titles ?? [])];
          const newest = new Map(all.map((title) => [title.id, title]));
          publishRecords(this.pollTranslationTitles$, [...newest.values()]);
        },
        // The titles stay as they were written.
        error: () => undefined,
      });
  }

  private _showBadge(): void {
    const count = getPollsNavigationBadge(this.polls$.value);
    this._navigationService.addCount('zentory_poll', count, true);
  }
}

function isPublishedBy(poll: Poll, data: PollPublishingData): boolean {
  const fields = ['closing_date', 'publishing_date', 'publishing_date_until'] as const;
  const timeOf = (date: string | null) => (date ? Date.parse(date) : null);
  return (
    fields.every((field) => timeOf(poll[field]) === timeOf(data[field])) &&
    poll.is_uncompletable === data.is_uncompletable
  );
}
