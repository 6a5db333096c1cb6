/*
 * Loads the policies, keeps the open ones and asks for them one at a time, the first in the list
 * being the one shown. A tap on an answer opens a question; agreeing sends the consent and moves
 * on to the rest of the list, declining logs the user out. When the list is empty, the account is
 * loaded, the need for an agreement is cleared and, unless the page lies over another one, the
 * start page opens. Until the first tap, error dialogs of other requests are removed.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { asapScheduler, filter, Observable, observeOn, of, switchMap, tap, timer } from 'rxjs';

import { ContactService } from '@contacts/contact.service';
import { PrivacyPolicy } from '@core/account/account.model';
import { AuthService } from '@core/account/auth.service';
import { loadAccount$ } from '@core/account/load-account';
import { PrivacyService } from '@core/account/privacy.service';
import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TranslateService } from '@core/i18n/translate.service';
import { escapeMarkup } from '@core/safety/escape-markup';
import { HeaderService } from '@shell/frame/header/header.service';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { hideNavigation, showBackdrop, showTitle } from '@shell/page/slots/page-frame';
import { ScrollService } from '@shell/touch/scroll.service';
import { ButtonsComponent, ButtonsItem } from '@shell/widgets/buttons/buttons.component';
import { ContentWrapperComponent } from '@shell/widgets/layout/content-wrapper.component';
import { policyContent } from '../policy-text/policy-content';
import { PolicyTextComponent } from '../policy-text/policy-text.component';
import '../privacy.texts';

/** As long as the dialog closes. */
const LEAVE_DELAY = 250;
/**
 * Used in the header and the questions when the policy has no title. With an empty content list,
 * policyContent gives the title '', which leads here.
 */
const NO_TITLE = 'Datenschutzerklärung';

/** Asks for the answers to the policies without which nobody may use the app. */
@Component({
  selector: 'zen-base-privacy-agreement',
  imports: [
    ButtonsComponent,
    ContentWrapperComponent,
    LoadStateComponent,
    NavigationContentDirective,
    PolicyTextComponent,
    TranslatePipe,
  ],
  templateUrl: './privacy-agreement.component.html',
  styleUrl: './privacy-agreement.component.scss',
})
export class PrivacyAgreementComponent {
  private readonly _authService = inject(AuthService);
  private readonly _privacyService = inject(PrivacyService);
  private readonly _profileService = inject(ProfileService);
  private readonly _router = inject(Router);
  private readonly _scrollService = inject(ScrollService);
  private readonly _translatePipe = inject(TranslatePipe);

  private readonly _language = inject(TranslateService).language;

  /** The page below holds begun work, to which the user comes back. */
  readonly isOverPage = input(false);

  /** Those that wait for an answer; the first one is shown. */
  private readonly _policies = signal<readonly PrivacyPolicy[]>([]);
  private readonly _question = new Question();
  private readonly _sending = new Sending();
  protected readonly loading = new Loading();
  /**
   * Undefined means that no policy is left. A policy without a text still gives an object with
   * empty strings, so it keeps its title bar and can be answered.
   */
  protected readonly content = computed(() => {
    const [policy] = this._policies();
    return policy && policyContent(policy, this._language);
  });
  /**
   * The answers go away while the question is open, so that no second one can be started behind
   * it.
   */
  protected readonly canAnswer = computed(
    () => this.loading.status() === 'ready' && !!this.content() && !this._question.isOpen(),
  );
  protected readonly buttons = computed<readonly ButtonsItem[]>(() => [
    { id: 'disagree', text: this._translatePipe.transform('cancel'), is_dark: true },
    { id: 'agree', text: this._translatePipe.transform('agree') },
  ]);

  /** The user has tapped on an answer. From then on, failures concern that, and are shown. */
  private _hasAnswered = false;

