import { Component } from '@angular/core';

/** The documents of one folder. */
@Component({ selector: 'zen-docs-overview', template: '' })
export class DocsOverviewComponent {}
