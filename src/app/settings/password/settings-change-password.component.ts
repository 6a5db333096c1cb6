/*
 * Lets the user replace their password by filling in three texts. A submit sends them through the
 * profile service, with `sending` running the request and its busy state handed to the page. After
 * a success the texts and errors are emptied. After a failure the reply's error codes are turned
 * into one text per field, and a general message is shown if none of them has a text.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { tap } from 'rxjs';

import { ApiErrorBody } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { RoutePaths } from '@core/route-paths';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { holdPage, showTitle } from '@shell/page/slots/page-frame';
import { ButtonsComponent } from '@shell/widgets/buttons/buttons.component';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { InfoBoxComponent } from '@shell/widgets/status/info-box/info-box.component';

/**
 * The first three are also the names under which the values are sent. The last belongs to no
 * single input. A refusal is searched for these keys and no others, so an error under another key
 * ends in the general message.
 */
const FIELDS = [
  'password',
  'password_confirmation',
  'password_current',
  'non_field_errors',
] as const;

/**
 * Empty before the first refusal and after a success. After a refusal it has all four keys, also
 * those without a text.
 */
type PasswordErrors = Readonly<Partial<Record<(typeof FIELDS)[number], string | null>>>;

/** Sets a new password; the server judges it. */
@Component({
  selector: 'zen-base-settings-change-password',
  imports: [
    ButtonsComponent,
    FormsModule,
    InfoBoxComponent,
    NavigationContentDirective,
    ProgressButtonComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './settings-change-password.component.html',
  styleUrl: './settings-change-password.component.scss',
})
export class SettingsChangePasswordComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _profileService = inject(ProfileService);
  private readonly _translatePipe = inject(TranslatePipe);

  protected readonly password = signal('');
  protected readonly confirmation = signal('');
  protected readonly current = signal('');
  protected readonly errors = signal<PasswordErrors>({});
  protected readonly sending = new Sending();

  constructor() {
    holdPage(this.sending.isBusy);
    showTitle(() => ({
      text: this._translatePipe.transform('overview.change_password', 'settings'),
      backLink: RoutePaths.appSettings,
    }));
  }

  protected setPassword(): void {
    // Trimmed as the login trims them: a blank at the end would lock the user out.
    const request$ = this._profileService
      .setPassword$({
        password: this.password().trim(),
        password_confirmation: this.confirmation().trim(),
        password_current: this.current().trim(),
      })
      .pipe(
        tap(() => {
          // Inside tap, this runs for a reply and is passed over when the request fails.
          this._messageService.tell('change_password.done', 'settings');
          this._profileService.update();
        }),
      );
    this.sending.send(request$, {
      done: () => {
        [this.password, this.confirmation, this.current].forEach((value) => value.set(''));
        // Without this, the refusal of an earlier attempt would stay beside the emptied fields.
        this.errors.set({});
      },
      failed: (error) => this._showRefusal(error),
    });
  }

  private _showRefusal(failure: HttpErrorResponse): void {
    // The cast checks nothing. If the server can't be reached, Angular puts a ProgressEvent here,
    // so the steps into the body below are all optional.
    const body = failure.error as ApiErrorBody | null;
    // Only the first error of a field is used. With { password: [{ code: 'short' }] } the key for
    // the password is 'change_password.short'; the other three end in '.undefined', so there must
    // be no text of that name.
    const texts = FIELDS.map(
      (field) =>
        [
          field,
          this._translatePipe.find(`change_password.${body?.[field]?.[0]?.code}`, 'settings'),
        ] as const,
    );
    // The whole set is replaced, so a field that is accepted this time loses its former text.
    this.errors.set(Object.fromEntries(texts));
    // Reached when no code has a text, or when the failure brought no usable body. A single text
    // is enough to leave the general message out.
    if (!texts.some(([, text]) => text)) {
      this._messageService.tellFailure(failure);
    }
  }
}
