import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { PrivacyPolicy } from '@core/account/account.model';
import { AuthService } from '@core/account/auth.service';
import { PrivacyService } from '@core/account/privacy.service';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TranslateService } from '@core/i18n/translate.service';
import { RoutePaths } from '@core/route-paths';
import { HeaderService } from '@shell/frame/header/header.service';
import { NavigationService } from '@shell/frame/navigation/navigation.service';
import { ModalService } from '@shell/frame/overlay/modal.service';
import { LoadFailureComponent } from '@shell/page/load-failure/load-failure.component';
import {
  CustomDialogContentDirective,
  HeaderAdditionalContentDirective,
} from '@shell/page/slots/header-content.directives';
import { SharedAnimations } from '@shell/shared-animations';
import { ContentWrapperComponent } from '@shell/widgets/layout/content-wrapper.component';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { NoContentComponent } from '@shell/widgets/status/no-content/no-content.component';
import { PolicySheetComponent } from '../policy-sheet/policy-sheet.component';
import { policyContent } from '../policy-text/policy-content';

/** Lists the privacy policies with the user's answers to them. */
@Component({
  selector: 'zen-base-settings-privacy',
  imports: [
    ContentWrapperComponent,
    CustomDialogContentDirective,
    DatePipe,
    HeaderAdditionalContentDirective,
    LoadFailureComponent,
    LoadingItemComponent,
    NoContentComponent,
    PolicySheetComponent,
    TranslatePipe,
  ],
  providers: [TranslatePipe],
  templateUrl: './settings-privacy.component.html',
  styleUrl: './settings-privacy.component.scss',
})
export class SettingsPrivacyComponent {
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _modalService = inject(ModalService);
  private readonly _navigationService = inject(NavigationService);
  private readonly _privacyService = inject(PrivacyService);

  private readonly _language = inject(TranslateService).language;

  private readonly _policies = signal<readonly PrivacyPolicy[]>([]);
  protected readonly rows = computed(() => {
    const policies = this._policies();
    return policies.map((policy) => ({
      policy,
      title: policyContent(policy, this._language).title,
      replacement: policies.find(({ token }) => token === policy.replacing_policy_token),
      // An answer to what is replaced counts no more.
      answer: policy.replacing_policy_token ? null : policy.agreement,
    }));
  });
  protected readonly status = signal<'loading' | 'ready' | 'failed'>('loading');
  protected readonly activeDetailPolicy = signal<PrivacyPolicy | null>(null);
  protected readonly submitting = signal(false);
  protected readonly fade = SharedAnimations.fadeInOut;
  protected readonly fadeSpinner = SharedAnimations.fadeInOutSpinner;
  protected readonly slide = SharedAnimations.enterLeaveMenu;

  constructor() {
    const headerService = inject(HeaderService);
    headerService.headerData = {
      text: inject(TranslatePipe).transform('privacy', 'privacy'),
      backLink: RoutePaths.appSettings,
    };
    this._modalService.modalClicked$.pipe(takeUntilDestroyed()).subscribe(() => this.open(null));
    this._destroyRef.onDestroy(() => {
      this.open(null);
      headerService.headerData = null;
      headerService.clearCustomDialog();
      headerService.clearAdditionalContent();
    });
    this.load();
  }

  protected load(): void {
    this.status.set('loading');
    this._privacyService.privacyPolicies$.pipe(takeUntilDestroyed(this._destroyRef)).subscribe({
      next: (policies) => {
        this._policies.set(policies);
        this.status.set('ready');
      },
      error: () => this.status.set('failed'),
    });
  }

  protected open(policy: PrivacyPolicy | null): void {
    this.activeDetailPolicy.set(policy);
    this._modalService.modalActive = !!policy;
    this._navigationService.hidden$.next(!!policy);
  }

  /** Goes on when the page is left: without the consent, nobody stays logged in. */
  protected withdraw(policy: PrivacyPolicy): void {
    this.submitting.set(true);
    this._privacyService.agreePolicy$(policy, { agreement: false }).subscribe({
      next: () => {
        this.open(null);
        requestAnimationFrame(() => this._authService.logout());
      },
      error: () => this.submitting.set(false),
    });
  }
}
