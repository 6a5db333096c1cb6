import { Directive, output, signal } from '@angular/core';

/** Takes files that are dropped on the element. */
@Directive({
  selector: '[zenFileDrop]',
  exportAs: 'fileDrop',
  host: {
    '(dragenter)': 'follow($event, true)',
    '(dragover)': 'follow($event, true)',
    '(dragleave)': 'follow($event, false)',
    '(drop)': 'take($event)',
  },
})
export class FileDropDirective {
  readonly dropped = output<File[]>();

  private readonly _isOver = signal(false);
  /** Something is being dragged over the element. */
  readonly isOver = this._isOver.asReadonly();

  /** Always kept from the browser, which would leave the app to show the file. */
  protected follow(event: DragEvent, isOver: boolean): void {
    event.preventDefault();
    event.stopPropagation();
    this._isOver.set(isOver);
  }

  protected take(event: DragEvent): void {
    this.follow(event, false);
    this.dropped.emit([...(event.dataTransfer?.files ?? [])]);
  }
}
