import { Component, computed, input, output } from '@angular/core';

import { ButtonsClickEvent, ButtonsComponent } from '../../widgets/buttons/buttons.component';
import { Dialog, DialogButton } from '../header/header.model';

/** Draws one message or question with its answers. */
@Component({
  selector: 'zen-base-dialog',
  imports: [ButtonsComponent],
  template: `
    @if (dialog(); as dialog) {
      <div class="box" [class.error]="dialog.error" [attr.role]="dialog.error ? 'alert' : 'status'">
        <p class="text" [innerHTML]="dialog.text"></p>
        @if (buttons().length) {
          <zen-base-buttons [buttons]="buttons()" (buttonClick)="answer($event)" />
        }
      </div>
    }
  `,
  styleUrl: './dialog.component.scss',
})
export class DialogComponent {
  readonly dialog = input<Dialog | null>();
  readonly buttonClicked = output<DialogButton>();

  protected readonly buttons = computed(() =>
    (this.dialog()?.buttons ?? []).map(({ key, text, color }) => ({
      id: key,
      text,
      is_dark: color === 'dark',
      is_submit: false,
    })),
  );

  protected answer({ button }: ButtonsClickEvent): void {
    const clicked = this.dialog()?.buttons?.find(({ key }) => key === button.id);
    if (clicked) {
      this.buttonClicked.emit(clicked);
    }
  }
}
