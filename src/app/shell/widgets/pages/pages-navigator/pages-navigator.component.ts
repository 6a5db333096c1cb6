import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  input,
  output,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NavigationCreateButtonComponent } from '../../buttons/create/navigation-create-button.component';

/** The active page while the entry before the numbers is chosen, or nothing is. */
export const NO_PAGE = -1;

const WINDOW = 5;

export interface PageClick {
  /** Counted from 1. */
  readonly pageNumber: number;
  readonly pageId: number;
}

/** The numbers of the pages around the active one, for `*navigationContent`. */
@Component({
  selector: 'zen-base-pages-navigator',
  imports: [NavigationCreateButtonComponent, TranslatePipe],
  templateUrl: './pages-navigator.component.html',
  styleUrl: './pages-navigator.component.scss',
})
export class PagesNavigatorComponent {
  /** Their ids, in order. */
  readonly pages = input<readonly number[]>([]);
  readonly emptyPages = input<readonly number[]>([]);
  readonly activePage = input(NO_PAGE);
  /** The text of an entry before the numbers; without one there is none. */
  readonly startText = input<string | null>();
  /** Offers to add a page and to remove the active one. */
  readonly canEdit = input(false);
  readonly startClicked = output();
  readonly pageClicked = output<PageClick>();
  readonly addPage = output();
  readonly removePage = output<number>();

  protected readonly isStartActive = computed(() => this.activePage() === NO_PAGE);
  protected readonly tabs = computed(() => {
    const tabs = this.pages().map((pageId, index) => ({
      pageId,
      pageNumber: index + 1,
      isActive: pageId === this.activePage(),
      isEmpty: pageId !== this.activePage() && this.emptyPages().includes(pageId),
    }));
    const active = tabs.findIndex(({ isActive }) => isActive);
    const start = Math.max(0, Math.min(active - Math.floor(WINDOW / 2), tabs.length - WINDOW));
    return active < 0 ? tabs : tabs.slice(start, start + WINDOW);
  });
  private readonly _strip = viewChild.required<ElementRef<HTMLElement>>('strip');

  constructor() {
    // On a phone, five numbers have no room beside the buttons.
    afterRenderEffect(() => {
      this.tabs();
      const active = this._strip().nativeElement.querySelector('[aria-current]');
      active?.scrollIntoView({ block: 'nearest' });
    });
  }
}
