import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, interval, merge, Subject } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { publishRecords } from '@core/records';
import { ApiService } from '@core/server/api.service';
import { untilAnswered } from '@core/server/until-answered';
import { ChannelContextPermissions, NEWS_REFRESH_INTERVAL } from '../news.model';

/** Knows what the user may do in each channel. */
@Service()
export class ChannelPermissionService {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);

  readonly permissions$ = new BehaviorSubject<readonly ChannelContextPermissions[]>([]);

  private readonly _updateRequested$ = new Subject<void>();

  constructor() {
    this._authService.login$.subscribe(() => this.updatePermissions());
    this._authService.logout$.subscribe(() => this.permissions$.next([]));
    this.updatePermissions();
    interval(NEWS_REFRESH_INTERVAL)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._authService.is_logged_in && this.updatePermissions());
  }

  updatePermissions(): void {
    this._updateRequested$.next();
    this._apiService
      .get$<readonly ChannelContextPermissions[]>('/news/channels/channel_context_permissions')
      .pipe(
        untilAnswered(merge(this._updateRequested$, this._authService.logout$)),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe((permissions) => publishRecords(this.permissions$, permissions));
  }
}
