/*
 * Holds the account and the absences of the user, and passes requests about them to ApiService. A
 * login, whether found at the start or announced by login$, leads to update(), which loads the
 * account, stores it, publishes it on account$ and applies its language. The stored copy serves
 * the time before the server answers, while account$ carries what the server has sent. A logout
 * empties both subjects and ends a load that is under way. Saving the profile ends such a load
 * too, so that an older answer can't overwrite the newer one.
 */
import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject, Observable, Subject, switchMap, takeUntil, tap, timer } from 'rxjs';

import { isLanguage } from '../i18n/texts.model';
import { TranslateService } from '../i18n/translate.service';
import { patchRecords } from '../records';
import { acceptGone } from '../server/accept-gone';
import { ApiService } from '../server/api.service';
import { expectReply } from '../server/expect-reply';
import { untilAnswered } from '../server/until-answered';
import { EnvironmentService } from '../settings/environment.service';
import { PersistanceService } from '../storage/persistance.service';
import {
  Absence,
  Account,
  PasswordChange,
  PushException,
  PushExceptionRequest,
  RecoveryRequest,
} from './account.model';
import { AuthService } from './auth.service';

const UPDATE_DELAY = 150;

/** Keeps the user's own account, and sends every request about it. */
@Service()
export class ProfileService {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _environment = inject(EnvironmentService).settings;
  private readonly _persistanceService = inject(PersistanceService);
  private readonly _translateService = inject(TranslateService);

  /** The account as the server last gave it; null until then, and after a logout. */
  readonly account$ = new BehaviorSubject<Account | null>(null);
  /**
   * Empty until loadAbsences$ has run, so an empty list may also mean that nobody has asked yet.
   */
  readonly absences$ = new BehaviorSubject<readonly Absence[]>([]);

  /**
   * Signals a newer call of update() to the loads that are still running.
   */
  private readonly _updateRequested$ = new Subject<void>();
  private readonly _profileSaved$ = new Subject<void>();

  constructor() {
    if (this._authService.is_logged_in) {
      // The pages built before the account arrives would otherwise stay in the device's language.
      this.useLanguage(this.account);
      // login$ reports new logins only, so one that was stored earlier has to be picked up here.
      this.update();
    }
    // login$ also fires when the user agrees to a privacy policy, so the account may be loaded
    // again during the same login.
    this._authService.login$.subscribe(() => this.update());
    // The stored account needs no removal here, because AuthService clears the storage before it
    // emits logout$.
    this._authService.logout$.subscribe(() => {
      this.account$.next(null);
      this.absences$.next([]);
      this._translateService.use();
    });
  }

  /** The account as it was stored, also before the server has answered. */
  get account(): Account | null {
    // Read from the storage at each call. It can hold an account while account$ is still null, as
    // at a start with a stored login.
    return this._persistanceService.get<Account>('account');
  }

  set account(account: Account | null) {
    this._persistanceService.set('account', account);
  }

  get absences(): readonly Absence[] {
    return this.absences$.value;
  }

  /** The server may know languages that the app doesn't speak. */
  useLanguage(account: Account | null): void {
    // With no account, or with a language the app lacks, the present language stays.
    if (account && isLanguage(account.language)) {
      this._translateService.use(account.language);
    }
  }

