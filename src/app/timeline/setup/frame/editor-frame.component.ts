import { Component, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { HeaderLeftContentDirective } from '@shell/page/slots/header-content.directives';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { hideNavigation, holdPage } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';

/** What stands around the form of a timeline or a resource: close, delete and save. */
@Component({
  selector: 'zen-timeline-editor-frame',
  imports: [
    HeaderLeftContentDirective,
    NavigationContentDirective,
    ProgressButtonComponent,
    StateIconComponent,
    TranslatePipe,
  ],
  templateUrl: './editor-frame.component.html',
  styleUrl: './editor-frame.component.scss',
})
export class EditorFrameComponent {
  /** The record is on the server: it is saved instead of created, and can be deleted. */
  readonly isStored = input.required<boolean>();
  readonly deleteLabel = input.required<string>();
  readonly canSubmit = input.required<boolean>();
  readonly isSubmitting = input.required<boolean>();
  readonly closed = output();
  readonly deleted = output();
  readonly submitted = output();

  protected readonly slide = SharedAnimations.fromToBottomTranslate;

  constructor() {
    hideNavigation();
    holdPage(this.isSubmitting);
  }
}
