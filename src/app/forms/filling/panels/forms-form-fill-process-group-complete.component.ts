/*
 * Works in two steps told apart by the `chosen` signal: while it is empty the contact chooser is
 * shown, and once it holds people each has a row for how they are told. A row hands back a changed
 * member, which takes the old one's place in the list, and the button emits the whole list to the
 * parent. Removing the last row empties the list and so brings the chooser back.
 */
import { Component, computed, input, output, signal } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { ContactChooserComponent } from '@contacts/contact-chooser/contact-chooser.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { askAfterInput } from '@shell/page/unsaved-work';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { FormFill, ProcessGroup, ProcessUser } from '../../forms.model';
import { FormsContactPushItemComponent } from '../../process/people/forms-contact-push-item.component';
import { chosenUsersOf, userIdOf } from '../../process/process-rules';

/** Lets the filler choose the people of a group, and then how each is told. For a panel. */
@Component({
  selector: 'zen-forms-form-fill-process-group-complete',
  imports: [
    ContactChooserComponent,
    FormsContactPushItemComponent,
    ProgressButtonComponent,
    TranslatePipe,
  ],
  template: `
    @if (chosen().length) {
      @for (member of chosen(); track idOf(member)) {
        <zen-forms-contact-push-item
          [emailAvailable]="group().is_custom_user_choose_mail_enabled"
          [processUser]="member"
          [pushAvailable]="group().is_custom_user_choose_push_enabled"
          (processUserChange)="replace(member, [$event])"
          (requestRemove)="replace(member, [])"
        />
      }
      <zen-base-progress-button
        [primary]="true"
        [text]="'add_users_' + group().group_type | translate: 'forms'"
        (click)="requestGroupUsersAdd.emit(chosen())"
      />
    } @else {
      <zen-base-contact-chooser
        [dialogMode]="true"
        [excludeUserIds]="fixedIds()"
        [initialSelectedContactIds]="formerIds()"
        [multipleSelection]="group().custom_user_choose_option === 2"
        (contactsAdd)="choose($event)"
      />
    }
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: grid;
      gap: u(30);
      grid-template-columns: minmax(0, 1fr);
    }
  `,
})
export class FormsFormFillProcessGroupCompleteComponent {
  readonly group = input.required<ProcessGroup>();
  readonly fill = input.required<FormFill>();
  readonly requestCancel = output();
  readonly requestGroupUsersAdd = output<readonly ProcessUser[]>();

  protected readonly fixedIds = computed(() => this.group().process_users.map(userIdOf));
  /**
   * Read from the fill and not from `chosen`, so people picked here but not yet emitted aren't
   * preselected when the chooser returns.
   */
  protected readonly formerIds = computed(() =>
    chosenUsersOf(this.group(), this.fill()).map(userIdOf),
  );
  protected readonly chosen = signal<readonly ProcessUser[]>([]);
  protected readonly idOf = userIdOf;

  /**
   * Input begins with the first chosen person; a selection still open inside the chooser doesn't
   * count.
   */
  private readonly _input = askAfterInput(() => this.chosen().length > 0);

  /** For Escape, Android's button and a tap beside the panel. */
  dismiss(): void {
    // The panel doesn't close itself. Any value from `mayClose$` lets the request through, as its
    // content isn't looked at.
    this._input.mayClose$().subscribe(() => this.requestCancel.emit());
  }

  protected choose(contacts: readonly ContactRecord[]): void {
    // Both ways of telling start switched off, also for somebody who had one switched on before.
    // An empty selection leaves the chooser open.
    this.chosen.set(
      contacts.map((user) => ({ user, is_push_enabled: false, is_mail_enabled: false })),
    );
  }

  protected replace(member: ProcessUser, by: readonly ProcessUser[]): void {
    // Matches by user id, as the row emits another object for the same person. One entry in `by`
    // swaps the member in place, none removes it: with A and B, replacing A by `[]` leaves B.
    this.chosen.update((members) =>
      members.flatMap((other) => (userIdOf(other) === userIdOf(member) ? by : other)),
    );
  }
}
