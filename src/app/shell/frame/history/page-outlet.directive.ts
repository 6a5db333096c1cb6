import { ComponentRef, Directive, EnvironmentInjector, inject } from '@angular/core';
import { ActivatedRoute, RouterOutlet } from '@angular/router';

import { ScrollService } from '../../touch/scroll.service';

type Motion = 'forward' | 'backward';

/** How the pages move when one gives way to another, by the depths of both. */
const MOTIONS: Readonly<Record<string, Motion>> = {
  '0-1': 'forward',
  '1-2': 'forward',
  '2-3': 'forward',
  '0-2': 'forward',
  '3-0': 'forward',
  '1-0': 'backward',
  '2-1': 'backward',
  '2-0': 'backward',
};

interface LeavingPage {
  readonly element: HTMLElement;
  readonly depth: number | undefined;
  /** How far it was scrolled, in pixels. */
  readonly scrollTop: number;
}

/** An outlet that slides the pages past each other as the user goes deeper into the app and back. */
@Directive({ selector: 'zen-page-outlet' })
export class PageOutletDirective extends RouterOutlet {
  private readonly _scrollService = inject(ScrollService);

  private _leavingPage: LeavingPage | null = null;

  private get _depth(): number | undefined {
    return this.activatedRouteData.depth as number | undefined;
  }

  private get _element(): HTMLElement {
    const page = (this as unknown as { activated: ComponentRef<unknown> }).activated;
    return page.location.nativeElement as HTMLElement;
  }

  override deactivate(): void {
    if (this.isActivated) {
      const { scrollTopPos: scrollTop } = this._scrollService;
      this._leavingPage = { element: this._element, depth: this._depth, scrollTop };
    }
    super.deactivate();
    this._scrollService.scrollTop();
  }

  override activateWith(route: ActivatedRoute, environmentInjector: EnvironmentInjector): void {
    super.activateWith(route, environmentInjector);
    const leavingPage = this._leavingPage;
    this._leavingPage = null;
    const motion = MOTIONS[`${leavingPage?.depth}-${this._depth}`];
    if (leavingPage && motion) {
      leavingPage.element.style.top = `${-leavingPage.scrollTop}px`;
      slide(leavingPage.element, this._element, motion);
    }
  }
}

/** The old page's component has been destroyed. Only its elements are put back, to slide out. */
function slide(oldPage: HTMLElement, newPage: HTMLElement, motion: Motion): void {
  newPage.before(oldPage);
  oldPage.inert = true;
  oldPage.ariaHidden = 'true';
  play(oldPage, `page-leave-${motion}`, () => oldPage.remove());
  play(newPage, `page-enter-${motion}`);
}

function play(page: HTMLElement, motionClass: string, done?: () => void): void {
  page.classList.add(motionClass);
  const end = (event: AnimationEvent) => {
    if (event.target === page) {
      page.removeEventListener('animationend', end);
      page.classList.remove(motionClass);
      done?.();
    }
  };
  page.addEventListener('animationend', end);
}
