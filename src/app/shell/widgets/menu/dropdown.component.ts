/*
 * Lists the given items as buttons and sorts each click by the item's value into a request to edit
 * or to delete. The value goes out unchanged, so the receiver can still tell an event from a
 * series.
 */
import { Component, input, output } from '@angular/core';

export interface DropdownItem {
  readonly label: string;
  readonly value: string;
}

const EDIT_VALUES = ['event-edit', 'series-edit'];
const DELETE_VALUES = ['event-delete', 'series-delete'];

/** Asks whether one event or its whole series is to be edited or deleted. */
@Component({
  selector: 'zen-base-dropdown',
  template: `
    <ul class="menu">
      @for (item of dropdownItems(); track item.value) {
        <li>
          <button type="button" class="option" (click)="choose(item.value)">
            {{ item.label }}
          </button>
        </li>
      }
    </ul>
  `,
  styleUrl: './menu.scss',
})
export class DropdownComponent {
  readonly dropdownItems = input<readonly DropdownItem[]>([]);
  readonly editRequest = output<string>();
  readonly deleteRequest = output<string>();

  /**
   * A value in neither list is dropped without a sign; a new kind of item has to be added to one
   * of them.
   */
  protected choose(value: string): void {
    if (EDIT_VALUES.includes(value)) {
      this.editRequest.emit(value);
    } else if (DELETE_VALUES.includes(value)) {
      this.deleteRequest.emit(value);
    }
  }
}
