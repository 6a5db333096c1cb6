import { Component, computed, input, signal } from '@angular/core';

import { ImageCrop } from '@attachments/attachment.model';
import { EditImageComponent } from '@attachments/media/edit-image/edit-image.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ModalOverlayDirective } from '@shell/frame/overlay/modal-overlay.directive';
import { OverlayCloseComponent } from '@shell/frame/overlay/overlay-close.component';
import { takeFiles } from '@shell/inputs/files/take-files';
import { pageOverlay } from '@shell/page/page-overlay';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import '../../appreciations.texts';
import { CardDraft } from '../card-draft';

/** Chooses the colours of a card, and its icon or own picture. */
@Component({
  selector: 'zen-base-appreciation-theme-icon-selector',
  imports: [
    EditImageComponent,
    LoadingItemComponent,
    ModalOverlayDirective,
    OverlayCloseComponent,
    StateIconComponent,
    TranslatePipe,
  ],
  templateUrl: './appreciation-theme-icon-selector.component.html',
  styleUrl: './appreciation-theme-icon-selector.component.scss',
})
export class AppreciationThemeIconSelectorComponent {
  readonly draft = input.required<CardDraft>();

  protected readonly isThemeRow = signal(false);
  protected readonly background = computed(
    () => this.draft().themeSelected()?.background_color ?? '#ff0000',
  );
  protected readonly overlay = pageOverlay<'crop'>();

  protected switchCustomImage(field: HTMLInputElement): void {
    const [file] = takeFiles(field);
    if (file) {
      this.draft().pickPicture(file);
    }
  }

  protected setImageEdit({ base64 }: ImageCrop): void {
    this.draft().crop(base64);
    this.overlay.close();
  }
}
