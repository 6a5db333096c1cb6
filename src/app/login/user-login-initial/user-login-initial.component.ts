/*
 * Asks a new user for what the account still lacks, one step at a time, and then opens the start
 * page. The step is held in a signal: it begins with the password, jumps to the address for an
 * account that has logged in before, and moves on when a request succeeds or there is nothing to
 * send. Password, address and photo share one sending object, so a submit during a running request
 * is ignored. Reaching the last step fetches the account afresh, and the start page waits for that
 * answer.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import {
  catchError,
  delay,
  EMPTY,
  finalize,
  map,
  of,
  shareReplay,
  Subject,
  switchMap,
  tap,
  throwError,
  timeout,
} from 'rxjs';

import { ImageService } from '@attachments/image.service';
import { Account, ApiErrorBody } from '@core/account/account.model';
import { loadAccount$ } from '@core/account/load-account';
import { PrivacyService } from '@core/account/privacy.service';
import { ProfileService } from '@core/account/profile.service';
import '@core/i18n/texts/core.texts';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ChangeOnce } from '@core/server/change-once';
import { UnansweredError } from '@core/server/unanswered';
import { takeFiles } from '@shell/inputs/files/take-files';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { holdPage } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { ContentWrapperComponent } from '@shell/widgets/layout/content-wrapper.component';
import { ProfileImageComponent } from '@shell/widgets/people/profile-image/profile-image.component';
import { SpinnerComponent } from '@shell/widgets/status/spinner/spinner.component';

const START_DELAY = 250;
/** Milliseconds for finding out whether a password holds. */
const LOOK_TIME = 10_000;
const NO_PHOTO = 'assets/images/profile_photo.svg';

type Step = 'password' | 'email' | 'photo' | 'final';

/**
 * Texts to show at the fields, null where there is none. The object is replaced as a whole, so a
 * text from an earlier try can't linger.
 */
interface Errors {
  readonly password?: string | null;
  readonly password_confirmation?: string | null;
  /** Concerns both passwords. */
  readonly general?: string | null;
  readonly email?: string | null;
}

