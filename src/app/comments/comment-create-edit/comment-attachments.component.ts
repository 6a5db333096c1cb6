/*
 * Lets the writer of a comment pick, see and remove a picture and a file. `draft` and `preview`
 * are two-way models, so each change lands directly in the state of the composer around it. What
 * is shown follows from three sources in this order: the new pick, the mark for deletion, and what
 * the edited comment already has.
 */
import { Component, computed, inject, input, model, viewChild } from '@angular/core';

import { AttachedEvent, AttachmentBarItem } from '@attachments/attachment.model';
import { AttachmentBarComponent } from '@attachments/bar/attachment-bar.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { Comment, CommentDraft } from '../comment.model';

/** The one picture and the one file of a comment that is being written. */
@Component({
  selector: 'zen-base-comment-attachments',
  imports: [AttachmentBarComponent, TranslatePipe, TruncatePipe],
  template: `
    @if (picture(); as picture) {
      <button type="button" class="picture" (click)="setImage(null, null)">
        <img [alt]="('photo' | translate) + ': ' + ('remove' | translate)" [src]="picture" />
        <span class="mark"></span>
      </button>
    }
    @if (fileName(); as name) {
      <button type="button" class="file" [title]="name" (click)="setFile(null)">
        {{ name | truncate: 42 }}
        <span class="visually-hidden">{{ 'remove' | translate }}</span>
        <span class="mark"></span>
      </button>
    }
    <zen-base-attachment-bar [items]="items" [small]="true" (attached)="take($event)" />
  `,
  styleUrl: './comment-attachments.component.scss',
  host: { style: '--close: url(assets/icons/close.svg)' },
})
export class CommentAttachmentsComponent {
  /**
   * Has to stay above `items`, whose initial value already translates with it.
   */
  private readonly _translatePipe = inject(TranslatePipe);

  /** The comment that is edited. */
  readonly comment = input.required<Comment | null>();
  readonly draft = model.required<CommentDraft>();
  /** Of the picture that was newly picked. */
  readonly preview = model.required<string | null>();

  /**
   * Undefined until the view exists; `isPreviewing` counts that as false.
   */
  private readonly _bar = viewChild(AttachmentBarComponent);
  /** A picture was picked and is not in the draft yet. */
  readonly isPreviewing = computed(() => !!this._bar()?.isPreviewing());
  /**
   * For an edited comment with the image 'a.jpg' and no new pick this is 'a.jpg'. Once it is
   * removed, `delete_image` is true and the result is null; a new preview wins over both.
   */
  protected readonly picture = computed(
    () => this.preview() ?? (this.draft().delete_image ? null : this.comment()?.image),
  );
  protected readonly fileName = computed(
    () => this.draft().file?.name ?? (this.draft().delete_file ? null : this.comment()?.file?.name),
  );
  /**
   * The titles are translated once, at creation. The id 'file' is what `take` checks to tell a
   * file from a picture.
   */
  protected readonly items: readonly AttachmentBarItem[] = [
    { title: this._titleOf('files'), icon: 'file.svg', type: 'file', id: 'file', multiple: false },
    {
      title: this._titleOf('photos'),
      icon: 'photo.svg',
      type: 'image',
      id: 'photo',
      multiple: false,
    },
  ];

  protected take(attached: AttachedEvent): void {
    // Only the first file counts. Without an event or a file the draft stays as it is.
    const file = attached.event?.target.files[0];
    if (!attached.event || !file) {
      return;
    }
    if (attached.item.id === 'file') {
      this.setFile(file);
    } else if (attached.base64[0]) {
      // A picture is taken only together with its base64 data, which becomes the preview.
      this.setImage(file, attached.base64[0]);
    }
  }

  protected setImage(image: File | null, preview: string | null): void {
    this.preview.set(preview);
    // The mark is set only if no new image replaces a stored one. Removing from a new comment
    // gives false, from an edited comment with an image true, and picking another image afterwards
    // gives false again.
    this.draft.update((draft) => ({
      ...draft,
      image,
      delete_image: !image && !!this.comment()?.image,
    }));
  }

  protected setFile(file: File | null): void {
    // Removing a new pick also marks a file that the edited comment has, so the stored one doesn't
    // reappear.
    this.draft.update((draft) => ({
      ...draft,
      file,
      delete_file: !file && !!this.comment()?.file,
    }));
  }

  private _titleOf(key: string): string {
    return this._translatePipe.transform(`attachement_bar.${key}`, 'elements');
  }
}
