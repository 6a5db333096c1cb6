/*
 * Draws the picture and the text that the settings hold for the login pages, with an outlet for
 * dialogs beneath them. Each emission of the settings stream makes both values be read anew, and
 * the signal built from it feeds the template, which leaves out whichever of the two is empty.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';

import { cssUrl } from '@core/safety/css-url';
import { EnvironmentService } from '@core/settings/environment.service';
import { SettingsService } from '@core/settings/settings.service';
import { DialogOutletComponent } from '../dialog/dialog-outlet.component';

/** The header of the login pages: the company's logo and greeting. */
@Component({
  selector: 'zen-base-login-header',
  imports: [DialogOutletComponent],
  template: `
    <header class="header" [class.native-app]="nativeApp">
      @if (settings().image; as image) {
        <div class="image" [style.background-image]="cssUrl(image)"></div>
      }
      @if (settings().label; as label) {
        <h2 class="label">{{ label }}</h2>
      }
    </header>
    <zen-base-dialog-outlet />
  `,
  styleUrl: './login-header.component.scss',
})
export class LoginHeaderComponent {
  private readonly _settingsService = inject(SettingsService);

  protected readonly cssUrl = cssUrl;
  protected readonly nativeApp = inject(EnvironmentService).settings.nativeApp;
  /**
   * The stream has to emit as soon as it is subscribed to, or `toSignal` throws while the
   * component is built. In return, the template can read both values without a check for
   * undefined.
   */
  protected readonly settings = toSignal(
    this._settingsService.settings$.pipe(
      // Read from the stored list: after a logout from a hub, the emitted one is empty.
      map(() => ({
        image: this._settingsService.getContentByKey('STYLE_LOGIN_HEADER_IMG', null),
        label: this._settingsService.getContentByKey('CONTENT_LOGIN_HEADER_LABEL'),
      })),
    ),
    { requireSync: true },
  );
}
