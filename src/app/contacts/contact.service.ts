import { inject, Service } from '@angular/core';
import { BehaviorSubject, Observable, Subject } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { ApiService } from '@core/server/api.service';
import { ContactRecord } from './contact.model';

/** Knows the colleagues, and carries the wish to see one of them. */
@Service()
export class ContactService {
  private readonly _apiService = inject(ApiService);

  /** The id of the user whose profile is to be shown; null closes it. */
  readonly contactDetailOverlay$ = new Subject<number | null>();

  private readonly _details = new Map<number, BehaviorSubject<ContactRecord | null>>();

  constructor() {
    inject(AuthService).logout$.subscribe(() => this._details.clear());
  }

  /** The full record of a user: what is known at once, null at first, then what the server says. */
  contactDetail$(id: number, refresh = false): Observable<ContactRecord | null> {
    let detail$ = this._details.get(id);
    if (!detail$) {
      detail$ = new BehaviorSubject<ContactRecord | null>(null);
      this._details.set(id, detail$);
    }
    if (refresh || !detail$.value) {
      this._apiService.get$<ContactRecord>(`/users/contacts/${id}`).subscribe({
        next: (contact) => detail$.next(contact),
        error: () => undefined,
      });
    }
    return detail$;
  }
}
