/*
 * Leads through two steps, the name and then the password, and opens the home page once the login
 * is accepted and the account has loaded. With a hub, checkUsername first asks whether a company
 * must be chosen; the reply to auth may ask for one too. Both ways meet in _chooseClient, which
 * opens the overlay, and applyClientChoice stores the chosen id for the next auth. That id belongs
 * to the typed name, so another name or a step back clears it. Messages for the two fields are
 * kept together in errors.
 */
import { HttpErrorResponse, HttpResponse } from '@angular/common/http';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { Subscription, timer } from 'rxjs';

import { AuthService, ClientChoice, HubChoiceReply } from '@core/account/auth.service';
import { loadAccount$ } from '@core/account/load-account';
import { ProfileService } from '@core/account/profile.service';
import '@core/i18n/texts/core.texts';
import { isLanguage } from '@core/i18n/texts.model';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TranslateService } from '@core/i18n/translate.service';
import { RoutePaths } from '@core/route-paths';
import { escapeMarkup } from '@core/safety/escape-markup';
import { ModalOverlayDirective } from '@shell/frame/overlay/modal-overlay.directive';
import { PlainTextBoxComponent } from '@shell/inputs/text-box/plain-text-box.component';
import { LazyPart } from '@shell/page/lazy-part';
import { pageOverlay } from '@shell/page/page-overlay';
import { Sending } from '@shell/page/sending';
import { holdPage } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { ContentWrapperComponent } from '@shell/widgets/layout/content-wrapper.component';
import { LoginEnvironmentChooseComponent } from '../login-environment-choose.component';
import { LoginLanguageChooseComponent } from '../login-language-choose.component';

/**
 * In milliseconds; delays both the first display and the focus of a new text box.
 */
const STEP_DELAY = 250;
/** With these statuses, the server means the name or the password. */
const REFUSED = [400, 401, 403, 404];
/**
 * A real row with the id null. Applying it hands over an object, so applyClientChoice accepts it
 * and goes on without a company, whereas a missing row would be ignored.
 */
const NO_COMPANY: ClientChoice = { id: null, name: '---' };

/** Signs a user in: first the name, then the password; a hub may ask for the company. */
@Component({
  selector: 'zen-base-login',
  imports: [
    ContentWrapperComponent,
    LoginEnvironmentChooseComponent,
    LoginLanguageChooseComponent,
    ModalOverlayDirective,
    ProgressButtonComponent,
    RouterLink,
    PlainTextBoxComponent,
  ],
  templateUrl: './login.component.html',
  styleUrl: './login.component.scss',
})
export class LoginComponent {
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _profileService = inject(ProfileService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);
  private readonly _translateService = inject(TranslateService);

  private readonly _textBox = viewChild(PlainTextBoxComponent);

  protected readonly state = signal<'username' | 'password'>('username');
  protected readonly initialized = signal(false);
  protected readonly sending = new Sending();
  /** The login holds, and the account is on its way. */
  protected readonly isLeaving = signal(false);
  protected readonly errors = signal<{ readonly username?: string; readonly password?: string }>(
    {},
  );

  // Both stay as they are typed: a blank at the end may be one in the middle a moment later.
  protected readonly typedUsername = signal('');
  protected readonly password = signal('');
  /**
   * Checks and requests use this form: "carla " counts as "carla", and blanks alone count as no
   * name.
   */
  protected readonly username = computed(() => this.typedUsername().trim());
  protected readonly clientChoice = signal<readonly ClientChoice[] | null>(null);
  protected readonly clientChoosenId = signal<number | null>(null);
  /**
   * Gives the name for the chosen id, and a falsy value without an id or a matching row;
   * passwordTitle then leaves the company out.
   */
  protected readonly clientChoosen = computed(() => {
    const id = this.clientChoosenId();
    return id && this.clientChoice()?.find((client) => client.id === id)?.name;
  });

