/*
 * Puts the gallery into a modal overlay, with its close button beside it, and hands the scene to
 * `itLooksRight` under two names. The cases differ only in the place of the picture that is shown
 * first.
 */
import { Component, input } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { samplePicture } from '@testing/sample-pictures';
import { ModalOverlayDirective } from '../../../frame/overlay/modal-overlay.directive';
import { OverlayComponent } from '../../../frame/overlay/overlay.component';
import { OverlayCloseComponent } from '../../../frame/overlay/overlay-close.component';
import { GalleryComponent } from './gallery.component';

@Component({
  selector: 'zen-gallery-gallery',
  imports: [GalleryComponent, ModalOverlayDirective, OverlayCloseComponent, OverlayComponent],
  template: `
    <zen-base-overlay />
    <ng-container *modalOverlay>
      <zen-base-overlay-close />
      <zen-base-gallery [current]="current()" [images]="IMAGES" />
    </ng-container>
  `,
})
class GalleryGalleryComponent {
  readonly current = input(0);

  /**
   * The order counts, because the cases pick by position: 1 is the second sample, and 2 is the
   * data address that can't be drawn as a picture.
   */
  protected readonly IMAGES = [
    samplePicture(200),
    samplePicture(30, 800, 1200),
    'data:image/png,broken',
    ...[90, 150, 260, 300, 330].map((hue) => samplePicture(hue)),
  ];
}

// The `current` of a case becomes the input of the host, which passes it on to the gallery.
describe.each([
  { name: 'gallery', current: 1 },
  { name: 'gallery-broken', current: 2 },
])('pictures over the whole screen: $name', ({ name, current }) =>
  itLooksRight(name, GalleryGalleryComponent, { current }),
);
