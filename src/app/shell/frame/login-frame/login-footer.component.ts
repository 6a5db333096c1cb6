import { Component } from '@angular/core';

/** The footer of the login pages, the same in every installation. */
@Component({
  selector: 'zen-base-login-footer',
  template: `
    <footer class="login-footer">
      <p class="text">Made with love by</p>
      <img class="logo" src="assets/images/zentory.png" alt="Zentory" />
      <ng-content select="[login-footer]" />
    </footer>
  `,
  styleUrl: './login-footer.component.scss',
})
export class LoginFooterComponent {}
