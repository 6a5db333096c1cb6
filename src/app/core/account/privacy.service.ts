import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { BehaviorSubject, filter, Observable, tap } from 'rxjs';

import { RoutePaths } from '../route-paths';
import { ApiService } from '../server/api.service';
import { PrivacyPolicy } from './account.model';
import { AuthService } from './auth.service';

/** Reads the company's privacy policies and keeps the user's answers to them. */
@Service()
export class PrivacyService {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _router = inject(Router);

  /** Each true leads to the page on which the open policies are answered. */
  readonly privacyAgreementNeeded$ = new BehaviorSubject(false);

  constructor() {
    this.privacyAgreementNeeded$
      .pipe(filter(Boolean))
      .subscribe(() => this._router.navigateByUrl(`/${RoutePaths.privacyAgreements}`));
  }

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
