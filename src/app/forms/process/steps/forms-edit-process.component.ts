/*
 * Lays out the groups of a template as steps and decides what may be done with them. The mode
 * follows from the fill and the user's part in it; the lock and the details of each step follow
 * from the mode. Wishes to create or edit go to the host as outputs, while the removal of a group
 * is sent to the server from here. The filler's choice is a model, so changes to it reach the host
 * as well.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, model, output, signal } from '@angular/core';
import { finalize } from 'rxjs';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { MessageService } from '@shell/page/message.service';
import { NavigationCreateButtonComponent } from '@shell/widgets/buttons/create/navigation-create-button.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import {
  FormFill,
  FormTemplate,
  ProcessGroup,
  ProcessGroupChoice,
  ProcessUser,
  ProcessUserContextState,
} from '../../forms.model';
import { FormsService } from '../../forms.service';
import { groupsOf } from '../process-rules';
import { FormsEditProcessGroupListItemComponent } from './forms-edit-process-group-list-item.component';

/**
 * The states in which the choice of people is open. Typed as numbers so that includes accepts any
 * state.
 */
const FILLER_STATES: readonly number[] = [
  ProcessUserContextState.fill,
  ProcessUserContextState.rejected,
];

/**
 * The steps that a form walks through: for its author to build, or for a filler to name the people
 * who are left to them. What the host puts inside, the comments, stands below the last step.
 */
@Component({
  selector: 'zen-forms-edit-process',
  imports: [
    DatePipe,
    FormsEditProcessGroupListItemComponent,
    NavigationCreateButtonComponent,
    NgTemplateOutlet,
    PersonNamePipe,
    TranslatePipe,
  ],
  templateUrl: './forms-edit-process.component.html',
  styleUrl: './forms-edit-process.component.scss',
})
export class FormsEditProcessComponent {
  private readonly _formsService = inject(FormsService);
  private readonly _messageService = inject(MessageService);

  readonly form = input.required<FormTemplate>();
  readonly fill = input<FormFill | null>(null);
  /** Whom the filler has chosen; replaced when they take somebody out. */
  readonly fillCustomChooseProcessData = model<readonly ProcessGroupChoice[]>([]);
  readonly incompleteGroupIds = input<readonly number[]>([]);
  /** With null, the template and the state of the fill decide. */
  readonly isEditDisabled = input<boolean | null>(null);
  readonly requestCreateReviewGroup = output();
  readonly requestCreateReceiveGroup = output();
  readonly requestGroupEdit = output<ProcessGroup>();
  readonly requestGroupCustomUserEdit = output<ProcessGroup>();

  /**
   * No fill means that the template itself is being built; with one, the user's state decides
   * between choosing and looking on.
   */
  protected readonly mode = computed(() => {
    const fill = this.fill();
    if (!fill) {
      return 'edit_form';
    }
    const state = this._formsService.formFillProcessUserContextState(fill, this.form());
    return FILLER_STATES.includes(state) ? 'edit_fill' : 'view_process';
  });
  protected readonly isLocked = computed(
    () => this.isEditDisabled() ?? (this.mode() === 'view_process' || !this.form().is_editable),
  );
  protected readonly canAdd = computed(() => !this.fill() && this.form().is_editable);
  protected readonly steps = computed(() => {
    const [form, fill, mode] = [this.form(), this.fill(), this.mode()];
    // The choice counts only while the filler edits; in the other modes every step gets an empty
    // list of chosen people.
    const choices = mode === 'edit_fill' ? this.fillCustomChooseProcessData() : [];
    return groupsOf(form).map((group) => ({
      group,
      chosen: choices.find((choice) => choice.group === group.id)?.users ?? [],
      isIncomplete: mode === 'edit_fill' && this.incompleteGroupIds().includes(group.id),
      isFuture:
        mode === 'view_process' &&
        !!fill &&
        this._formsService.formFillProcessGroupIsFuture(fill, form, group),
    }));
  });
  /**
   * The groups whose removal is under way; several can run side by side.
   */
  protected readonly removingIds = signal<readonly number[]>([]);

  protected removeGroup({ id }: ProcessGroup): void {
    // A second click would send the same removal again.
    if (this.removingIds().includes(id)) {
      return;
    }
    this.removingIds.update((ids) => [...ids, id]);
    // The step goes only when the host passes a form without the group. finalize runs after a
    // failure, too, so the removal can then be tried again.
    this._formsService
      .formRemoveProcessGroup$(this.form().id, id)
      .pipe(finalize(() => this.removingIds.update((ids) => ids.filter((other) => other !== id))))
      .subscribe({ error: (error) => this._messageService.tellFailure(error) });
  }

  protected setChosen({ id }: ProcessGroup, users: readonly ProcessUser[]): void {
    // Replaces the people of an entry that exists and adds none for a group without one. Taking 2
    // out of [2, 3] leaves the entry with [3]; when the last one goes, the entry stays with an
    // empty list.
    this.fillCustomChooseProcessData.update((choices) =>
      choices.map((choice) => (choice.group === id ? { ...choice, users } : choice)),
    );
  }
}
