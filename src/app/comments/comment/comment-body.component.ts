/*
 * Turns a comment into what its template shows: the picture as a media object, the text in short
 * or full length, and the file with a readable description. The only state kept here is whether
 * the text was expanded; the translation is handed in from outside.
 */
import { Component, computed, inject, input, signal } from '@angular/core';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PostMediaComponent } from '@shell/widgets/media/post-media/post-media.component';
import { describeFile } from '@shell/widgets/text/describe-file';
import { Nl2brPipe } from '@shell/widgets/text/nl2br.pipe';
import { SafeLinksDirective } from '@shell/widgets/text/safe-links.directive';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { Comment, CommentTranslation } from '../comment.model';
import '../comments.texts';

/** A text of more characters is shortened until the reader asks for the rest. */
const LONG_TEXT = 100;

/** What a comment says and carries: its picture, its text or the translation, and its file. */
@Component({
  selector: 'zen-base-comment-body',
  imports: [Nl2brPipe, PostMediaComponent, SafeLinksDirective, TranslatePipe, TruncatePipe],
  templateUrl: './comment-body.component.html',
  styleUrl: './comment-body.component.scss',
})
export class CommentBodyComponent {
  private readonly _fileTransferService = inject(FileTransferService);

  readonly comment = input.required<Comment>();
  readonly translation = input.required<CommentTranslation | null>();

  protected readonly isExpanded = signal(false);
  /**
   * The original text is measured, even while a translation is given. After trimming, 100
   * characters stay whole and 101 are shortened.
   */
  protected readonly isShortened = computed(
    () => !this.isExpanded() && (this.comment().content ?? '').trim().length > LONG_TEXT,
  );
  protected readonly media = computed(() => {
    const url = this.comment().image;
    // A missing or empty url gives null instead of a list without a picture.
    return url ? { images: [{ url }] } : null;
  });
  /**
   * Null without a file. For 'report.pdf' the name becomes 'report', as the extension is part of
   * the facts; an unknown size counts as 0 bytes.
   */
  protected readonly file = computed(() => {
    const { file } = this.comment();
    return (
      file && {
        address: file.file,
        name: file.name.split('.')[0],
        facts: `${file.extension} ${describeFile({ size_bytes: file.size ?? 0 })}`,
      }
    );
  });

  protected download(address: string): void {
    this._fileTransferService.download(address);
  }
}
