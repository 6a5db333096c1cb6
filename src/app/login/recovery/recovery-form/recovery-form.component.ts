/*
 * Sends the typed e-mail address to the server or the hub to recover a password or a user name;
 * the input kind selects the texts, the request and the success page from one table. A reply leads
 * either to the success page or, if it carries client_choice, to an overlay with companies.
 * Choosing one sends the same form again with the company's id. That id belongs to the typed
 * address and is dropped as soon as the address changes.
 */
import { Location } from '@angular/common';
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, input, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Router } from '@angular/router';

import { ApiErrorBody } from '@core/account/account.model';
import { ClientChoice, HubChoiceReply } from '@core/account/auth.service';
import { ProfileService } from '@core/account/profile.service';
import '@core/i18n/texts/core.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { RoutePaths } from '@core/route-paths';
import { ApiService } from '@core/server/api.service';
import { EnvironmentService } from '@core/settings/environment.service';
import { ModalOverlayDirective } from '@shell/frame/overlay/modal-overlay.directive';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { MessageService } from '@shell/page/message.service';
import { pageOverlay } from '@shell/page/page-overlay';
import { Sending } from '@shell/page/sending';
import { holdPage } from '@shell/page/slots/page-frame';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { ContentWrapperComponent } from '@shell/widgets/layout/content-wrapper.component';
import { LoginEnvironmentChooseComponent } from '../../sign-in/login-environment-choose.component';

/**
 * The keys are the values that the input kind accepts. The literal types from "as const" let
 * send() use request and hubUrl as property names, so a new kind needs all four entries.
 */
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
  private readonly _environment = inject(EnvironmentService).settings;
  private readonly _location = inject(Location);
  private readonly _messageService = inject(MessageService);
  private readonly _profileService = inject(ProfileService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly kind = input.required<keyof typeof RECOVERIES>();

  protected readonly recovery = computed(() => RECOVERIES[this.kind()]);
  protected readonly email = signal('');
  protected readonly errorMessage = signal<string | null>(null);
  protected readonly sending = new Sending();
  protected readonly clientChoice = signal<readonly ClientChoice[]>([]);
  protected readonly overlay = pageOverlay<'environment'>();

  /**
   * Goes along with the next request; null means that no company was chosen. It outlasts a failed
   * request, so trying again with the same address names the same company.
   */
  private _clientChosenId: number | null = null;

  constructor() {
    holdPage(this.sending.isBusy);
  }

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
    // The browser's own submit is stopped for both kinds, also where nothing is sent afterwards.
    event?.preventDefault();
    if (this.kind() === 'account') {
      this.send();
    }
  }

  protected applyClientChoice(client: ClientChoice | null): void {
    if (client) {
      // The order counts: send() reads the id, and the overlay has to be closed before a new reply
      // can open it again. Without a client, nothing happens and the overlay stays open.
      this._clientChosenId = client.id;
      this.overlay.close();
      this.send();
    }
  }

  protected send(): void {
    const { hubUrl, request } = this.recovery();
    // One of the two addresses is enough: the hub's for this kind or that of the API. With
    // neither, the user gets the general error and no request is made.
    if (!this._environment[hubUrl] && !this._apiService.apiUrl) {
      this.errorMessage.set(this._translatePipe.transform('something_wrong'));
      return;
    }

    const client_id = this._clientChosenId;
    // With the company 7, the body is { email, client_id: 7 }. With null, the spread adds nothing,
    // so client_id is left out instead of being sent as null.
    const body = { email: this.email(), ...(client_id && { client_id }) };
    this.sending.send(this._profileService[request](body), {
      done: (reply) => this._takeReply(reply as HubChoiceReply | null),
      failed: (error) => this._takeError(error),
    });
  }

  private _takeReply(reply: HubChoiceReply | null): void {
    // The error of an earlier attempt goes in both cases, also when the companies are offered
    // next.
    this.errorMessage.set(null);
    if (reply?.client_choice) {
      this.clientChoice.set(reply.client_choice);
      this.overlay.open('environment');
    } else {
      void this._router.navigateByUrl(`/${this.recovery().successPath}`);
    }
  }

  private _takeError(failure: HttpErrorResponse): void {
    // Any part of the body may be missing. The code not_found gives the key
    // user_password_forgot.not_found; without a code, the key ends in "undefined" and failureText
    // is left to find a text for the failure itself.
    const code = (failure.error as ApiErrorBody | null)?.email?.[0]?.code;
    const key = `${this.recovery().texts}.${code}`;
    this.errorMessage.set(this._messageService.failureText(failure, key, 'core'));
  }
}
