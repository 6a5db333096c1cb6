import { Component } from '@angular/core';

/** One filled-in form. */
@Component({ selector: 'zen-forms-form-fill', template: '' })
export class FormsFormFillComponent {}
