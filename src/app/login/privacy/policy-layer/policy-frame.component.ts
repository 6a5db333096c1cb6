/*
 * Lays the privacy agreement over the current page, in a fixed dialog with a header and navigation
 * of its own. The services in the providers list get separate instances here, so the agreement
 * sets the title, dialogs and scroll target of this frame and leaves those of the page below
 * alone. The agreement gets isOverPage as true, which keeps it from navigating after the last
 * answer.
 */
import { afterNextRender, Component, ElementRef, inject, viewChild } from '@angular/core';

import { NavigationService } from '@core/navigation/navigation.service';
import { HeaderComponent } from '@shell/frame/header/header.component';
import { HeaderService } from '@shell/frame/header/header.service';
import { HEADER_LAYERS } from '@shell/frame/header/header-extras';
import { NavigationComponent } from '@shell/frame/navigation/navigation.component';
import { ModalService } from '@shell/frame/overlay/modal.service';
import { OverlayService } from '@shell/frame/overlay/overlay.service';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { HeldPageService } from '@shell/page/held-page.service';
import { MessageService } from '@shell/page/message.service';
import { ScrollService } from '@shell/touch/scroll.service';
import { PrivacyAgreementComponent } from '../privacy-agreement/privacy-agreement.component';

/** The policies in a frame of their own, so that the page below keeps its title, panels and questions. */
@Component({
  selector: 'zen-policy-frame',
  imports: [FocusLayerDirective, HeaderComponent, NavigationComponent, PrivacyAgreementComponent],
  providers: [
    HeaderService,
    HeldPageService,
    MessageService,
    ModalService,
    NavigationService,
    OverlayService,
    ScrollService,
    { provide: HEADER_LAYERS, useValue: [] },
  ],
  template: `
    <div class="frame" role="dialog" aria-modal="true" zenFocusLayer>
      <zen-base-header />
      <main #content class="content"><zen-base-privacy-agreement [isOverPage]="true" /></main>
      <zen-base-navigation />
    </div>
  `,
  styles: `
    .frame {
      position: fixed;
      z-index: 998;
      display: flex;
      flex-direction: column;
      background: var(--color-surface);
      container: frame / size;
      inset: 0;
    }

    .content {
      min-height: 0;
      flex: 1;
      overflow: hidden auto;
    }
  `,
})
export class PolicyFrameComponent {
  /**
   * Required, because the main element stands in the template without a condition. Reading it
   * before the first rendering would throw.
   */
  private readonly _content = viewChild.required<ElementRef<HTMLElement>>('content');

  constructor() {
    // Taken here because inject() needs the injection context of the constructor, which the later
    // callback lacks. The instance is the one from the providers above.
    const scrollService = inject(ScrollService);
    afterNextRender(() => scrollService.registerContentScrollTarget(this._content()));
  }
}
