import { Component } from '@angular/core';

import { RecoveryFormComponent } from './recovery-form/recovery-form.component';

/** Helps somebody who forgot the password. */
@Component({
  selector: 'zen-base-user-password-forgot',
  imports: [RecoveryFormComponent],
  template: '<zen-base-recovery-form kind="password" />',
})
export class UserPasswordForgotComponent {}
