import { inject } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { publishRecords } from '@core/records';
import { ApiService } from '@core/server/api.service';
import { PersistanceService } from '@core/storage/persistance.service';
import { TitledRecord } from '../contact.model';

/** One of the small lists by which the directory is divided. It outlives a restart. */
export abstract class DirectoryList {
  private readonly _apiService = inject(ApiService);
  private readonly _persistanceService = inject(PersistanceService);

  /** Null while it was never received. */
  protected readonly list$: BehaviorSubject<readonly TitledRecord[] | null>;

  protected constructor(private readonly _name: string) {
    this.list$ = new BehaviorSubject(this._persistanceService.get<readonly TitledRecord[]>(_name));
    const { login$, logout$ } = inject(AuthService);
    login$.subscribe(() => this.update());
    logout$.subscribe(() => this.list$.next(null));
    this.update();
  }

  update(): void {
    this._apiService.get$<readonly TitledRecord[] | null>(`/users/${this._name}`).subscribe({
      next: (records) => {
        this._persistanceService.set(this._name, records);
        publishRecords(this.list$, records ?? []);
      },
      // The stored list will do.
      error: () => undefined,
    });
  }
}
