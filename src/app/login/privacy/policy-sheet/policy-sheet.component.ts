/*
 * Shows one policy in a dialog, with buttons that follow from the policy and from the step the
 * user is in. A withdrawal takes two taps: the first sets isConfirming, which swaps the buttons,
 * and the second emits withdrawn. The sheet sends nothing to the server itself; closing and
 * withdrawing are left to whoever listens to its outputs.
 */
import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';

import { PrivacyPolicy } from '@core/account/account.model';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TranslateService } from '@core/i18n/translate.service';
import { escapeMarkup } from '@core/safety/escape-markup';
import { disableBodyScroll } from '@shell/touch/body-scroll-lock';
import { ButtonsComponent, ButtonsItem } from '@shell/widgets/buttons/buttons.component';
import { InfoBoxComponent } from '@shell/widgets/status/info-box/info-box.component';
import { policyContent } from '../policy-text/policy-content';
import { PolicyTextComponent } from '../policy-text/policy-text.component';
import '../privacy.texts';

/** Shows one policy, from which the user may withdraw the consent. */
@Component({
  selector: 'zen-base-policy-sheet',
  imports: [ButtonsComponent, InfoBoxComponent, PolicyTextComponent, TranslatePipe],
  templateUrl: './policy-sheet.component.html',
  styleUrl: './policy-sheet.component.scss',
  host: {
    role: 'dialog',
    'aria-modal': 'true',

    '[attr.aria-label]': 'content().title',
  },
})
export class PolicySheetComponent {
  private readonly _translatePipe = inject(TranslatePipe);
  /**
   * Read once, at creation. The content follows a new policy, but not a language that changes
   * while the sheet is open.
   */
  private readonly _language = inject(TranslateService).language;

  readonly policy = input.required<PrivacyPolicy>();
  /** The withdrawal is on its way. */
  readonly submitting = input(false);
  readonly closed = output();
  readonly withdrawn = output();

  private readonly _scrollArea = viewChild<ElementRef<HTMLElement>>('scrollArea');

  protected readonly content = computed(() => policyContent(this.policy(), this._language));
  protected readonly isConfirming = signal(false);
  /**
   * The title is escaped before it is put into the sentence, so that a title such as "A <b>" stays
   * text where the sentence is drawn as markup.
   */
  protected readonly question = computed(() =>
    this._translatePipe.transform('privacy_decline_info', 'privacy', [
      escapeMarkup(this.content().title),
    ]),
  );
  protected readonly buttons = computed<readonly ButtonsItem[]>(() => {
    const { is_needed, replacing_policy_token } = this.policy();
    if (this.isConfirming()) {
      return [
        { id: 'cancel', text: this._translatePipe.transform('cancel') },
        { id: 'decline', text: this._translatePipe.transform('decline'), is_dark: true },
      ];
    }
    const close = { id: 'close', text: this._translatePipe.transform('close') };
    const withdraw = {
      id: 'withdraw',
      text: this._translatePipe.transform('cancel_agreement', 'privacy'),
      is_dark: true,
    };
    // The answer given so far plays no part: a needed policy without a successor can be withdrawn
    // from even when it was declined or never answered.
    return is_needed && !replacing_policy_token ? [close, withdraw] : [close];
  });

  constructor() {
    // The query gives undefined while the element isn't rendered. As an effect, this runs again
    // once it is there.
    effect(() => {
      const scrollArea = this._scrollArea();
      if (scrollArea) {
        disableBodyScroll(scrollArea.nativeElement);
      }
    });
  }

  protected tap({ id }: ButtonsItem): void {
    if (id === 'close') {
      this.closed.emit();
    } else if (id === 'decline') {
      this.withdrawn.emit();
    } else {
      // What remains is "withdraw", which leads to the confirmation, and "cancel", which leads
      // back from it.
      this.isConfirming.set(id === 'withdraw');
    }
  }
}
