/*
 * Lets the user choose, crop or remove their picture, but sends nothing itself. The result stands
 * in the two-way `picture`, where null means that no new picture is waiting. That the stored one
 * is to go is told to the parent separately, through `removed`. A chosen file first passes through
 * a preview; a later crop replaces the image and keeps the file.
 */
import { Component, computed, inject, input, model, output, signal } from '@angular/core';

import { ImageCrop } from '@attachments/attachment.model';
import { ImageService } from '@attachments/image.service';
import { EditImageComponent } from '@attachments/media/edit-image/edit-image.component';
import { Account } from '@core/account/account.model';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ModalOverlayDirective } from '@shell/frame/overlay/modal-overlay.directive';
import { OverlayCloseComponent } from '@shell/frame/overlay/overlay-close.component';
import { takeFiles } from '@shell/inputs/files/take-files';
import { Searching } from '@shell/page/loading/searching';
import { pauseButtons } from '@shell/page/slots/page-frame';
import { ProfileImageComponent } from '@shell/widgets/people/profile-image/profile-image.component';
import { SpinnerComponent } from '@shell/widgets/status/spinner/spinner.component';
import { NewPicture } from '../profile-form';

/** The own picture, which can be chosen anew, cropped and removed. */
@Component({
  selector: 'zen-base-profile-picture',
  imports: [
    EditImageComponent,
    ModalOverlayDirective,
    OverlayCloseComponent,
    ProfileImageComponent,
    SpinnerComponent,
    TranslatePipe,
  ],
  templateUrl: './profile-picture.component.html',
  styleUrl: './profile-picture.component.scss',
})
export class ProfilePictureComponent {
  private readonly _imageService = inject(ImageService);

  readonly account = input.required<Account>();
  readonly picture = model.required<NewPicture | null>();
  /** The stored picture is to go. */
  readonly removed = output();

  /**
   * Also null after a crop of the stored picture, so it doesn't tell whether a new picture exists.
   */
  protected readonly file = computed(() => this.picture()?.file ?? null);
  protected readonly isCropping = signal(false);
  /** Only the photo that was chosen last counts. */
  protected readonly previewing = new Searching();

  constructor() {
    // Until the preview has come, `picture` still has its former value, and a save would go
    // without the new photo.
    pauseButtons(this.previewing.isBusy);
  }

  protected switchPhoto(chooser: HTMLInputElement): void {
    // Only the first file is taken. If none was chosen, the picture stays as it is.
    const [file] = takeFiles(chooser);
    if (file) {
      this.previewing.search(this._imageService.imagePreview$(file), {
        found: ({ image }) => this.picture.set({ image, file }),
      });
    }
  }

  protected editImage(chooser: HTMLInputElement): void {
    // A stored picture can be cropped as well, and again after a first crop, although there is no
    // file then.
    if (this.file() || this.account().detail_profile_image_url) {
      this.isCropping.set(true);
    } else {
      chooser.click();
    }
  }

  protected setImageEdit({ base64 }: ImageCrop): void {
    // Keeping the file keeps its name for the upload: a crop of 'me.png' is still sent as
    // 'me.png'.
    this.picture.set({ image: base64, file: this.file() });
    this.isCropping.set(false);
  }

  protected removeImage(): void {
    // A preview still under way could otherwise bring the picture back after its removal.
    this.previewing.cancel();
    this.picture.set(null);
    // If the account has no stored picture, dropping the new one is enough.
    if (this.account().profile_image_url) {
      this.removed.emit();
    }
  }
}
