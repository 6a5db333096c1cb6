/*
 * Shows a chat or channel with its icon and title and, unless the parent turns it off, a switch.
 * It stores nothing: the switch starts from the exception's value, and a change goes out through
 * `switched` for the parent to handle. The type and the additional info decide about the icon and
 * the lock.
 */
import { Component, computed, input, output } from '@angular/core';

import { PushException } from '@core/account/account.model';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';

/** An exception, or one that could be made. */
export type PushCandidate = Omit<PushException, 'id'>;

/** A chat or channel with its switch. What stands inside comes after the title. */
@Component({
  selector: 'zen-base-push-exception-row',
  imports: [FormBooleanInputComponent, TranslatePipe],
  template: `
    <div class="head" [style.--icon]="icon()">
      <span class="title">{{ exception().object_info.title }}</span>
      <ng-content />
    </div>
    @if (hasSwitch()) {
      <zen-base-form-boolean-input
        [disabled]="isLocked()"
        [initial]="exception().is_message_enabled"
        [labelFalse]="'user_account.never_active' | translate: 'settings'"
        [labelTrue]="'user_account.always_active' | translate: 'settings'"
        (change)="switched.emit($event)"
      />
    }
  `,
  styleUrl: './push-exception-row.component.scss',
  host: { role: 'group', '[attr.aria-label]': 'exception().object_info.title' },
})
export class PushExceptionRowComponent {
  /**
   * Stored exceptions fit as well, since they have all that a candidate has and an id besides.
   */
  readonly exception = input.required<PushCandidate>();
  readonly hasSwitch = input(true);
  readonly switched = output<boolean>();

  /**
   * Whatever is not a chat is treated as a channel, for the icon and for the lock.
   */
  private readonly _isChat = computed(() => this.exception().object_info.type === 'chat');
  /**
   * The template passes this on as the CSS variable --icon, so it has to be a complete url(), for
   * a chat url(assets/icons/chat.svg).
   */
  protected readonly icon = computed(
    () => `url(assets/icons/${this._isChat() ? 'chat' : 'attachements'}.svg)`,
  );
  /** Nobody can silence a channel that can't be hidden. */
  protected readonly isLocked = computed(
    () => !this._isChat() && this.exception().object_info.additional_info !== 'is_hideable',
  );
}
