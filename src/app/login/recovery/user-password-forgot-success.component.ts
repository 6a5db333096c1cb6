import { Component } from '@angular/core';

import { RecoverySuccessComponent } from './recovery-success/recovery-success.component';

/** Says that the way to a new password is in the mail. */
@Component({
  selector: 'zen-base-user-password-forgot-success',
  imports: [RecoverySuccessComponent],
  template: '<zen-base-recovery-success text="user_password_forgot.thx_response" />',
})
export class UserPasswordForgotSuccessComponent {}