  /** Loads the account anew, shortly after the call, and asks until it has come. */
  update(): void {
    // Sent before the new load subscribes. A Subject doesn't replay, so the signal reaches earlier
    // loads but not the one started below.
    this._updateRequested$.next();
    timer(UPDATE_DELAY)
      .pipe(
        switchMap(() => this._apiService.get$('/whoami')),
        expectReply(isAccount),
        untilAnswered(this._updateRequested$),
        takeUntil(this._authService.logout$),
        // The answer to a request from before a save still holds the old profile. It would be
        // shown, and the next save would send it to the server.
        takeUntil(this._profileSaved$),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe((account) => {
        this._publish(account);
        this.useLanguage(account);
      });
  }

  /**
   * A reply without a numeric id becomes an error before anything is published, so the account
   * held so far stays.
   */
  updateProfile$(form: FormData): Observable<Account> {
    return this._apiService
      .put$<Account>('/whoami', form, this._apiService.multipartHeaders())
      .pipe(
        expectReply(isAccount),
        tap((account) => {
          // Ends a load that began before the save. Its answer would otherwise replace the account
          // published next.
          this._profileSaved$.next();
          this._publish(account);
        }),
      );
  }

  /**
   * The reply goes to the caller only. The account kept here changes with the next update() or
   * updateProfile$.
   */
  setUserEmail$(email: string): Observable<unknown> {
    return this._apiService.put$('/whoami/set_email', { email });
  }

  /**
   * Goes to the hub if the settings name an address for it, otherwise to the app's own server.
   */
  requestUsername$(body: RecoveryRequest): Observable<unknown> {
    return this._recover$(this._environment.hubForgotAccountUrl, '/whoami/request_username', body);
  }

  requestPasswordReset$(body: RecoveryRequest): Observable<unknown> {
    return this._recover$(
      this._environment.hubForgotPasswordUrl,
      '/whoami/request_password_reset',
      body,
    );
  }

  requestNoEmailSupport$(body: Readonly<Record<string, unknown>>): Observable<unknown> {
    return this._apiService.post$('/whoami/request_no_email_support', body);
  }

  setPassword$(body: PasswordChange): Observable<unknown> {
    return this._apiService.put$('/whoami/set_password', body);
  }

  setProfileImage$(body: Readonly<Record<string, unknown>>): Observable<unknown> {
    return this._apiService.put$('/whoami/set_profile_image', body);
  }

  /** The form holds the picture in the field "image". */
  setProfileImageByFile$(form: FormData): Observable<Account> {
    // Nothing is published from this reply either, so a caller who wants the new picture in
    // account$ has to load the account again.
    return this._apiService.put$(
      '/whoami/set_profile_image_file',
      form,
      this._apiService.multipartHeaders(),
    );
  }

  pushExceptions$(): Observable<readonly PushException[]> {
    return this._apiService.get$('/whoami/push_exceptions');
  }

  pushExceptionsCreate$(
    exceptions: readonly PushExceptionRequest[],
  ): Observable<readonly PushException[]> {
    return this._apiService.post$('/whoami/push_exceptions', exceptions);
  }

  pushExceptionDelete$(id: number): Observable<unknown> {
    return this._apiService.delete$(`/whoami/push_exceptions/${id}`).pipe(acceptGone());
  }

  pushExceptionUpdate$(
    id: number,
    body: Pick<PushException, 'is_message_enabled'>,
  ): Observable<PushException> {
    return this._apiService.put$(`/whoami/push_exceptions/${id}`, body);
  }

  updateAbsences(): void {
    // The list stays as it is; the next visit of its page asks again.
    this.loadAbsences$().subscribe({ error: () => undefined });
  }

  /**
   * A reply of null counts as an empty list. A failure is passed to the caller and leaves the list
   * as it was.
   */
  loadAbsences$(): Observable<unknown> {
    return this._apiService
      .get$<readonly Absence[] | null>('/whoami/absences/')
      .pipe(tap((absences) => this.absences$.next(absences ?? [])));
  }

  /**
   * The new absence has no id yet, so the list is loaded again instead of being extended here. The
   * caller gets the reply without waiting for that, and a failed reload doesn't reach them.
   */
  absencesCreate$(body: Omit<Absence, 'id'>): Observable<unknown> {
    return this._apiService.post$('/whoami/absences/', body).pipe(tap(() => this.updateAbsences()));
  }

  /**
   * What is put into the list is the absence the server returned, not the one that was sent.
   */
  absenceUpdate$(absence: Absence): Observable<Absence> {
    return this._apiService
      .put$<Absence>(`/whoami/absences/${absence.id}`, absence)
      .pipe(tap((changed) => this._publishAbsences(patchRecords(this.absences, [changed]))));
  }

  /**
   * filter makes a new array, so the list is published even if the id was not in it.
   */
  absenceDelete$({ id }: Absence): Observable<unknown> {
    return this._apiService.delete$(`/whoami/absences/${id}`).pipe(
      acceptGone(),
      tap(() => this._publishAbsences(this.absences.filter((absence) => absence.id !== id))),
    );
  }

  private _publish(account: Account | null): void {
    // Stored first, so that a subscriber of account$ who reads the account property already finds
    // the new one.
    this.account = account;
    this.account$.next(account);
  }

  private _publishAbsences(absences: readonly Absence[]): void {
    // Compares the arrays themselves, not their contents. Whoever changes the list must therefore
    // pass a new array; one altered in place would not be published.
    if (absences !== this.absences) {
      this.absences$.next(absences);
    }
  }

  private _recover$(
    hubUrl: string | undefined,
    path: string,
    body: RecoveryRequest,
  ): Observable<unknown> {
    // An undefined or empty hub address falls back to the path, and the last argument is true just
    // when the hub address is used. Without hubForgotAccountUrl, for example, the request goes to
    // /whoami/request_username with false.
    return this._apiService.post$(hubUrl || path, body, undefined, !!hubUrl);
  }
}

/**
 * Looks at the id alone. Null, { detail: 'maintenance' } and an id given as text are refused,
 * while an id of 0 would pass.
 */
function isAccount(reply: unknown): reply is Account {
  return typeof (reply as Partial<Account> | null)?.id === 'number';
}