  constructor() {
    hideNavigation();
    showBackdrop(this._question.isOpen);
    showTitle(
      () =>
        this.content() && {
          text: escapeMarkup(this._title),
          backLink: '',
          backText: '',
          backShowArrow: false,
        },
    );
    // Until the user agrees, the server refuses the other requests of the app. The messages that
    // tell of it would cover this page.
    const { dialog$ } = inject(HeaderService);
    // Clears whatever dialog is set at this moment. The subscription below is narrower and removes
    // just those that carry an error.
    dialog$.next(null);
    // The null waits for asapScheduler because it would otherwise be sent in the middle of the
    // error's own emission. Subscribers further down the list would then get null first and the
    // error last, and would keep showing it.
    dialog$
      .pipe(
        filter((dialog) => !!dialog?.error && !this._hasAnswered),
        observeOn(asapScheduler),
        takeUntilDestroyed(),
      )
      .subscribe(() => dialog$.next(null));
    inject(ContactService).contactDetailOverlay$.next(null);
    // If none of the policies is open, _show$ goes straight to the way out, and the loading lasts
    // until that is done.
    this.loading.load(
      this._privacyService.privacyPolicies$.pipe(
        switchMap((policies) => this._show$(policies.filter(isOpen))),
      ),
    );
  }

  /**
   * When agreeing, the question stays open while the consent is sent, and _agree closes it. When
   * declining it needs no such wait, as nothing is sent for the policy.
   */
  protected ask(isAgreeing: boolean): void {
    this._hasAnswered = true;
    const [key, answer] = isAgreeing
      ? ['privacy_agree_info', 'agree']
      : ['privacy_decline_info2', 'decline'];
    this._question
      .confirm$(key, 'privacy', [this._title], { action: [answer], staysOpen: isAgreeing })
      .subscribe(() => (isAgreeing ? this._agree() : this._decline()));
  }

  private get _title(): string {
    // An empty title has to fall back as well, which ?? wouldn't do.
    return this.content()?.title || NO_TITLE;
  }

  /**
   * Shows the first of the policies from its top, or leaves when there are none. The order of
   * leaving matters: the account comes before the need is cleared, since clearing it may close the
   * layer around this component, and the navigation comes last. It replaces the history entry, so
   * that going back doesn't lead here.
   */
  private _show$(policies: readonly PrivacyPolicy[]): Observable<unknown> {
    this._policies.set(policies);
    this._scrollService.scrollTop();
    if (policies.length) {
      return of(policies);
    }
    // The server may have refused the account until now. The next page needs it, to lead newcomers
    // to their first login.
    return timer(LEAVE_DELAY).pipe(
      switchMap(() => loadAccount$(this._profileService)),
      tap(() => (this._privacyService.privacyAgreementNeeded = false)),
      filter(() => !this.isOverPage()),
      switchMap(() => this._router.navigateByUrl('/', { replaceUrl: true })),
    );
  }

  /**
   * Takes the rest from the local list without loading it again: with [a, b], the consent to a
   * leads to _show$([b]), and the consent to b to _show$([]) and so to the way out.
   */
  private _agree(): void {
    const [policy, ...others] = this._policies();
    if (policy) {
      this._sending.send(this._privacyService.agreePolicy$(policy, { agreement: true }), {
        // The list moves on here and not at the tap, so the policy stays in place until its
        // consent has been dealt with.
        done: () => {
          this._question.close();
          this.loading.load(this._show$(others));
        },
      });
    }
  }

  private _decline(): void {
    // Not tied to the life of the component: the logout also happens if the page goes away during
    // the delay.
    timer(LEAVE_DELAY).subscribe(() => this._authService.logout());
  }
}

/**
 * A refusal doesn't settle a policy: with agreement.agreement false it counts as open and is asked
 * for again, just like one without an answer.
 */
function isOpen({ agreement, is_needed, replacing_policy_token }: PrivacyPolicy): boolean {
  return is_needed && !replacing_policy_token && !agreement?.agreement;
}
