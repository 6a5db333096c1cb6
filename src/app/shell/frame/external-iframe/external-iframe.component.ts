/*
 * Frames a web page whose address and title come from the settings, and returns to the start page
 * when the settings switch it off. Every emission of the settings runs through one switchMap,
 * which either fills the two signals or starts the delay before leaving.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DomSanitizer, SafeResourceUrl } from '@angular/platform-browser';
import { Router } from '@angular/router';
import { EMPTY, switchMap, timer } from 'rxjs';

import { escapeMarkup } from '@core/safety/escape-markup';
import { safeAddress } from '@core/safety/safe-address';
import { SettingsService } from '@core/settings/settings.service';
import { showTitle } from '../../page/slots/page-frame';

const LEAVE_DELAY = 150;

/** A web page that the company adds to the app. */
@Component({
  selector: 'zen-base-external-iframe',
  template: `
    @if (address(); as address) {
      <iframe class="frame" [src]="address" [attr.title]="title()"></iframe>
    }
  `,
  styleUrl: './external-iframe.component.scss',
})
export class ExternalIframeComponent {
  private readonly _sanitizer = inject(DomSanitizer);
  private readonly _settingsService = inject(SettingsService);

  protected readonly address = signal<SafeResourceUrl | null>(null);
  protected readonly title = signal<string | null>(null);

  constructor() {
    const router = inject(Router);
    // No title is given until the settings have filled the signal.
    showTitle(() =>
      this.title() === null
        ? null
        : { text: escapeMarkup(this.title()), backLink: null, backText: '' },
    );
    this._settingsService.settings$
      .pipe(
        switchMap(() => {
          // Any value but "1" counts as off. New settings cancel a delay that is still running:
          // off at 0 ms and on again at 100 ms keeps the user here.
          if (this._settingsService.getContentByKey('NAVIGATION_EXTERNAL_IFRAME_ENABLED') === '1') {
            this._show();
            return EMPTY;
          }
          return timer(LEAVE_DELAY);
        }),
        takeUntilDestroyed(),
      )
      .subscribe(() => router.navigateByUrl('/'));
  }

  /** What is shown stays until the user leaves, so that new settings don't interrupt the reading. */
  private _show(): void {
    // Only an accepted address blocks later settings; after a refused one, the next emission tries
    // again.
    if (this.address()) {
      return;
    }
    const address = safeAddress(
      this._settingsService.getContentByKey('NAVIGATION_EXTERNAL_IFRAME_URL'),
    );
    // This check has to come before the bypass, which turns off Angular's own check of the frame's
    // address. Anything else, such as "data:…" or null, leaves the signal null and draws no frame.
    if (address?.startsWith('http')) {
      this.address.set(this._sanitizer.bypassSecurityTrustResourceUrl(address));
    }
    // Set even if the address was refused, so the header still has its title.
    this.title.set(this._settingsService.getContentByKey('NAVIGATION_EXTERNAL_IFRAME_TEXT_HEADER'));
  }
}