/** Leads a newcomer through the first login: an own password, the e-mail address, a photo. */
@Component({
  selector: 'zen-base-user-login-initial',
  imports: [
    ContentWrapperComponent,
    FormsModule,
    ProfileImageComponent,
    ProgressButtonComponent,
    SpinnerComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './user-login-initial.component.html',
  styleUrl: './user-login-initial.component.scss',
})
export class UserLoginInitialComponent {
  private readonly _imageService = inject(ImageService);
  private readonly _messageService = inject(MessageService);
  private readonly _profileService = inject(ProfileService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  protected readonly state = signal<Step>('password');
  protected readonly account = signal<Account | null>(null);
  protected readonly privacyChecked = signal(false);
  protected readonly sending = new Sending();
  protected readonly errors = signal<Errors>({});

  protected readonly password = signal('');
  protected readonly passwordConfirmation = signal('');
  /** The password that stands there may hold already, so no other one can be typed. */
  protected readonly isPasswordDoubtful = signal(false);
  protected readonly email = signal('');
  /** The file that was picked, with what the server made of it to be shown. */
  protected readonly photo = signal<{ readonly file: File; readonly preview: string } | null>(null);
  protected readonly imageLoading = signal(false);
  /**
   * A picked photo wins over the rest. Without one, null stands for the account's own picture, and
   * the placeholder is used if the account has none or isn't loaded yet.
   */
  protected readonly photoShown = computed(
    () => this.photo()?.preview ?? (this.account()?.profile_image_url ? null : NO_PHOTO),
  );
  protected readonly stepEnter = SharedAnimations.fadeInOutDelayed.enter;
  protected readonly stepLeave = SharedAnimations.fadeInOut.leave;

  /** After a success, the server refuses a second try, since that lacks the current password. */
  private readonly _passwordChange = new ChangeOnce<unknown>();
  private readonly _photoPicked$ = new Subject<File>();
  /** The account with all that the steps have changed. */
  private readonly _newAccount$ = loadAccount$(this._profileService, { isFresh: true }).pipe(
    takeUntilDestroyed(),
    shareReplay(1),
  );

  constructor() {
    holdPage(this.sending.isBusy);
    // The steps stay locked until this has an answer. An error becomes a value before the delay,
    // which holds back values but not errors: status 500 gives true after 250 ms, 412 gives false.
    inject(PrivacyService)
      .privacyPolicies$.pipe(
        map(() => true),
        // With 412 the policies come first, on a page of their own.
        catchError(({ status }: HttpErrorResponse) => of(status !== 412)),
        delay(START_DELAY),
        takeUntilDestroyed(),
      )
      .subscribe((isChecked) => this.privacyChecked.set(isChecked));
    loadAccount$(this._profileService)
      .pipe(takeUntilDestroyed())
      .subscribe((account) => this._start(account));
    // A newer pick cancels the preview of the one before, so a slow answer can't replace a later
    // choice.
    this._photoPicked$
      .pipe(
        switchMap((file) => this._preview$(file)),
        takeUntilDestroyed(),
      )
      .subscribe((photo) => this.photo.set(photo));
  }

  protected submit(event?: Event): void {
    event?.preventDefault();
    if (this.sending.isBusy()) {
      return;
    }
    if (this.state() === 'password') {
      this._submitPassword();
    } else {
      this._submitEmail();
    }
  }

  protected setPhoto(picker: HTMLInputElement): void {
    const [file] = takeFiles(picker);
    // Without a file, the photo picked earlier stays.
    if (file) {
      this._photoPicked$.next(file);
    }
  }

  protected submitPhoto(): void {
    if (this.sending.isBusy()) {
      return;
    }
    // File and preview are set together, so what is sent is the photo on show, even while a newer
    // pick still waits for its preview.
    const file = this.photo()?.file;
    if (!file) {
      this._setState('final');
      return;
    }
    const form = new FormData();
    form.append('image', file, file.name);
    this.sending.send(this._profileService.setProfileImageByFile$(form), {
      done: (account) => {
        this.account.set(account);
        this._setState('final');
      },
    });
  }

  /** Waits for the new account: with the old one, the start page would lead back here. */
  protected openStartPage(): void {
    this.sending.send(
      this._newAccount$.pipe(
        switchMap(() => this._router.navigateByUrl('/', { replaceUrl: true })),
      ),
    );
  }

  /**
   * Someone who has logged in before is sent to the address even if the account has one, and finds
   * it filled in. Others stay at the password.
   */
  private _start(account: Account): void {
    this.account.set(account);
    this.email.set(account.email ?? '');
    if (account.is_ever_logged_in) {
      this._setState('email');
    }
  }

  private _setState(state: Step): void {
    this.errors.set({});
    this.state.set(state);
    if (state === 'final') {
      // Begins to fetch the account before the button is pressed. It must not start sooner, as the
      // replayed answer would lack what later steps change.
      this._newAccount$.subscribe();
    }
  }

  private _submitPassword(): void {
    // The second way to learn how a password change ended: the account is loaded anew and passed
    // on if it counts as logged in, otherwise null. An account that arrives clears the doubt
    // either way; a timeout or an error leaves it, and the password stays locked.
    const changed$ = loadAccount$(this._profileService, { isFresh: true }).pipe(
      timeout({ first: LOOK_TIME, with: () => throwError(() => new UnansweredError({})) }),
      tap({
        subscribe: () => this.isPasswordDoubtful.set(true),
        next: () => this.isPasswordDoubtful.set(false),
      }),
      map((account) => (account.is_ever_logged_in ? account : null)),
    );
    const change$ = this._profileService.setPassword$({
      // As the login page does it, or nobody could sign in with a blank at the end.
      password: this.password().trim(),
      password_confirmation: this.passwordConfirmation().trim(),
    });
    this.sending.send(this._passwordChange.send$('password', change$, changed$), {
      // An address that is known already is not asked for here: with an address but no picture,
      // the photo comes next.
      done: () => this._setState(this.account()?.email ? this._stepAfterEmail() : 'email'),
      failed: (failure) => {
        const text = (field: string) => this._errorText('change_password', field, failure.error);
        this._showErrors(failure, {
          password: text('password'),
          password_confirmation: text('password_confirmation'),
          general: text('non_field_errors'),
        });
      },
    });
  }

  private _submitEmail(): void {
    const email = this.email();
    const request$ = this._profileService.setUserEmail$(email);
    // The address is optional, so the next step shows at once. The empty value is still sent, and
    // the empty error handler keeps a failure from surfacing as an unhandled error.
    if (!email) {
      this._setState(this._stepAfterEmail());
      request$.subscribe({ error: () => undefined });
      return;
    }
    this.sending.send(request$, {
      done: () => this._setState(this._stepAfterEmail()),
      failed: (failure) =>
        this._showErrors(failure, {
          email: this._errorText('update_mail', 'email', failure.error),
        }),
    });
  }

  /** A failure that no field explains is told all the same. */
  private _showErrors(failure: HttpErrorResponse, errors: Errors): void {
    this.errors.set(errors);
    // Null texts don't count, so a failure whose codes gave no text at all goes to the message
    // service.
    if (!Object.values(errors).some(Boolean)) {
      this._messageService.tellFailure(failure);
    }
  }

  /**
   * Looks at the picture alone, so callers must have settled the address before. An empty picture
   * URL counts as none.
   */
  private _stepAfterEmail(): Step {
    return this.account()?.profile_image_url ? 'final' : 'photo';
  }

  /**
   * Takes the first error of the field only. A body like { email: [{ code: 'invalid' }] } with the
   * prefix 'update_mail' leads to the key 'update_mail.invalid'.
   */
  private _errorText(prefix: string, field: string, body: unknown): string | null {
    const code = (body as ApiErrorBody | null)?.[field]?.[0]?.code;
    return this._translatePipe.find(`${prefix}.${code}`, 'settings');
  }

  private _preview$(file: File) {
    // When a pick replaces another, the older preview is ended first and resets this flag, so
    // setting it here comes last and holds.
    this.imageLoading.set(true);
    return this._imageService.imagePreview$(file).pipe(
      map(({ image }) => ({ file, preview: image })),
      catchError(() => {
        this._messageService.tellProblem();
        return EMPTY;
      }),
      finalize(() => this.imageLoading.set(false)),
    );
  }
}
