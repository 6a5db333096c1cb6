import { Component } from '@angular/core';

/** Says that the way to a new password is in the mail. */
@Component({ selector: 'zen-base-user-password-forgot-success', template: '' })
export class UserPasswordForgotSuccessComponent {}
