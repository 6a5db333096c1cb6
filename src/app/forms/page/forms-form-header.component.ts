import { Component, input, output } from '@angular/core';

import { PagesHeaderComponent } from '@shell/widgets/pages/pages-header/pages-header.component';
import { FormTranslationTitle } from '../forms.model';

/** The title bar of a template or a fill, for `*headerLeftContent`. */
@Component({
  selector: 'zen-forms-form-header',
  imports: [PagesHeaderComponent],
  template: `
    <zen-base-pages-header
      [text]="formTranslationTitle()?.title ?? form()?.title ?? ''"
      [hoverText]="form()?.title"
      [subText]="subText()"
      [showLeftCancel]="showLeftCancel()"
      (menuClicked)="menuClicked.emit()"
      (cancelClicked)="cancelClicked.emit()"
      (closeClicked)="closeClicked.emit()"
    />
  `,
  styles: ':host { display: block; }',
})
export class FormsFormHeaderComponent {
  readonly form = input<{ readonly title: string } | null>();
  readonly formTranslationTitle = input<FormTranslationTitle | null>();
  readonly subText = input<string | null>();
  /** While a panel is open: one cross at the left, in the place of the menu and the way out. */
  readonly showLeftCancel = input(false);
  readonly menuClicked = output();
  readonly cancelClicked = output();
  readonly closeClicked = output();
}
