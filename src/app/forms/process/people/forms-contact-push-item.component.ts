/*
 * Holds one member of a process group, finds the person behind it and writes changes back. The
 * member is a two-way model: set replaces it with a changed copy, and the parent receives that
 * copy. The person is only derived from it and never written into it.
 */
import { Component, computed, inject, input, model, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { ProfileImageComponent } from '@shell/widgets/people/profile-image/profile-image.component';
import { ProcessUser } from '../../forms.model';
import { MemberService } from '../member.service';

/** A member of a group, and how they are told of a form that waits for them. */
@Component({
  selector: 'zen-forms-contact-push-item',
  imports: [
    FormBooleanInputComponent,
    PersonNamePipe,
    ProfileImageComponent,
    StateIconComponent,
    TranslatePipe,
  ],
  templateUrl: './forms-contact-push-item.component.html',
  styleUrl: './forms-contact-push-item.component.scss',
})
export class FormsContactPushItemComponent {
  private readonly _memberService = inject(MemberService);

  readonly processUser = model.required<ProcessUser>();
  readonly removeEnabled = input(true);
  readonly pushAvailable = input(true);
  readonly emailAvailable = input(true);
  /**
   * Only asks; the parent has to take the member out of the group.
   */
  readonly requestRemove = output<ProcessUser>();

  /**
   * For a bare id this is at first a placeholder named '…'. personOf reads a signal of the
   * service, so the person is computed again when the server has answered.
   */
  protected readonly person = computed(() => this._memberService.personOf(this.processUser()));

  /**
   * Fields that the change doesn't name keep their values.
   */
  protected set(change: Partial<ProcessUser>): void {
    this.processUser.update((member) => ({ ...member, ...change }));
  }
}
