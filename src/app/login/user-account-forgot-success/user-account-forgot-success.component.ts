import { Component } from '@angular/core';

/** Says that the user name is in the mail. */
@Component({ selector: 'zen-base-user-account-forgot-success', template: '' })
export class UserAccountForgotSuccessComponent {}
