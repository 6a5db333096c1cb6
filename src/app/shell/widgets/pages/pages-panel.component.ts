import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { NavigationService } from '@core/navigation/navigation.service';
import { FocusLayerDirective } from '../../page/focus-layer.directive';

/**
 * The sheet that hangs from the header, for `*customDialogContent`. What is marked `panelFooter` stays
 * in sight while the rest scrolls. Escape arrives as `(dismissed)`.
 */
@Component({
  selector: 'zen-base-pages-panel',
  template: `
    <div class="body">
      @if (heading()) {
        <h2 class="heading">{{ heading() }}</h2>
      }
      <ng-content />
    </div>
    <div class="footer" [inert]="isPaused()"><ng-content select="[panelFooter]" /></div>
  `,
  styleUrl: './pages-panel.component.scss',
  hostDirectives: [{ directive: FocusLayerDirective, outputs: ['dismissed'] }],
  host: { role: 'dialog', '[attr.aria-label]': 'label() ?? heading()' },
})
export class PagesPanelComponent {
  /** What the panel would save isn't whole. */
  protected readonly isPaused = toSignal(inject(NavigationService).contentsPaused$, {
    requireSync: true,
  });

  readonly heading = input<string>();
  /** Names a panel without a heading to a screen reader. */
  readonly label = input<string>();
}
