import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { switchMap, timer } from 'rxjs';

import { ContactService } from '@contacts/contact.service';
import { PrivacyPolicy } from '@core/account/account.model';
import { AuthService } from '@core/account/auth.service';
import { loadAccount$ } from '@core/account/load-account';
import { PrivacyService } from '@core/account/privacy.service';
import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TranslateService } from '@core/i18n/translate.service';
import { escapeMarkup } from '@core/safety/escape-markup';
import { Dialog, DialogButton } from '@shell/frame/header/header.model';
import { HeaderService } from '@shell/frame/header/header.service';
import { NavigationService } from '@shell/frame/navigation/navigation.service';
import { ModalService } from '@shell/frame/overlay/modal.service';
import { LoadFailureComponent } from '@shell/page/loading/load-failure.component';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { ScrollService } from '@shell/touch/scroll.service';
import { ButtonsComponent, ButtonsItem } from '@shell/widgets/buttons/buttons.component';
import { ContentWrapperComponent } from '@shell/widgets/layout/content-wrapper.component';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { policyContent } from '../policy-text/policy-content';
import { PolicyTextComponent } from '../policy-text/policy-text.component';

/** As long as the dialog closes. */
const LEAVE_DELAY = 250;
const NO_TITLE = 'Datenschutzerklärung';

type Question = 'agree' | 'disagree';

/** Asks for the answers to the policies without which nobody may use the app. */
@Component({
  selector: 'zen-base-privacy-agreement',
  imports: [
    ButtonsComponent,
    ContentWrapperComponent,
    LoadFailureComponent,
    LoadingItemComponent,
    NavigationContentDirective,
    PolicyTextComponent,
  ],
  templateUrl: './privacy-agreement.component.html',
  styleUrl: './privacy-agreement.component.scss',
})
export class PrivacyAgreementComponent {
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _headerService = inject(HeaderService);
  private readonly _modalService = inject(ModalService);
  private readonly _privacyService = inject(PrivacyService);
  private readonly _profileService = inject(ProfileService);
  private readonly _router = inject(Router);
  private readonly _scrollService = inject(ScrollService);
  private readonly _translatePipe = inject(TranslatePipe);

  private readonly _language = inject(TranslateService).language;

  /** Those that wait for an answer; the first one is shown. */
  private readonly _policies = signal<readonly PrivacyPolicy[]>([]);
  private readonly _question = signal<Question | null>(null);
  protected readonly status = signal<'loading' | 'ready' | 'failed'>('loading');
  protected readonly content = computed(() => {
    const [policy] = this._policies();
    return policy && policyContent(policy, this._language);
  });
  protected readonly canAnswer = computed(() => this.status() === 'ready' && !this._question());
  protected readonly buttons = computed<readonly ButtonsItem[]>(() => [
    { id: 'disagree', text: this._translatePipe.transform('cancel'), is_dark: true },
    { id: 'agree', text: this._translatePipe.transform('agree') },
  ]);

  constructor() {
    const navigationService = inject(NavigationService);
    navigationService.hidden$.next(true);
    // A profile that the server refused to show would lie over the page.
    inject(ContactService).contactDetailOverlay$.next(null);
    this._headerService.dialogClicked$
      .pipe(takeUntilDestroyed())
      .subscribe(({ key }) => this._answer(key));
    this._destroyRef.onDestroy(() => {
      navigationService.hidden$.next(false);
      navigationService.clearContents();
      this._modalService.closeModal();
    });
    this.load();
  }

  protected load(): void {
    this.status.set('loading');
    this._privacyService.privacyPolicies$.pipe(takeUntilDestroyed(this._destroyRef)).subscribe({
      next: (policies) => this._show(policies.filter(isOpen)),
      error: () => this.status.set('failed'),
    });
  }

  protected ask(question: Question | null): void {
    this._question.set(question);
    this._modalService.modalActive = !!question;
    this._headerService.dialog$.next(question && this._dialogFor(question));
  }

  private get _title(): string {
    return escapeMarkup(this.content()?.title || NO_TITLE);
  }

  private _show(policies: readonly PrivacyPolicy[]): void {
    if (!policies.length) {
      this._openStartPage(0);
      return;
    }
    this._policies.set(policies);
    this.status.set('ready');
    this._scrollService.scrollTop();
    this._headerService.headerData = {
      text: this._title,
      backLink: '',
      backText: '',
      backShowArrow: false,
    };
  }

  private _dialogFor(question: Question): Dialog {
    const isAgreeing = question === 'agree';
    const text = isAgreeing ? 'privacy_agree_info' : 'privacy_decline_info2';
    return new Dialog(this._translatePipe.transform(text, 'privacy', [this._title]), [
      new DialogButton('cancel', this._translatePipe.transform('cancel'), 'dark'),
      new DialogButton(question, this._translatePipe.transform(isAgreeing ? 'agree' : 'decline')),
    ]);
  }

  private _answer(key: string): void {
    if (!this._question() || this.status() === 'loading') {
      return;
    }
    if (key === 'agree') {
      this._agree();
      return;
    }
    this.ask(null);
    if (key === 'disagree') {
      timer(LEAVE_DELAY).subscribe(() => this._authService.logout());
    }
  }

  private _agree(): void {
    const [policy, ...others] = this._policies();
    if (!policy) {
      return;
    }
    this.status.set('loading');
    this._privacyService
      .agreePolicy$(policy, { agreement: true })
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe({
        next: () => {
          this.ask(null);
          if (others.length) {
            this._show(others);
          } else {
            this._openStartPage(LEAVE_DELAY);
          }
        },
        error: () => this.status.set('ready'),
      });
  }

  /** Waits for the account, which the server may have refused until now: it tells newcomers apart. */
  private _openStartPage(delay: number): void {
    timer(delay)
      .pipe(
        switchMap(() => loadAccount$(this._profileService)),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe(() => this._router.navigateByUrl('/'));
  }
}

function isOpen({ agreement, is_needed, replacing_policy_token }: PrivacyPolicy): boolean {
  return is_needed && !replacing_policy_token && !agreement?.agreement;
}
