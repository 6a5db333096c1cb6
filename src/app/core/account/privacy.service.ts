import { inject, Service } from '@angular/core';
import { BehaviorSubject, Observable, tap } from 'rxjs';

import { ApiService } from '../server/api.service';
import { PrivacyPolicy } from './account.model';
import { AuthService } from './auth.service';

/** Reads the company's privacy policies and keeps the user's answers to them. */
@Service()
export class PrivacyService {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);

  /** Each true asks the user to answer the open policies, unless they are shown already. */
  readonly privacyAgreementNeeded$ = new BehaviorSubject(false);

  get privacyAgreementNeeded(): boolean {
    return this.privacyAgreementNeeded$.value;
  }

  set privacyAgreementNeeded(isNeeded: boolean) {
    this.privacyAgreementNeeded$.next(isNeeded);
  }

  get privacyPolicies$(): Observable<readonly PrivacyPolicy[]> {
    return this._apiService.get$('/privacy');
  }

  agreePolicy$(
    { token }: PrivacyPolicy,
    answer: { readonly agreement: boolean },
  ): Observable<unknown> {
    return this._apiService
      .post$(`/privacy/${encodeURIComponent(token)}/agree_or_disagree/`, answer)
      .pipe(
        tap(() => {
          if (answer.agreement) {
            // What the server refused until now is loaded as after a login.
            this._authService.login$.next(true);
          }
        }),
      );
  }
}
