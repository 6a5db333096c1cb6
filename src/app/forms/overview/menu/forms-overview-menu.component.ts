/*
 * Stacks the search bar above the links to creating a form and to the hidden forms. In the hidden
 * lists both links fall away and the bar stands alone. The same flag goes down to the bar, which
 * picks by it the list to search, and the bar's event goes up unchanged.
 */
import { Component, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { FormsRoutes } from '../../forms.model';
import { FormsService } from '../../forms.service';
import { FormsSearchBarComponent } from './forms-search-bar.component';

/** The search, and the ways to a new template and to the hidden forms. */
@Component({
  selector: 'zen-forms-overview-menu',
  imports: [FormsSearchBarComponent, RouterLink, StateIconComponent, TranslatePipe],
  template: `
    <zen-forms-search-bar [isHiddenSearch]="isHiddenSearch()" (searched)="searched.emit()" />
    @if (!isHiddenSearch()) {
      @if (canCreate()) {
        <a class="entry" [routerLink]="'/' + routes.formsCreate">
          <zen-base-state-icon state="create" size="big" />
          {{ 'create_form' | translate: 'forms' }}
        </a>
      }
      <a class="entry" [routerLink]="'/' + routes.formsOverviewHidden">
        <zen-base-state-icon state="archive" size="big" />
        {{ 'hidden_forms' | translate: 'forms' }}
      </a>
    }
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: grid;
      gap: u(16);
    }

    .entry {
      display: flex;
      min-height: var(--tap);
      align-items: center;
      color: inherit;
      gap: u(24);
    }
  `,
})
export class FormsOverviewMenuComponent {
  /** Holds only the search, and that of the hidden lists. */
  readonly isHiddenSearch = input(false);
  /**
   * Carries no text; a parent that needs it has to read it from the list's data.
   */
  readonly searched = output();

  /**
   * Undefined until canCreate$ emits, which the template takes as a no, so the link to a new form
   * appears only once the right is known.
   */
  protected readonly canCreate = toSignal(inject(FormsService).canCreate$);
  /**
   * A template sees only the members of its class, so the imported constant needs a field here.
   */
  protected readonly routes = FormsRoutes;
}
