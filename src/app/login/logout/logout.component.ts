import { Component } from '@angular/core';

/** Signs the user out. */
@Component({ selector: 'zen-base-logout', template: '' })
export class LogoutComponent {}
