/*
 * Shows the picture of a group, or an icon if there is none, and lets the user choose another
 * file. The chosen file is handed to the parent through the model, and nothing is uploaded here.
 * An effect turns it into a local address for the preview, which goes before the group's own
 * picture. When the parent sets the file back to null, that picture returns.
 */
import { Component, effect, input, model, signal } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { takeFiles } from '@shell/inputs/files/take-files';

/** The round picture of a group; who may change it chooses another by a tap. */
@Component({
  selector: 'zen-chat-group-picture',
  imports: [TranslatePipe],
  template: `
    <label class="area" for="group-picture" [class.editable]="isEditable()">
      <span class="circle">
        @if (preview() ?? image(); as address) {
          <img class="picture" alt="" [src]="address" />
        } @else {
          <span
            class="icon"
            [style.--icon]="
              'url(assets/icons/' + (isEditable() ? 'photo' : 'chat_outline') + '.svg)'
            "
          ></span>
        }
      </span>
      @if (isEditable()) {
        <input
          #chooser
          id="group-picture"
          class="visually-hidden"
          type="file"
          accept="image/gif,image/jpeg,image/png"
          (change)="switchImage(chooser)"
        />
        {{ 'group_create.edit_group_image' | translate: 'chat' }}
      }
    </label>
  `,
  styleUrl: './group-picture.component.scss',
})
export class GroupPictureComponent {
  /** The address of the picture that the group has. */
  readonly image = input<string | null>();
  readonly isEditable = input(true);
  /** The one that was chosen in its place. */
  readonly file = model<File | null>(null);

  protected readonly preview = signal<string | null>(null);

  constructor() {
    effect((onCleanup) => {
      const file = this.file();
      const address = file && URL.createObjectURL(file);
      this.preview.set(address);
      // Runs before the next file is handled and when the component goes. An object address keeps
      // its file in memory until it is revoked or the document is left.
      onCleanup(() => address && URL.revokeObjectURL(address));
    });
  }

  protected switchImage(chooser: HTMLInputElement): void {
    // If the chooser yields no file, the earlier choice stays. Only the first of several is taken.
    this.file.set(takeFiles(chooser)[0] ?? this.file());
  }
}
