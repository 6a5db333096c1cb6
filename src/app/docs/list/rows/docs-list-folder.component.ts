/*
 * Draws a folder through the shared row and turns the row's taps into events that carry the
 * folder. It keeps no state of its own, so what is marked or opened is up to the parent.
 */
import { Component, input, output } from '@angular/core';

import { DocsFolder } from '../../docs.model';
import { DocsRowComponent } from './docs-row.component';

/** The row of a folder. */
@Component({
  selector: 'zen-docs-list-folder',
  imports: [DocsRowComponent],
  template: `
    <zen-docs-row
      type="folder"
      [alternateTitle]="alternateTitle()"
      [bytes]="folder().file_info?.size_bytes"
      [isMarked]="attachmentSelected()"
      [item]="folder()"
      [mark]="attachmentMode() ? 'picking' : null"
      (contentClicked)="folderClicked.emit(folder())"
      (markClicked)="attachmentClick.emit(folder())"
      (symbolClicked)="folderInfoRequest.emit(folder())"
    />
  `,
  styles: ':host { display: block; }',
})
export class DocsListFolderComponent {
  readonly folder = input.required<DocsFolder>();
  /** The only line, in the place of name, size and date. */
  readonly alternateTitle = input<string>();
  /**
   * Gives the row the mark 'picking', for which a narrow screen shows 20 letters of the name
   * instead of 25.
   */
  readonly attachmentMode = input(false);
  /**
   * Shown as the row's mark; a tap on it emits attachmentClick and leaves this input to the
   * parent.
   */
  readonly attachmentSelected = input(false);
  readonly folderInfoRequest = output<DocsFolder>();
  readonly folderClicked = output<DocsFolder>();
  readonly attachmentClick = output<DocsFolder>();
}
