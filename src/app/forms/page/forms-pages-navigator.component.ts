/*
 * Adapts the shared pages navigator to forms: it names the start entry after the process and
 * passes clicks, additions and removals on as events. It keeps no state, so the parent has to
 * answer an event by changing the inputs.
 */
import { Component, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import {
  NO_PAGE,
  PageClick,
  PagesNavigatorComponent,
} from '@shell/widgets/pages/pages-navigator/pages-navigator.component';
import '../forms.texts';

/** The process and the pages of a template, for `*navigationContent`. */
@Component({
  selector: 'zen-forms-pages-navigator',
  imports: [PagesNavigatorComponent, TranslatePipe],
  template: `
    <zen-base-pages-navigator
      [pages]="pages()"
      [activePage]="activePage()"
      [startText]="'process' | translate: 'forms'"
      [canEdit]="!isEditDisabled()"
      (startClicked)="processClicked.emit()"
      (pageClicked)="pageClicked.emit($event)"
      (addPage)="addPage.emit()"
      (removePage)="removePage.emit($event)"
    />
  `,
  styles: ':host { display: block; }',
})
export class FormsPagesNavigatorComponent {
  /** Their ids, in order. */
  readonly pages = input<readonly number[]>([]);
  /** `NO_PAGE` stands for the process. */
  readonly activePage = input(NO_PAGE);
  /**
   * Turned round for the navigator, which asks if editing is allowed; left unset, it is.
   */
  readonly isEditDisabled = input(false);
  /**
   * The start entry is no page, so its click has an output of its own.
   */
  readonly processClicked = output();
  readonly pageClicked = output<PageClick>();
  readonly addPage = output();
  readonly removePage = output<number>();
}
