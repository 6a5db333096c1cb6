import { Component } from '@angular/core';

/** Chooses documents to attach. */
@Component({ selector: 'zen-docs-overview-attachement', template: '' })
export class DocsOverviewAttachementComponent {}
