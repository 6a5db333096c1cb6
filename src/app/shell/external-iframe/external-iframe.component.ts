import { Component } from '@angular/core';

/** A web page that the company adds to the app. */
@Component({ selector: 'zen-base-external-iframe', template: '' })
export class ExternalIframeComponent {}
