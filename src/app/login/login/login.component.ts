import { Component } from '@angular/core';

/** Signs a user in. */
@Component({ selector: 'zen-base-login', template: '' })
export class LoginComponent {}
