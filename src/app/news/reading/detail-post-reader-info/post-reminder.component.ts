/*
 * Holds a record of yes-or-no choices that is bound both ways to the parent, and offers buttons
 * that fit it. A change is merged into the record, the buttons are derived from it anew, and a
 * click leaves as one of two outputs. Nothing is sent from here; that is up to whoever listens.
 */
import { Component, computed, inject, input, model, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import {
  ButtonsClickEvent,
  ButtonsComponent,
  ButtonsItem,
} from '@shell/widgets/buttons/buttons.component';
import { FormRowComponent } from '@shell/widgets/layout/form-row.component';
import { FormRowItemComponent } from '@shell/widgets/layout/form-row-item.component';
import { InfoBoxComponent } from '@shell/widgets/status/info-box/info-box.component';
import { PostReminder } from '../../news.model';

/** Asks whom to remind of a post. */
@Component({
  selector: 'zen-base-post-reminder',
  imports: [
    ButtonsComponent,
    FormBooleanInputComponent,
    FormRowComponent,
    FormRowItemComponent,
    InfoBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './post-reminder.component.html',
  styleUrl: './post-reminder.component.scss',
})
export class PostReminderComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly choices = model.required<PostReminder>();
  readonly isSending = input(false);
  readonly cancelled = output();
  readonly confirmed = output();

  protected readonly buttons = computed<readonly ButtonsItem[]>(() => {
    const cancel = { id: 'cancel', text: this._translatePipe.transform('cancel'), is_dark: true };
    const text = this._translatePipe.transform('read_info.send_reminder', 'news_channel');
    // As long as every value is falsy, only cancel is offered; a single true among them adds the
    // `remind` button.
    const isAnyChosen = Object.values(this.choices()).some(Boolean);
    return isAnyChosen ? [cancel, { id: 'remind', text }] : [cancel];
  });

  protected choose(change: Partial<PostReminder>): void {
    // Makes a new object, since a signal tells its readers nothing when it gets the same reference
    // again. Keys that `change` lacks keep their values.
    this.choices.update((choices) => ({ ...choices, ...change }));
  }

  protected press({ button }: ButtonsClickEvent): void {
    if (button.id === 'cancel') {
      this.cancelled.emit();
    } else {
      this.confirmed.emit();
    }
  }
}
