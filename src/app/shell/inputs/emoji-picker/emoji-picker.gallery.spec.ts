/*
 * Renders the emoji picker with its default inputs on a padded page and hands it to `itLooksRight`
 * as "emoji-picker".
 */
import { Component } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { EmojiPickerComponent } from './emoji-picker.component';

@Component({
  imports: [EmojiPickerComponent],
  template: '<zen-base-emoji-picker />',
  styles: ':host { display: block; padding: 20px }',
})
class PickerComponent {}

describe('The emoji picker', () => itLooksRight('emoji-picker', PickerComponent));
