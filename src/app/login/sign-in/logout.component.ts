import { Component, inject } from '@angular/core';

import { AuthService } from '@core/account/auth.service';

/** Signs the user out; whoever is led here ends on the login page. */
@Component({ selector: 'zen-base-logout', template: '' })
export class LogoutComponent {
  constructor() {
    inject(AuthService).logout();
  }
}
