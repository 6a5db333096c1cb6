/*
 * Sets a picture into a box of 100 by 100 pixels, which keeps its size when there is no address.
 * No placeholder is handed on, so a picture that fails to load leaves the box empty too.
 */
import { Component, input } from '@angular/core';

import { ImageComponent } from './image.component';

/** A small square picture, empty without one: `<zen-base-thumbnail [src]="url" />`. */
@Component({
  selector: 'zen-base-thumbnail',
  imports: [ImageComponent],
  template: `
    @if (src(); as src) {
      <zen-base-image alt="" [src]="src" />
    }
  `,
  styles: ':host { display: block; overflow: hidden; width: 100px; height: 100px; }',
})
export class ThumbnailComponent {
  readonly src = input<string | null>();
}
