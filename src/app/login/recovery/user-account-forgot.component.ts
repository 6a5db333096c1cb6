import { Component } from '@angular/core';

import { RecoveryFormComponent } from './recovery-form/recovery-form.component';

/** Helps somebody who forgot the user name. */
@Component({
  selector: 'zen-base-user-account-forgot',
  imports: [RecoveryFormComponent],
  template: '<zen-base-recovery-form kind="account" />',
})
export class UserAccountForgotComponent {}
