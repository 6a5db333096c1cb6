/*
 * Holds the answer in two signals, the yes or no and the text of the reason, and emits both
 * together when the reviewer finishes. The box for the reason is shown only for a no. Nothing is
 * sent from here: the parent gets either the decision or the wish to cancel, and closes the panel
 * itself. Leaving the page and dismissing the panel both ask first if a reason has been typed.
 */
import { Component, inject, output, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { Question } from '@shell/page/question';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { ButtonsComponent, ButtonsItem } from '@shell/widgets/buttons/buttons.component';
import { ReviewDecision } from '../../forms.model';

/** Asks a reviewer for a yes, or for a no with its reason. For a panel. */
@Component({
  selector: 'zen-forms-form-fill-review-complete',
  imports: [
    ButtonsComponent,
    FormBooleanInputComponent,
    FormsModule,
    TextBoxComponent,
    TranslatePipe,
  ],
  template: `
    <zen-base-form-boolean-input
      [initial]="true"
      [label]="'form_fill_approve' | translate: 'forms'"
      [labelFalse]="'form_fill_approve_no' | translate: 'forms'"
      [labelTrue]="'form_fill_approve_yes' | translate: 'forms'"
      (change)="isApproved.set($event)"
    />
    @if (!isApproved()) {
      <zen-base-text-box
        name="explanation_message"
        [maxLength]="255"
        [placeholder]="'form_fill_approve_reject_reason' | translate: 'forms'"
        [singleRow]="true"
        [(ngModel)]="reason"
      />
    }
    <zen-base-buttons [buttons]="buttons" (buttonClick)="answer($event.button)" />
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: grid;
      gap: u(30);
    }
  `,
})
export class FormsFormFillReviewCompleteComponent {
  /**
   * Has to stand above `buttons`, whose initializer already uses it; class fields are set in the
   * order they are written.
   */
  private readonly _translatePipe = inject(TranslatePipe);

  readonly requestCancel = output();
  readonly requestApprove = output<ReviewDecision>();

  /**
   * Must agree with `[initial]` in the template. Otherwise the input would show one answer while
   * an untouched panel sends the other.
   */
  protected readonly isApproved = signal(true);
  protected readonly reason = signal('');
  protected readonly buttons: readonly ButtonsItem[] = [
    { id: 'cancel', text: this._translatePipe.transform('cancel'), is_dark: true },
    { id: 'finish', text: this._translatePipe.transform('form_fill_approve_finish', 'forms') },
  ];

  private readonly _question = new Question();

  constructor() {
    // Spaces alone are no input: they trim to an empty text, and no question is asked.
    askBeforeLeaving(() => !!this.reason().trim());
  }

  /** For Escape, Android's button and a tap beside the panel. */
  dismiss(): void {
    // The same test as for leaving the page, so both ways out ask about the same input.
    this._question
      .confirmIf$(!!this.reason().trim(), 'discard_changes')
      .subscribe(() => this.requestCancel.emit());
  }

  /**
   * Cancelling by the button goes without the question that `dismiss` asks. Any id other than
   * `cancel` counts as finishing.
   */
  protected answer({ id }: ButtonsItem): void {
    if (id === 'cancel') {
      this.requestCancel.emit();
    } else {
      this.requestApprove.emit({
        is_approved: this.isApproved(),
        explanation_message: this.reason(),
      });
    }
  }
}
