/*
 * Presents one group of the process: its heading, its fixed members, those whom the filler chose,
 * and the text that offers to add somebody. It changes none of this itself. Edits leave as
 * outputs, and the new state comes back through the inputs, from which the computed values follow.
 * Profiles are opened through a stream in ContactService that other components use as well.
 */
import { Component, computed, DestroyRef, inject, input, output } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { FormFill, ProcessGroup, ProcessUser } from '../../forms.model';
import { FormsService } from '../../forms.service';
import { MemberService } from '../member.service';
import { PersonNameComponent } from '../person-name.component';
import { userIdOf } from '../process-rules';

/** One step of the process with its members. */
@Component({
  selector: 'zen-forms-edit-process-group-list-item',
  imports: [PersonNameComponent, PersonNamePipe, StateIconComponent, TranslatePipe],
  templateUrl: './forms-edit-process-group-list-item.component.html',
  styleUrl: './forms-edit-process-group-list-item.component.scss',
  host: { role: 'group', '[attr.aria-label]': 'heading()' },
})
export class FormsEditProcessGroupListItemComponent {
  private readonly _contactService = inject(ContactService);
  private readonly _formsService = inject(FormsService);
  private readonly _memberService = inject(MemberService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly processGroup = input.required<ProcessGroup>();
  readonly orderNumber = input.required<number>();
  readonly fill = input<FormFill | null>(null);
  /** The members whom the filler has added. */
  readonly chosen = input<readonly ProcessUser[]>([]);
  readonly isEditDisabled = input(false);
  readonly chosenChange = output<readonly ProcessUser[]>();
  readonly requestGroupEdit = output<ProcessGroup>();
  readonly requestGroupRemove = output<ProcessGroup>();
  readonly requestGroupCustomUserEdit = output<ProcessGroup>();

  /**
   * The host also binds this as the aria-label of the whole step.
   */
  protected readonly heading = computed(() => {
    const label = this._formsService.formProcessGroupLabel(this.processGroup());
    return `${this._translatePipe.transform('step', 'forms')} ${this.orderNumber()}: ${label}`;
  });
  protected readonly chosenPeople = computed(() => this._peopleOf(this.chosen()));
  protected readonly members = computed(() => this._peopleOf(this.processGroup().process_users));
  /** The key of the text that says that the filler adds somebody; null once they have, or can't. */
  protected readonly choiceKey = computed(() => {
    const { custom_user_choose_option: option, group_type } = this.processGroup();
    const fill = this.fill();
    const isReview = group_type === 'review';
    // Without an option the group's members are fixed, and the filler has nothing to add.
    if (!option) {
      return null;
    }
    if (fill) {
      // A rejected fill is open to changes like a draft. One chosen person is enough to withdraw
      // the offer, even where the option allows several.
      const isOpen = ['draft', 'rejected'].includes(fill.state) && !this.chosen().length;
      return isOpen ? `process_add_${isReview ? 'reviewer' : 'receiver'}` : null;
    }
    // Without a fill, the text only announces the later choice. A review group with option 2 gives
    // process_extend_reviewer_plural_by_fill_user.
    return isReview
      ? `process_extend_reviewer_${option === 1 ? 'single' : 'plural'}_by_fill_user`
      : 'process_add_receiver_by_fill_user';
  });

  constructor() {
    // The stream outlives this component, so a profile opened from here would otherwise stay
    // selected after the step is gone.
    inject(DestroyRef).onDestroy(() => this._contactService.contactDetailOverlay$.next(null));
  }

  protected openProfile({ id, is_deleted }: ContactRecord): void {
    // A deleted contact has no profile to open; null also clears one that was selected before.
    this._contactService.contactDetailOverlay$.next(is_deleted ? null : id);
  }

  protected takeOut({ id }: ContactRecord): void {
    // Emits a new list and leaves the input as it is, so the person stays on screen until the
    // parent passes the list back. userIdOf makes the comparison work for bare ids, too.
    this.chosenChange.emit(this.chosen().filter((member) => userIdOf(member) !== id));
  }

  private _peopleOf(members: readonly ProcessUser[]): ContactRecord[] {
    return members.map((member) => this._memberService.personOf(member));
  }
}
