import { Location } from '@angular/common';
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { Router } from '@angular/router';

import { ApiErrorBody } from '@core/account/account.model';
import { ClientChoice, HubChoiceReply } from '@core/account/auth.service';
import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TranslateService } from '@core/i18n/translate.service';
import { RoutePaths } from '@core/route-paths';
import { ApiService } from '@core/server/api.service';
import { fieldError } from '@core/server/field-error';
import { EnvironmentService } from '@core/settings/environment.service';
import { ModalOverlayDirective } from '@shell/frame/overlay/modal-overlay.directive';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { pageOverlay } from '@shell/page/page-overlay';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { ContentWrapperComponent } from '@shell/widgets/layout/content-wrapper.component';
import { LoginEnvironmentChooseComponent } from '../../sign-in/login-environment-choose/login-environment-choose.component';

const RECOVERIES = {
  password: {
    texts: 'user_password_forgot',
    request: 'requestPasswordReset$',
    hubUrl: 'hubForgotPasswordUrl',
    successPath: RoutePaths.userPasswordForgotSuccess,
  },
  account: {
    texts: 'user_account_forgot',
    request: 'requestUsername$',
    hubUrl: 'hubForgotAccountUrl',
    successPath: RoutePaths.userAccountForgotSuccess,
  },
} as const;

/** Asks for the e-mail address to which the server sends what somebody forgot. */
@Component({
  selector: 'zen-base-recovery-form',
  imports: [
    ContentWrapperComponent,
    FormsModule,
    LoginEnvironmentChooseComponent,
    ModalOverlayDirective,
    ProgressButtonComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './recovery-form.component.html',
  styleUrl: './recovery-form.component.scss',
})
export class RecoveryFormComponent {
  private readonly _apiService = inject(ApiService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _environment = inject(EnvironmentService).settings;
  private readonly _location = inject(Location);
  private readonly _profileService = inject(ProfileService);
  private readonly _router = inject(Router);
  private readonly _translateService = inject(TranslateService);

  readonly kind = input.required<keyof typeof RECOVERIES>();

  protected readonly recovery = computed(() => RECOVERIES[this.kind()]);
  protected readonly email = signal('');
  protected readonly errorMessage = signal<string | null>(null);
  protected readonly submitting = signal(false);
  protected readonly clientChoice = signal<readonly ClientChoice[]>([]);
  protected readonly overlay = pageOverlay<'environment'>();

  private _clientChosenId: number | null = null;

  protected setEmail(email: string): void {
    this.email.set(email);
    // The companies of another address are others.
    this._clientChosenId = null;
  }

  protected back(): void {
    this._location.back();
  }

  /** A new password can be asked for only now and then, so that takes more than the Enter key. */
  protected submitByKey(event?: Event): void {
    event?.preventDefault();
    if (this.kind() === 'account') {
      this.send();
    }
  }

  protected applyClientChoice(client: ClientChoice | null): void {
    if (client) {
      this._clientChosenId = client.id;
      this.overlay.close();
      this.send();
    }
  }

  protected send(): void {
    if (this.submitting()) {
      return;
    }
    const { hubUrl, request } = this.recovery();
    if (!this._environment[hubUrl] && !this._apiService.apiUrl) {
      this.errorMessage.set(this._translateService.data.default?.something_wrong ?? null);
      return;
    }
    this.submitting.set(true);
    const client_id = this._clientChosenId;
    this._profileService[request]({ email: this.email(), ...(client_id && { client_id }) })
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe({
        next: (reply) => this._takeReply(reply as HubChoiceReply | null),
        error: (error: HttpErrorResponse) => this._takeError(error),
      });
  }

  private _takeReply(reply: HubChoiceReply | null): void {
    this.errorMessage.set(null);
    if (reply?.client_choice) {
      this.submitting.set(false);
      this.clientChoice.set(reply.client_choice);
      this.overlay.open('environment');
    } else {
      void this._router.navigateByUrl(`/${this.recovery().successPath}`);
    }
  }

  private _takeError({ error }: HttpErrorResponse): void {
    this.submitting.set(false);
    const problems = (error as ApiErrorBody | null)?.email;
    // Whoever asks for a user name keeps the last message when the server gives no reason.
    if (problems?.length || this.kind() === 'password') {
      const { core } = this._translateService.data;
      this.errorMessage.set(fieldError(core, this.recovery().texts, problems));
    }
  }
}
