import { Component, input } from '@angular/core';

/** A column of a row, as wide as its content or sharing the width that is left. */
@Component({
  selector: 'zen-col',
  template: '<ng-content />',
  host: { class: 'col', '[style.flex-grow]': 'size()' },
})
export class ColComponent {
  /** Its share of the free width; 0 takes none. */
  readonly size = input(0);
}