  protected readonly language = signal(this._translateService.systemLanguage);
  // Few need these two, so the first load goes without their select field.
  protected readonly languageChoice = new LazyPart(
    () => import('../login-language-choose.component'),
  );
  protected readonly environmentChoice = new LazyPart(
    () => import('../login-environment-choose.component'),
  );
  protected readonly overlay = pageOverlay<'language' | 'environment'>();

  protected readonly labels = computed(() => ({
    username: this._text('enter_username'),
    password: this._text('enter_password'),
    continue: this._text('continue'),
    back: this._text('back'),
    languageChange: this._text('language_change'),
    forgotAccount: this._text('forgot_account'),
    forgotPassword: this._text('forgot_password'),
  }));
  protected readonly passwordTitle = computed(() => {
    // The inserted values are escaped one by one, not the finished text, so that markup typed as a
    // name stays text while the translation keeps its own.
    const username = escapeMarkup(this.username());
    const client = this.clientChoosen();
    return client
      ? this._text('user_login.password_of_env', 'core', [username, escapeMarkup(client)])
      : this._text('user_login.password_of', 'core', [username]);
  });
  protected readonly accountForgotLink = `/${RoutePaths.userAccountForgot}`;
  protected readonly passwordForgotLink = `/${RoutePaths.userPasswordForgot}`;
  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    // Somebody who is logged in already needs no form and goes on to load the account.
    if (this._authService.is_logged_in) {
      this._homeRedirect();
    }
    // The reply belongs to the name that was sent.
    holdPage(() => this.state() === 'username' && this.sending.isBusy());
    // The server may refuse the login again before the account has come.
    this._authService.logout$.pipe(takeUntilDestroyed()).subscribe(() => this.isLeaving.set(false));
    // The delay counts from the first rendering, not from the creation of the component.
    afterNextRender(() => this._later(() => this.initialized.set(true)));
    // Each step has a text box of its own, which gets the focus when the step begins.
    effect((onCleanup) => {
      // Reading the query ties the effect to it, so the effect runs again when a step brings
      // another text box.
      const textBox = this._textBox();
      const focus = this._later(() => textBox?.input()?.nativeElement.focus());
      // If the step changes within the 250 ms, the waiting focus is cancelled; otherwise it could
      // still go to the box of the step before.
      onCleanup(() => focus.unsubscribe());
    });
  }

  protected setUsername(username: string): void {
    this.typedUsername.set(username);
    this.clientChoosenId.set(null);
    this.clientChoice.set(null);
  }

  protected async choose(what: 'language' | 'environment'): Promise<void> {
    // The overlay opens only after its component has been loaded. If loadOrTell reports no
    // success, it stays closed.
    if (await (what === 'language' ? this.languageChoice : this.environmentChoice).loadOrTell()) {
      this.overlay.open(what);
    }
  }

  protected setLanguage(language: string): void {
    // The select field hands over a plain string, so anything that isn't a known language is
    // ignored. The signal is kept as well because auth sends the language along.
    if (isLanguage(language)) {
      this.language.set(language);
      this._translateService.use(language);
    }
  }

  protected checkUsername(event: Event | null): void {
    event?.preventDefault();
    // Without a hub there is nobody to ask, and with a company chosen the question is already
    // answered.
    if (!this._authService.isHub || this.clientChoosenId()) {
      this.setState('password');
      return;
    }
    // A company is asked for only if the reply has both client_choice and is_choose_required. An
    // empty name also goes to setState when the request fails, because the check there shows the
    // message about the missing name instead of the general one.
    this.sending.send(this._authService.checkUsername$(this.username()), {
      done: (reply) =>
        reply?.client_choice && reply.is_choose_required
          ? this._chooseClient(reply.client_choice)
          : this.setState('password'),
      // If the hub doesn't know the name, the password step tells it, as without a hub.
      failed: ({ status }) =>
        status === 404 || !this.username()
          ? this.setState('password')
          : this.errors.set({ username: this._text('something_wrong') }),
    });
  }

  protected setState(state: 'username' | 'password'): void {
    if (state === 'username') {
      // Without the id, checkUsername asks the hub again when the user continues.
      this.clientChoosenId.set(null);
    } else if (!this.username()) {
      this.errors.set({ username: this._text('user_login.error_username', 'core') });
      return;
    } else {
      // Only the message for the name goes; one for the password stays.
      this.errors.update(({ password }) => ({ password }));
    }
    this.state.set(state);
  }

  /**
   * Sends nothing itself; the id goes out with the next auth. If the company was asked for after
   * the password, the typed password is still there and the user only has to submit again.
   */
  protected applyClientChoice(client: ClientChoice | null): void {
    if (client) {
      this.clientChoosenId.set(client.id);
      this.overlay.close();
      this.state.set('password');
      // If the password was asked for already, no new text box appears that would get the focus.
      this._later(() => this._textBox()?.input()?.nativeElement.focus());
    }
  }

  protected formSubmit(event: Event): void {
    event.preventDefault();
    if (this.state() === 'password') {
      this.auth();
    } else {
      this.checkUsername(event);
    }
  }

  protected auth(): void {
    const username = this.username();
    const password = this.password().trim();
    // Both messages are set anew, so those of the last attempt vanish before the next request. If
    // both fields are empty, both messages show at once.
    this.errors.set({
      username: username ? undefined : this._text('user_login.error_username', 'core'),
      password: password ? undefined : this._text('user_login.error_password', 'core'),
    });
    // While isLeaving is set, the login has been accepted and the account is loading, so a second
    // submit must not ask for another token.
    if (!username || !password || this.isLeaving()) {
      return;
    }
    const request$ = this._authService.requestToken$(
      username,
      password,
      this.clientChoosenId(),
      this.language(),
    );
    this.sending.send(request$, {
      done: (response) => this._takeReply(response),
      failed: (error) => this.errors.set({ password: this._failureText(error) }),
    });
  }

  private _failureText({ error, status }: HttpErrorResponse): string {
    // Comes before the status, so an expired password gets its own text whatever the status is.
    // Otherwise 401 blames the name or the password, while 500 gives the general message.
    if ((error as { error?: string } | null)?.error === 'expired_password') {
      return this._text('user_login.error_password_expired', 'core');
    }
    return REFUSED.includes(status)
      ? this._text('user_login.error_default', 'core')
      : this._text('something_wrong');
  }

  private _takeReply({ status, body }: HttpResponse<unknown>): void {
    const clients = (body as HubChoiceReply | null)?.client_choice;
    // HttpClient reports statuses outside 2xx as errors, so they don't get here. 200 completes the
    // login and 206 with companies asks for one; anything else, such as 206 without a list, counts
    // as a failure.
    if (status === 200) {
      this._homeRedirect();
    } else if (status === 206 && clients) {
      this._chooseClient(clients);
    } else {
      this.errors.set({ password: this._text('something_wrong') });
    }
  }

  private _chooseClient(clients: readonly ClientChoice[]): void {
    // The list is set before the overlay opens. With Bergwerk as the only company, it has two
    // rows: "---" and "Bergwerk".
    this.clientChoice.set([NO_COMPANY, ...clients]);
    void this.choose('environment');
  }

  /**
   * Also runs from a reply, outside the injection context, so takeUntilDestroyed needs the
   * DestroyRef passed to it. With replaceUrl, the home page takes the place of the login in the
   * history, and the back button doesn't return to the form.
   */
  private _homeRedirect(): void {
    this.isLeaving.set(true);
    loadAccount$(this._profileService)
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe(() => this._router.navigateByUrl('/', { replaceUrl: true }));
  }

  /**
   * The action is dropped if the component is destroyed first. Callers may also cancel it through
   * the subscription, as the focus effect does.
   */
  private _later(action: () => void): Subscription {
    return timer(STEP_DELAY).pipe(takeUntilDestroyed(this._destroyRef)).subscribe(action);
  }

  private _text(key: string, scope?: string, args?: readonly string[]): string {
    return this._translatePipe.transform(key, scope, args);
  }
}
