/*
 * Shows at most four pictures until the user extends the tiles, and derives the number of hidden
 * ones and the columns from the tiles shown. The column count reaches the stylesheet as a custom
 * property on the host element.
 */
import { Component, computed, input, signal } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ModalOverlayDirective } from '@shell/frame/overlay/modal-overlay.directive';
import { OverlayCloseComponent } from '@shell/frame/overlay/overlay-close.component';
import { GalleryComponent } from '@shell/widgets/media/gallery/gallery.component';

const FIRST_TILES = 4;

/** The pictures of a message as tiles, which open the gallery. */
@Component({
  selector: 'zen-chat-message-images',
  imports: [GalleryComponent, ModalOverlayDirective, OverlayCloseComponent, TranslatePipe],
  templateUrl: './message-images.component.html',
  styleUrl: './message-images.component.scss',
  host: { '[style.--columns]': 'columns()' },
})
export class MessageImagesComponent {
  readonly images = input.required<readonly string[]>();
  /** No more than the first tiles are shown. */
  readonly isAnswerMode = input(false);

  private readonly _isExtended = signal(false);
  /**
   * Six pictures give four tiles and a hidden count of 2; extended, they give six tiles and 0.
   */
  protected readonly tiles = computed(() =>
    this._isExtended() ? this.images() : this.images().slice(0, FIRST_TILES),
  );
  protected readonly hiddenCount = computed(() => this.images().length - this.tiles().length);
  /**
   * Up to three tiles share one row; from four on there are two columns.
   */
  protected readonly columns = computed(() => (this.tiles().length < 4 ? this.tiles().length : 2));
  protected readonly showGallery = signal(false);

  /**
   * In answer mode this sets false, so a quote stays at its first tiles.
   */
  protected extend(): void {
    this._isExtended.set(!this.isAnswerMode());
  }
}
