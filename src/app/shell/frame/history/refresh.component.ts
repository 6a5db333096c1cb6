import { Component } from '@angular/core';

/** An empty page to hop over, so that a page that is already shown is built anew. */
@Component({ selector: 'zen-base-refresh', template: '' })
export class RefreshComponent {}
