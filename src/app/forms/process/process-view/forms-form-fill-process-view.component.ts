import { Component, computed, inject, input } from '@angular/core';

import { ContactService } from '@contacts/contact.service';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { FormFill, FormTemplate } from '../../forms.model';
import { MemberService } from '../member.service';
import { PersonNameComponent } from '../person-name.component';
import { progressSteps } from './progress-steps';

/** The keys of the texts that say to a screen reader what an icon shows. */
const ICON_TEXTS: Readonly<Record<string, string>> = {
  'approved-outline': 'fill_process_state_approved',
  approved: 'fill_process_state_approved',
  processed: 'fill_process_state_processed',
  rejected: 'fill_process_state_rejected',
  review: 'fill_process_state_review',
};

/** Shows how far a submitted fill has come, and who has decided what. The comments stand inside. */
@Component({
  selector: 'zen-forms-form-fill-process-view',
  imports: [DatePipe, PersonNameComponent, StateIconComponent, TranslatePipe],
  templateUrl: './forms-form-fill-process-view.component.html',
  styleUrl: './forms-form-fill-process-view.component.scss',
})
export class FormsFormFillProcessViewComponent {
  private readonly _memberService = inject(MemberService);
  protected readonly contactDetailOverlay$ = inject(ContactService).contactDetailOverlay$;

  readonly form = input.required<FormTemplate>();
  readonly fill = input.required<FormFill>();

  protected readonly steps = computed(() =>
    progressSteps(this.form(), this.fill(), (member) => this._memberService.personOf(member)),
  );
  protected readonly iconTexts = ICON_TEXTS;
}
