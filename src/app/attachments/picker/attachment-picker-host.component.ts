/*
 * Creates the component class it is handed inside a sheet that is pinned to the top and both
 * sides, and gives that sheet animation classes for coming and going.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, input, Type } from '@angular/core';

import { AttachmentDialogContentDirective } from '@shell/page/slots/header-content.directives';

/** Lets a feature's picker slide out from under the header. `AttachmentPickerService` makes it. */
@Component({
  selector: 'zen-base-attachment-picker-host',
  imports: [AttachmentDialogContentDirective, NgComponentOutlet],
  template: `
    <div
      *attachmentDialogContent
      class="sheet"
      animate.enter="enter-leave-menu-enter"
      animate.leave="enter-leave-menu-leave"
    >
      <ng-container [ngComponentOutlet]="picker()" />
    </div>
  `,
  styles: '.sheet { position: absolute; inset: 0 0 auto; }',
})
export class AttachmentPickerHostComponent {
  /**
   * Must be set before the view is first rendered: reading a required input without a value
   * throws.
   */
  readonly picker = input.required<Type<unknown>>();
}
