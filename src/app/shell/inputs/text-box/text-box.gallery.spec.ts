/*
 * Shows the text boxes in two pictures, one for fields of a single line and one for fields of
 * several. Both host components lay out their boxes in the same grid, fill some of them through
 * `ngModel`, and give the focus to one after the first rendering, so that its focused look is in
 * the picture.
 */
import { afterNextRender, Component, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { itLooksRight } from '@testing/gallery';
import { TextBoxComponent } from './text-box.component';

const STYLES = `
  :host {
    display: grid;
    align-items: start;
    gap: 20px 60px;
    grid-template-columns: repeat(auto-fit, minmax(340px, 1fr));
    padding: 20px;
  }
`;

/**
 * A `type` or `singleRow` makes a field of one line. The labels appear over empty and filled
 * fields, since a value keeps the label in its fixed place.
 */
@Component({
  imports: [FormsModule, TextBoxComponent],
  template: `
    <zen-base-text-box placeholder="Title" [singleRow]="true" />
    <zen-base-text-box placeholder="Title" [singleRow]="true" ngModel="Summer party" />
    <zen-base-text-box
      placeholder="E-mail address"
      type="email"
      ngModel="carla@"
      error="This address does not exist."
    />
    <zen-base-text-box placeholder="Password" type="password" ngModel="secret" />
    <zen-base-text-box
      placeholder="Department"
      [singleRow]="true"
      ngModel="House service"
      [disabled]="true"
    />
    <zen-base-text-box [placeholder]="question" [singleRow]="true" />
    <zen-base-text-box [placeholder]="question" [singleRow]="true" ngModel="Monday, canteen" />
    <zen-base-text-box #focused placeholder="Subject" [singleRow]="true" />
  `,
  styles: STYLES,
})
class LinesComponent {
  /**
   * Long on purpose of the layout: it serves as the label of an empty and of a filled field in a
   * narrow column.
   */
  readonly question = 'When would it suit you, and where would you like to meet the others?';
  private readonly _focused = viewChild.required<TextBoxComponent>('focused');

  constructor() {
    // `input()` finds the element because this box has `singleRow`; in a box of several lines it
    // would be undefined, and nothing would get the focus.
    afterNextRender(() => this._focused().input()?.nativeElement.focus());
  }
}

/**
 * Without `type` and `singleRow` these are all textareas. In message style the placeholder is a
 * hint inside the field, not a label, and an error changes the look without showing its text.
 */
@Component({
  imports: [FormsModule, TextBoxComponent],
  template: `
    <zen-base-text-box placeholder="Post" [emojiShow]="true" />
    <zen-base-text-box placeholder="Post" [emojiShow]="true" [ngModel]="notice" />
    <zen-base-text-box placeholder="Answer" [messageStyle]="true" [emojiShow]="true" />
    <zen-base-text-box
      placeholder="Answer"
      [messageStyle]="true"
      [emojiShow]="true"
      [ngModel]="notice + notice"
    />
    <zen-base-text-box #focused placeholder="Answer" [messageStyle]="true" ngModel="On my way" />
    <zen-base-text-box placeholder="Answer" [messageStyle]="true" ngModel="Coming" error="Lost" />
    <zen-base-text-box placeholder="Answer" [messageStyle]="true" [disabled]="true" />
  `,
  styles: STYLES,
})
class TextsComponent {
  /**
   * Has an empty line in the middle and a line break at the end, both of which count for the
   * height. One message field gets it twice, to be longer still.
   */
  readonly notice =
    'The lift in house B stands still until Friday. Please take the stairs, or call the house ' +
    'service when you have something heavy to carry.\n\nThank you!\n';
  private readonly _focused = viewChild.required<TextBoxComponent>('focused');

  constructor() {
    afterNextRender(() => this._focused().textarea()?.nativeElement.focus());
  }
}

describe('The text boxes', () => {
  // The two names keep the pictures apart.
  describe('of one line', () => itLooksRight('text-boxes', LinesComponent));
  describe('of several lines', () => itLooksRight('long-text-boxes', TextsComponent));
});
