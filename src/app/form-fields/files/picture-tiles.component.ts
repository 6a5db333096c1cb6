import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ModalOverlayDirective } from '@shell/frame/overlay/modal-overlay.directive';
import { OverlayCloseComponent } from '@shell/frame/overlay/overlay-close.component';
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
  protected readonly urls = computed(() =>
    this.entries().map((entry) => (entry instanceof File ? this._urlOf(entry) : entry.url)),
  );

  private readonly _objectUrls = new Map<File, string>();

  constructor() {
    super();

    inject(DestroyRef).onDestroy(() => this._objectUrls.forEach((url) => URL.revokeObjectURL(url)));
  }

  private _urlOf(file: File): string {
    const known = this.previews()?.get(file) ?? this._objectUrls.get(file);
    if (known) {
      return known;
    }
    const url = URL.createObjectURL(file);
    this._objectUrls.set(file, url);
    return url;
  }
}
