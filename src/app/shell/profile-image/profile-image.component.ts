/*
 * Declares a profile image element with an empty template; unbound, its `account` stays undefined
 * until a parent sets it.
 */
import { Component, input } from '@angular/core';

import { Account } from '../../core/account.model';

@Component({ selector: 'zen-base-profile-image', template: '' })
export class ProfileImageComponent {
  readonly account = input<Account | null>();
  readonly size = input('default');
  readonly disableAutoUser = input(false);
}
