/*
 * Waits for PrivacyService to report that an agreement is needed, then picks one of two ways.
 * Without begun work it navigates to the page of the agreements; with begun work it loads the
 * frame and shows it over the page. An answer or a finished navigation takes the layer away again.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, merge } from 'rxjs';

import { PrivacyService } from '@core/account/privacy.service';
import { RoutePaths } from '@core/route-paths';
import { LazyPart } from '@shell/page/lazy-part';
import { UnsavedWorkService } from '@shell/page/unsaved-work';
import { PolicyFrameComponent } from './policy-frame.component';

/** Leads to the open policies, or shows them over the page when that holds begun work. */
@Component({
  selector: 'zen-policy-layer',
  imports: [PolicyFrameComponent],
  template: `
    @defer (when frame.isLoaded()) {
      @if (isShown()) {
        <zen-policy-frame />
      }
    }
  `,
})
export class PolicyLayerComponent {
  private readonly _router = inject(Router);
  private readonly _unsavedWorkService = inject(UnsavedWorkService);

  protected readonly isShown = signal(false);
  protected readonly frame = new LazyPart(() => import('./policy-frame.component'), {
    isFetchedAhead: false,
  });

  constructor() {
    const { privacyAgreementNeeded$ } = inject(PrivacyService);
    const answered$ = privacyAgreementNeeded$.pipe(filter((isNeeded) => !isNeeded));
    const pageChanged$ = this._router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
    );
    // Over a page the agreement doesn't navigate after the last answer, so a false from the
    // service has to close the layer, too.
    merge(answered$, pageChanged$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.isShown.set(false));
    privacyAgreementNeeded$
      .pipe(
        filter((isNeeded) => isNeeded && !this.isShown()),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this._open());
  }

  private async _open(): Promise<void> {
    if (this._unsavedWorkService.hasWork) {
      const isLoaded = await this.frame.loadOrTell();
      // The user may have left the page meanwhile.
      this.isShown.set(isLoaded && this._unsavedWorkService.hasWork);
    } else {
      await this._router.navigateByUrl(`/${RoutePaths.privacyAgreements}`);
    }
  }
}
