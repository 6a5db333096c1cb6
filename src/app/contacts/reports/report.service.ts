/*
 * Keeps the server's lists of reports and blocks in two BehaviorSubjects. The account drives the
 * loading: each value of account$ ends the former timer and, where reporting is allowed, starts
 * one that loads both lists at once and then every minute. Reporting, blocking and unblocking
 * adjust the lists from the reply, without waiting for the timer.
 */
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  EMPTY,
  interval,
  Observable,
  skip,
  startWith,
  Subject,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';

import { ProfileService } from '@core/account/profile.service';
import { publishRecords } from '@core/records';
import { acceptGone } from '@core/server/accept-gone';
import { ApiService } from '@core/server/api.service';
import { expectReply } from '@core/server/expect-reply';
import { BlockedUserRecord, ReportData, ReportRecord, ReportReply } from './report.model';

const REFRESH_INTERVAL = 60_000;

/** Holds what the user has reported and whom they block. */
@Service()
export class ReportService {
  private readonly _apiService = inject(ApiService);

  /** Whether this user may report and block at all. */
  readonly isEnabled$ = new BehaviorSubject(false);
  readonly reports$ = new BehaviorSubject<readonly ReportRecord[]>([]);
  readonly blockedUsers$ = new BehaviorSubject<readonly BlockedUserRecord[]>([]);
  /** On these two, the lists of what others wrote are loaded again. */
  readonly userBlock$ = new Subject<BlockedUserRecord>();
  readonly userBlockRemove$ = new Subject<BlockedUserRecord>();

  constructor() {
    inject(ProfileService)
      .account$.pipe(
        switchMap((account) => {
          // Empties what belonged to the former user. Emitting here also ends a refresh still
          // under way, whose reply would otherwise fill the lists again.
          if (!account) {
            this.reports$.next([]);
            this.blockedUsers$.next([]);
          }
          if (account?.is_report_content_option === undefined) {
            return EMPTY;
          }
          // Has to come before the timer starts, since _refresh() sends nothing while isEnabled is
          // false. startWith(0) makes the first load immediate instead of a minute late.
          this.isEnabled$.next(account.is_report_content_option);
          return this.isEnabled ? interval(REFRESH_INTERVAL).pipe(startWith(0)) : EMPTY;
        }),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.updateReports();
        this.updateBlockedUsers();
      });
  }

  get isEnabled(): boolean {
    return this.isEnabled$.value;
  }

  get reports(): readonly ReportRecord[] {
    return this.reports$.value;
  }

  updateReports(): void {
    this._refresh('/reports', this.reports$);
  }

  updateBlockedUsers(): void {
    this._refresh('/reports/user_block', this.blockedUsers$);
  }

  /** Reports the object, or withdraws its report; the reply says which. */
  reportSubmit$({ object_id, object_type }: ReportData): Observable<ReportReply> {
    return this._apiService
      .post$<ReportReply>('/reports', { id: object_id, type: object_type })
      .pipe(
        tap({
          next: ({ report, additional }) => {
            if (report && additional) {
              // Taking the id out first keeps a report from standing twice. With reports 4 and 6,
              // a reply 'reported' for 6 leaves 4 and 6, and 'report_removed' for 6 leaves 4.
              const others = this.reports.filter(({ id }) => id !== report.id);
              this.reports$.next(additional === 'reported' ? [...others, report] : others);
            }
          },
          // If it did arrive, a second try would take the report back.
          error: () => this.updateReports(),
        }),
      );
  }

  blockUserSubmit$({ user }: ReportData): Observable<BlockedUserRecord> {
    return this._apiService.post$('/reports/user_block', { block_user: user?.id }).pipe(
      expectReply(isBlock),
      tap((block) => {
        // Announced even when the block is already listed; the check below only keeps its id from
        // being added twice.
        this.userBlock$.next(block);
        const blocks = this.blockedUsers$.value;
        if (!blocks.some(({ id }) => id === block.id)) {
          this.blockedUsers$.next([...blocks, block]);
        }
      }),
    );
  }

  blockUserRemoveSubmit$(block: BlockedUserRecord): Observable<unknown> {
    return this._apiService.delete$(`/reports/user_block/${block.id}`).pipe(
      acceptGone(),
      tap(() => {
        const blocks = this.blockedUsers$.value;
        // Lifting the same block twice is announced once, as the second time it is no longer
        // listed. The list changes first, so listeners of userBlockRemove$ already find it without
        // the block.
        if (blocks.some(({ id }) => id === block.id)) {
          this.blockedUsers$.next(blocks.filter(({ id }) => id !== block.id));
          this.userBlockRemove$.next(block);
        }
      }),
    );
  }

  /**
   * A BehaviorSubject repeats its current value on subscription; without skip(1) that would end
   * the request before it is answered. A later value, such as a report just added, drops the
   * pending reply. A null reply counts as an empty list.
   */
  private _refresh<T>(path: string, list$: BehaviorSubject<readonly T[]>): void {
    if (this.isEnabled) {
      this._apiService
        .get$<readonly T[] | null>(path)
        // What the user has changed since is newer.
        .pipe(takeUntil(list$.pipe(skip(1))))
        .subscribe({
          next: (records) => publishRecords(list$, records ?? []),
          // The timer asks again.
          error: () => undefined,
        });
    }
  }
}

/**
 * Tests for block_user_info alone; null, undefined or an object without it gives false.
 */
function isBlock(reply: unknown): reply is BlockedUserRecord {
  return !!(reply as Partial<BlockedUserRecord> | null)?.block_user_info;
}
