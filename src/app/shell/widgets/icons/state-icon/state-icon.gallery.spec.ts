/*
 * Draws a figure for each state with a badge in each size, and hands the grid to itLooksRight as
 * 'state-icon'.
 */
import { Component } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { StateIcon, StateIconComponent, StateIconSize } from './state-icon.component';

@Component({
  selector: 'zen-state-icon-gallery',
  imports: [StateIconComponent],
  template: `
    @for (state of STATES; track state) {
      <figure>
        @for (size of SIZES; track size) {
          <zen-base-state-icon [state]="state" [size]="size" />
        }
        <figcaption>{{ state }}</figcaption>
      </figure>
    }
  `,
  styles: `
    :host {
      display: grid;
      padding: 20px;
      grid-template-columns: repeat(auto-fill, minmax(110px, 1fr));
      gap: 16px;
    }
    figure {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 6px;
    }
    figcaption {
      width: 100%;
      font-size: 12px;
    }
  `,
})
class StateIconGalleryComponent {
  /**
   * The values, not the keys: the input would turn 'inProgress' into 'none', and the figure would
   * show the wrong badge.
   */
  protected readonly STATES = Object.values(StateIcon);
  /**
   * Gives three badges to a figure, in the order default, small, big.
   */
  protected readonly SIZES = Object.values(StateIconSize);
}

describe('every state in every size', () => itLooksRight('state-icon', StateIconGalleryComponent));
