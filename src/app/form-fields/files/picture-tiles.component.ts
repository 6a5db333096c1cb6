/*
 * Shows stored and newly picked pictures as one list and tracks which of them is open. The entries
 * come from the inherited list, and `urls` turns each into an address that an image can load.
 * Taking a picture out only emits a new list, so the tile stays until the parent passes that list
 * back in.
 */
import { Component, computed, input, signal } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ModalOverlayDirective } from '@shell/frame/overlay/modal-overlay.directive';
import { OverlayCloseComponent } from '@shell/frame/overlay/overlay-close.component';
import { objectUrls } from '@shell/inputs/files/object-urls';
import { GalleryComponent } from '@shell/widgets/media/gallery/gallery.component';
import { StoredImage } from '../form-field.model';
import { FileList } from './file-list';

/** Pictures, three to a row; a tap opens the gallery. */
@Component({
  selector: 'zen-base-form-components-picture-tiles',
  imports: [GalleryComponent, ModalOverlayDirective, OverlayCloseComponent, TranslatePipe],
  templateUrl: './picture-tiles.component.html',
  styleUrl: './picture-tiles.component.scss',
  host: { '[hidden]': '!entries().length' },
})
export class PictureTilesComponent extends FileList<StoredImage> {
  /** What to show for a picked file in the place of the file itself. */
  readonly previews = input<ReadonlyMap<File, string>>();

  protected readonly openedIndex = signal<number | null>(null);
  /**
   * Keeps the order of `entries`, so one index fits both lists.
   */
  protected readonly urls = computed(() =>
    this.entries().map((entry) => (entry instanceof File ? this._urlOf(entry) : entry.url)),
  );

  private readonly _objectUrlOf = objectUrls();

  /**
   * A preview is found by the identity of the File object; an equal copy would miss it and get an
   * object URL.
   */
  private _urlOf(file: File): string {
    return this.previews()?.get(file) ?? this._objectUrlOf(file);
  }
}
