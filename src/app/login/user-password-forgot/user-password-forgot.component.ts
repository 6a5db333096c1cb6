import { Component } from '@angular/core';

/** Sends a new password to those who forgot theirs. */
@Component({ selector: 'zen-base-user-password-forgot', template: '' })
export class UserPasswordForgotComponent {}
