import { Component } from '@angular/core';

/** Chooses forms to attach. */
@Component({ selector: 'zen-forms-form-overview-attachment', template: '' })
export class FormsFormOverviewAttachmentComponent {}
