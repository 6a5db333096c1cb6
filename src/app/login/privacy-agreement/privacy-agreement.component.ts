import { Component } from '@angular/core';

/** Asks for the answer to a new privacy policy. */
@Component({ selector: 'zen-base-privacy-agreement', template: '' })
export class PrivacyAgreementComponent {}
