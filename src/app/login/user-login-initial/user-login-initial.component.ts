import { Component } from '@angular/core';

/** Leads a newcomer through the first login. */
@Component({ selector: 'zen-base-user-login-initial', template: '' })
export class UserLoginInitialComponent {}
