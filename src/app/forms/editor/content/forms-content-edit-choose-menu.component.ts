/*
 * Offers a menu of three entries and turns the chosen one into one of three outputs. It opens
 * nothing itself: the host has to listen and show the matching panel.
 */
import { Component, output } from '@angular/core';

import '@form-fields/form-components.texts';
import {
  ActionMenuComponent,
  MenuAction,
} from '@shell/widgets/menu/action-menu/action-menu.component';
import '../../forms.texts';

/** The three kinds of content that a page can get. */
@Component({
  selector: 'zen-forms-content-edit-choose-menu',
  imports: [ActionMenuComponent],
  template: '<zen-base-action-menu scope="forms" [columns]="3" [actions]="actions" />',
})
export class FormsContentEditChooseMenuComponent {
  /**
   * The outputs carry no value; which of them fires is all that the host learns.
   */
  readonly requestCreateInformation = output();
  readonly requestCreateContent = output();
  readonly requestCreateMultipleChoice = output();

  /**
   * The middle entry names no scope, while the other two name "form_components" in place of the
   * menu's "forms".
   */
  protected readonly actions: readonly MenuAction[] = [
    {
      key: 'forminfo',
      scope: 'form_components',
      icon: 'docs_info',
      isShown: true,
      run: () => this.requestCreateInformation.emit(),
    },
    {
      key: 'content_item',
      icon: 'form',
      isShown: true,
      run: () => this.requestCreateContent.emit(),
    },
    {
      key: 'formmultiplechoice',
      scope: 'form_components',
      icon: 'multiple_choice',
      isShown: true,
      run: () => this.requestCreateMultipleChoice.emit(),
    },
  ];
}
