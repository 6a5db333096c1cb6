/*
 * Turns the policies from PrivacyService into rows for the template and lets the user take back
 * the consent to one of them. The signal activeDetailPolicy holds the policy whose detail is open.
 * Backdrop and navigation read the same signal, so setting it to null closes the detail and gives
 * the navigation back. A withdrawal sends a refusal; once the reply has come, the detail closes
 * and the user is logged out.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { tap } from 'rxjs';

import { PrivacyPolicy } from '@core/account/account.model';
import { AuthService } from '@core/account/auth.service';
import { PrivacyService } from '@core/account/privacy.service';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TranslateService } from '@core/i18n/translate.service';
import { RoutePaths } from '@core/route-paths';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { Sending } from '@shell/page/sending';
import { CustomDialogContentDirective } from '@shell/page/slots/header-content.directives';
import { hideNavigation, showBackdrop, showTitle } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { ContentWrapperComponent } from '@shell/widgets/layout/content-wrapper.component';
import { PolicySheetComponent } from '../policy-sheet/policy-sheet.component';
import { policyContent } from '../policy-text/policy-content';
import '../privacy.texts';

/** Lists the privacy policies with the user's answers to them. */
@Component({
  selector: 'zen-base-settings-privacy',
  imports: [
    ContentWrapperComponent,
    CustomDialogContentDirective,
    DatePipe,
    FocusLayerDirective,
    LoadStateComponent,
    PolicySheetComponent,
    TranslatePipe,
  ],
  templateUrl: './settings-privacy.component.html',
  styleUrl: './settings-privacy.component.scss',
})
export class SettingsPrivacyComponent {
  private readonly _authService = inject(AuthService);
  private readonly _privacyService = inject(PrivacyService);
  private readonly _translatePipe = inject(TranslatePipe);

  private readonly _language = inject(TranslateService).language;

  protected readonly policies = new Loading(this._privacyService.privacyPolicies$);
  /**
   * Until the policies have loaded, value() gives nothing and the rows are an empty array, so the
   * template needs no case of its own.
   */
  protected readonly rows = computed(() => {
    const policies = this.policies.value() ?? [];
    // The replacement is looked up in the same list: a policy whose replacing_policy_token is "b"
    // gets the policy with the token "b", or undefined if the list has none.
    return policies.map((policy) => ({
      policy,
      title: policyContent(policy, this._language).title,
      replacement: policies.find(({ token }) => token === policy.replacing_policy_token),
      // An answer to what is replaced counts no more.
      answer: policy.replacing_policy_token ? null : policy.agreement,
    }));
  });
  protected readonly activeDetailPolicy = signal<PrivacyPolicy | null>(null);
  protected readonly withdrawal = new Sending();
  protected readonly fade = SharedAnimations.fadeInOut;
  protected readonly slide = SharedAnimations.enterLeaveMenu;

  constructor() {
    showTitle(() => ({
      text: this._translatePipe.transform('privacy', 'privacy'),
      backLink: RoutePaths.appSettings,
    }));
    showBackdrop(
      () => !!this.activeDetailPolicy(),
      () => this.activeDetailPolicy.set(null),
    );
    hideNavigation(() => !!this.activeDetailPolicy());
  }

  protected withdraw(policy: PrivacyPolicy): void {
    // The tap sits on the request and not in the done callback below. It runs only for a reply, so
    // a failed withdrawal leaves the user logged in, and requestAnimationFrame puts the logout
    // behind the work that the reply starts synchronously.
    const request$ = this._privacyService
      .agreePolicy$(policy, { agreement: false })
      // Also when the page is left: without the consent, nobody stays logged in.
      .pipe(tap(() => requestAnimationFrame(() => this._authService.logout())));
    this.withdrawal.send(request$, { done: () => this.activeDetailPolicy.set(null) });
  }
}
