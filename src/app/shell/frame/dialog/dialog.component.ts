/*
 * Draws a dialog in one of two forms, depending on whether it has buttons. With buttons it is an
 * alertdialog inside a focus layer, and the parent hears of an answer or a dismissal. Without them
 * it is a plain box, announced as an alert for errors and as a status otherwise.
 */
import { Component, computed, input, output } from '@angular/core';

import { FocusLayerDirective } from '../../page/focus-layer.directive';
import { ButtonsClickEvent, ButtonsComponent } from '../../widgets/buttons/buttons.component';
import { Dialog, DialogButton } from '../header/header.model';

/** Draws one message or question with its answers. */
@Component({
  selector: 'zen-base-dialog',
  imports: [ButtonsComponent, FocusLayerDirective],
  template: `
    @if (dialog(); as dialog) {
      @if (buttons().length) {
        <div
          class="box"
          role="alertdialog"
          aria-labelledby="dialog-text"
          zenFocusLayer
          [class.error]="dialog.error"
          (dismissed)="dismissed.emit()"
        >
          <p id="dialog-text" class="text" [innerHTML]="dialog.text"></p>
          <zen-base-buttons [buttons]="buttons()" (buttonClick)="answer($event)" />
        </div>
      } @else {
        <div
          class="box"
          [class.error]="dialog.error"
          [attr.role]="dialog.error ? 'alert' : 'status'"
        >
          <p class="text" [innerHTML]="dialog.text"></p>
        </div>
      }
    }
  `,
  styleUrl: './dialog.component.scss',
})
export class DialogComponent {
  readonly dialog = input<Dialog | null>();
  readonly buttonClicked = output<DialogButton>();
  readonly dismissed = output();

  /**
   * A missing dialog or button list gives an empty array, which selects the plain box. The key
   * travels as the id: key "yes" with color "dark" becomes id "yes" with is_dark true.
   */
  protected readonly buttons = computed(() =>
    (this.dialog()?.buttons ?? []).map(({ key, text, color }) => ({
      id: key,
      text,
      is_dark: color === 'dark',
      is_submit: false,
    })),
  );

  /**
   * The widget returns its own kind of button, so the dialog's button is looked up again by key.
   * Keys should differ within a dialog, since the first match wins; without a match nothing is
   * emitted.
   */
  protected answer({ button }: ButtonsClickEvent): void {
    const clicked = this.dialog()?.buttons?.find(({ key }) => key === button.id);
    if (clicked) {
      this.buttonClicked.emit(clicked);
    }
  }
}
