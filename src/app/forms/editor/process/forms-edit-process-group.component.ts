/*
 * Edits one process group on a draft taken from the inputs, so that nothing reaches the service
 * before `save`. The handlers replace the draft with a changed copy instead of mutating it, and
 * `memberIds` follows from it. `save` reduces the members to ids through `bodyOf`, sends an update
 * or a creation depending on `editGroup`, and then emits the reply or passes the refusal to
 * `_showRefusal`. Leaving goes through `back`, which asks the guard for unsaved input first.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { ContactRecord } from '@contacts/contact.model';
import { ContactChooserComponent } from '@contacts/contact-chooser/contact-chooser.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { FormOptionsComponent } from '@shell/inputs/form-options/form-options.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { holdPage } from '@shell/page/slots/page-frame';
import { askAfterInput } from '@shell/page/unsaved-work';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import {
  FormTemplate,
  ProcessGroup,
  ProcessGroupBody,
  ProcessGroupType,
  ProcessUser,
} from '../../forms.model';
import { FormsService } from '../../forms.service';
import { FormsContactPushItemComponent } from '../../process/people/forms-contact-push-item.component';
import { userIdOf } from '../../process/process-rules';

/** The panel in which a group of the process is created or changed. It saves by itself. */
@Component({
  selector: 'zen-forms-edit-process-group',
  imports: [
    ContactChooserComponent,
    FormBooleanInputComponent,
    FormOptionsComponent,
    FormsContactPushItemComponent,
    FormsModule,
    PagesPanelComponent,
    ProgressButtonComponent,
    StateIconComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './forms-edit-process-group.component.html',
  styleUrl: './forms-edit-process-group.component.scss',
  hostDirectives: [SlidingPanelDirective],
})
export class FormsEditProcessGroupComponent {
  private readonly _formsService = inject(FormsService);
  private readonly _messageService = inject(MessageService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly form = input.required<FormTemplate>();
  /** That of a new group. */
  readonly groupType = input<ProcessGroupType>('review');
  readonly editGroup = input<ProcessGroup>();
  /** Names the panel to a screen reader. */
  readonly label = input<string>();
  readonly requestCancel = output();
  /** The template in the service has the group already. */
  readonly saved = output<ProcessGroup>();

  /**
   * Starts again from the inputs whenever `editGroup` or `groupType` changes, which discards the
   * edits made so far.
   */
  protected readonly draft = linkedSignal(() => draftOf(this.editGroup(), this.groupType()));
  protected readonly memberIds = computed(() => this.draft().process_users.map(userIdOf));
  protected readonly isChoosingUsers = signal(false);
  protected readonly errors = signal<readonly string[]>([]);
  protected readonly saving = new Sending();
  protected readonly fillerOptions = [
    { value: 0, label: this._translatePipe.transform('no') },
    { value: 1, label: this._translatePipe.transform('process_single_contact', 'forms') },
    { value: 2, label: this._translatePipe.transform('process_contact_group', 'forms') },
  ];

  /**
   * Set by hand wherever members change, because picking people fires no `input` event. It isn't
   * reset, so a choice that is undone later still counts as input.
   */
  private _hasPicked = false;
  private readonly _input = askAfterInput(() => this._hasPicked);

  constructor() {
    holdPage(this.saving.isBusy);
  }

  /** Out of the choice of people, or else out of the panel. */
  back(): void {
    // The choice of people is a step inside the panel: the first call only ends that step and
    // keeps the draft, and it takes another call to leave.
    if (this.isChoosingUsers()) {
      this.isChoosingUsers.set(false);
    } else {
      this._input.mayClose$().subscribe(() => this.requestCancel.emit());
    }
  }

  protected set(change: Partial<ProcessGroupBody>): void {
    this.draft.update((draft) => ({ ...draft, ...change }));
  }

  /**
   * Options arrive as strings, so `['2']` is stored as 2, and an empty list falls back to 0.
   */
  protected chooseFillerOption([value = '0']: readonly string[]): void {
    this.set({ custom_user_choose_option: Number(value) });
  }

  protected setPeople(people: readonly ContactRecord[]): void {
    // The spread order matters: defaults first, then the known member, then the contact record. If
    // user 5 is in the draft with push on and 5 and 8 are passed, 5 keeps its push flag and 8
    // starts with both flags off. A member who isn't in `people` is dropped.
    const known = new Map(this.draft().process_users.map((member) => [userIdOf(member), member]));
    const process_users = people.map((user) => ({
      is_push_enabled: false,
      is_mail_enabled: false,
      ...known.get(user.id),
      user,
    }));
    this.set({ process_users });
    this._hasPicked = true;
  }

  /**
   * Without a replacement the member at `index` is removed, with one it is exchanged in place.
   * `toSpliced` returns a copy, so the array in the old draft stays untouched.
   */
  protected replaceMember(index: number, ...replacement: ProcessUser[]): void {
    this.set({ process_users: this.draft().process_users.toSpliced(index, 1, ...replacement) });
    this._hasPicked = true;
  }

  protected save(): void {
    const [{ id }, group, body] = [this.form(), this.editGroup(), bodyOf(this.draft())];
    this.errors.set([]);
    this.saving.send(
      group
        ? this._formsService.formEditProcessGroup$(id, group.id, body)
        : this._formsService.formAddProcessGroup$(id, body),
      { done: (reply) => this.saved.emit(reply), failed: (error) => this._showRefusal(error) },
    );
  }

  private _showRefusal(refusal: HttpErrorResponse): void {
    // The codes are looked for under whatever key the body uses, as a single value or a list: `{
    // a: ['no_process_user'] }` and `{ a: 'no_process_user' }` both match. A null body gives no
    // codes and ends in the general failure message.
    const codes = Object.values<unknown>(
      (refusal.error as Record<string, unknown> | null) ?? {},
    ).flat();
    if (codes.includes('no_process_user')) {
      this.errors.set([this._translatePipe.transform('process_error_no_process_user', 'forms')]);
    } else {
      this._messageService.tellFailure(refusal);
    }
  }
}

/**
 * Deleted users are left out here, so the next `save` sends the group without them. A bare id is
 * kept, since it carries no `is_deleted` to check.
 */
function draftOf(group: ProcessGroup | undefined, type: ProcessGroupType): ProcessGroupBody {
  return {
    custom_user_choose_option: group?.custom_user_choose_option ?? 0,
    is_custom_user_choose_push_enabled: !!group?.is_custom_user_choose_push_enabled,
    is_custom_user_choose_mail_enabled: !!group?.is_custom_user_choose_mail_enabled,
    process_users:
      group?.process_users.filter(({ user }) => typeof user === 'number' || !user.is_deleted) ?? [],
    group_type: group?.group_type ?? type,
    title: group?.title ?? '',
  };
}

/**
 * A member may hold a whole contact record, but the request carries just the id and the two flags.
 */
function bodyOf(draft: ProcessGroupBody): ProcessGroupBody {
  const process_users = draft.process_users.map((member) => ({
    is_push_enabled: member.is_push_enabled,
    is_mail_enabled: member.is_mail_enabled,
    user: userIdOf(member),
  }));
  return { ...draft, process_users };
}
