import { ElementRef, Service } from '@angular/core';
import { fromEvent, map, Subject } from 'rxjs';

/** Where the emoji picker stands, in pixels of the viewport. */
export interface EmojiPickerPlacement {
  /** The picker's right edge. */
  readonly x: number;
  /** The picker's lower edge, or the upper one with `toBottom`. */
  readonly y: number;
  readonly toBottom: boolean;
}

/** Connects the text boxes with the one emoji picker above every page. */
@Service()
export class EmojiService {
  readonly pickerPlace$ = new Subject<EmojiPickerPlacement>();
  readonly pickerHide$ = new Subject<boolean>();
  readonly charSelected$ = new Subject<string>();

  /** The text box that opened the picker, and that alone takes the chosen character. */
  elementRef: ElementRef<HTMLElement> | null = null;

  constructor() {
    this.pickerHide$.subscribe(() => (this.elementRef = null));
    fromEvent(window, 'resize')
      .pipe(map(() => true))
      .subscribe(this.pickerHide$);
  }
}
