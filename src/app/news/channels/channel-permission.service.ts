import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, interval } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { publishRecords } from '@core/records';
import { ApiService } from '@core/server/api.service';
import { ChannelContextPermissions, NEWS_REFRESH_INTERVAL } from '../news.model';

/** Knows what the user may do in each channel. */
@Service()
export class ChannelPermissionService {
  private readonly _apiService = inject(ApiService);

  readonly permissions$ = new BehaviorSubject<readonly ChannelContextPermissions[]>([]);

  constructor() {
    const authService = inject(AuthService);
    authService.logout$.subscribe(() => this.permissions$.next([]));
    this.updatePermissions();
    interval(NEWS_REFRESH_INTERVAL)
      .pipe(takeUntilDestroyed())
      .subscribe(() => authService.is_logged_in && this.updatePermissions());
  }

  updatePermissions(): void {
    this._apiService
      .get$<readonly ChannelContextPermissions[]>('/news/channels/channel_context_permissions')
      .subscribe({
        next: (permissions) => publishRecords(this.permissions$, permissions),
        // The next round asks again.
        error: () => undefined,
      });
  }
}
