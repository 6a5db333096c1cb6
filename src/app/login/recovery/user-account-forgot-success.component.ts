import { Component } from '@angular/core';

import { RecoverySuccessComponent } from './recovery-success/recovery-success.component';

/** Says that the user name is in the mail. */
@Component({
  selector: 'zen-base-user-account-forgot-success',
  imports: [RecoverySuccessComponent],
  template: '<zen-base-recovery-success text="user_account_forgot.thx_response" />',
})
export class UserAccountForgotSuccessComponent {}
