/*
 * Shows a thank-you text and a button back to the login page. The parent passes only the key of
 * the text, which the template looks up in the scope "core", so one component serves both the
 * forgotten password and the forgotten user name.
 */
import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';

import '@core/i18n/texts/core.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { RoutePaths } from '@core/route-paths';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { ContentWrapperComponent } from '@shell/widgets/layout/content-wrapper.component';

/** Says that the mail is on its way, and leads back to the login page. */
@Component({
  selector: 'zen-base-recovery-success',
  imports: [ContentWrapperComponent, ProgressButtonComponent, TranslatePipe],
  template: `
    <zen-base-content-wrapper context="login">
      <p class="text" role="status">{{ text() | translate: 'core' }}</p>
      <zen-base-progress-button
        [primary]="true"
        [text]="'back_to_login' | translate"
        (click)="openLogin()"
      />
    </zen-base-content-wrapper>
  `,
  styleUrl: './recovery-success.component.scss',
})
export class RecoverySuccessComponent {
  private readonly _router = inject(Router);

  /** The key of the thanks. */
  readonly text = input.required<string>();

  /**
   * The slash makes a full path of the route path. Nothing waits for the navigation, so its
   * promise is dropped on purpose.
   */
  protected openLogin(): void {
    void this._router.navigateByUrl(`/${RoutePaths.userLogin}`);
  }
}
