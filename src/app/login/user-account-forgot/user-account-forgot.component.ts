import { Component } from '@angular/core';

/** Sends the user name to those who forgot it. */
@Component({ selector: 'zen-base-user-account-forgot', template: '' })
export class UserAccountForgotComponent {}
