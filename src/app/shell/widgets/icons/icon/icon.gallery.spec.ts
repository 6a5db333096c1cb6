/*
 * Shows each icon name twice, dark at 48 pixels and in the default colour on a round ground, and
 * hands the grid to itLooksRight as 'icon'.
 */
import { Component } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { IconComponent, IconName } from './icon.component';

/**
 * The second icon gets no colour and is therefore white, so it needs the ground to be seen.
 */
@Component({
  selector: 'zen-icon-gallery',
  imports: [IconComponent],
  template: `
    @for (name of NAMES; track name) {
      <figure>
        <zen-base-icon class="large" color="#1f2326" [icon]="name" />
        <zen-base-icon class="button" [icon]="name" />
        <figcaption>{{ name }}</figcaption>
      </figure>
    }
  `,
  styles: `
    :host {
      display: grid;
      padding: 20px;
      grid-template-columns: repeat(auto-fill, minmax(100px, 1fr));
      gap: 16px;
    }
    figure {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 8px;
    }
    .large {
      width: 48px;
      height: 48px;
    }
    .button {
      width: 36px;
      height: 36px;
      padding: 8px;
      border-radius: 50%;
      background: #2f7d6b;
    }
    figcaption {
      width: 100%;
      font-size: 12px;
    }
  `,
})
class IconGalleryComponent {
  /**
   * Read from the table, so a new name appears by itself. Names without a drawing leave only
   * ground and caption.
   */
  protected readonly NAMES = Object.values(IconName);
}

describe('the icons in any colour and size', () => itLooksRight('icon', IconGalleryComponent));
