/*
 * Shows a download link for an address that the parent passes in, once that address has gone
 * through `safeAddress`. A click leaves the navigation to the browser and asks the parent, a
 * moment later, to close the panel.
 */
import { Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { safeAddress } from '@core/safety/safe-address';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';

/** The link must still be there when the browser follows it. */
const CLOSE_DELAY = 250;

/** Offers the export that the server has prepared. */
@Component({
  selector: 'zen-poll-export-download',
  imports: [PagesPanelComponent, TranslatePipe],
  template: `
    @if (address(); as address) {
      <zen-base-pages-panel
        [heading]="'poll_export_download.analyze_export' | translate: 'poll'"
        (dismissed)="requestClose.emit()"
      >
        <a class="download" target="_blank" rel="noopener" [href]="address" (click)="closeSoon()">
          {{ 'download' | translate }}
        </a>
      </zen-base-pages-panel>
    }
  `,
  styles: `
    @use 'button' as *;

    .download {
      @include text-button;

      display: grid;
      place-items: center;
    }
  `,
  hostDirectives: [SlidingPanelDirective],
})
export class PollExportDownloadComponent {
  private readonly _destroyRef = inject(DestroyRef);

  readonly url = input('');
  readonly requestClose = output();

  /**
   * The template draws the panel only for a truthy address; otherwise the component stays empty.
   */
  protected readonly address = computed(() => safeAddress(this.url()));

  /**
   * This runs on a click, outside an injection context, so `takeUntilDestroyed` needs the
   * DestroyRef passed in. If the component goes within the 250 ms, the timer ends and nothing is
   * emitted.
   */
  protected closeSoon(): void {
    timer(CLOSE_DELAY)
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe(() => this.requestClose.emit());
  }
}
