import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { filter, merge } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { holdPage } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { HeaderCloseButtonComponent } from '@shell/widgets/buttons/header/header-close-button.component';
import { IconComponent } from '@shell/widgets/icons/icon/icon.component';
import { SpinnerComponent } from '@shell/widgets/status/spinner/spinner.component';
import { Comment, CommentDraft } from '../comment.model';
import { CommentService } from '../comment.service';
import '../comments.texts';
import { CommentAttachmentsComponent } from './comment-attachments.component';

/** The box in which a comment is written or edited. It is busy until its host has the server's answer. */
@Component({
  selector: 'zen-base-comment-create-edit',
  imports: [
    CommentAttachmentsComponent,
    FormsModule,
    HeaderCloseButtonComponent,
    IconComponent,
    SpinnerComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './comment-create-edit.component.html',
  styleUrl: './comment-create-edit.component.scss',
  host: {
    '[class.plain]': '!isColored()',
    '[attr.aria-busy]': 'isSending()',
    '[style.--button-color]': 'buttonColor() || null',
  },
})
export class CommentCreateEditComponent {
  private readonly _commentService = inject(CommentService);

  /** The comment to edit; null for a new one. */
  readonly comment = input<Comment | null>(null);
  /** The comment that a new answer belongs to. */
  readonly parent = input<Comment | null>(null);
  readonly label = input<string>();
  readonly buttonColor = input('');
  /** Stays plain until it is in use. */
  readonly isFocusColored = input(false);
  readonly requestCreateComment = output<CommentDraft>();
  readonly requestUpdateComment = output<CommentDraft>();
  readonly requestClose = output<boolean>();

  // The id alone, so that a like on the parent leaves the draft as it is.
  private readonly _parentId = computed(() => this.parent()?.id ?? null);
  private readonly _freshDraft = computed((): CommentDraft => ({
    content: this.comment()?.content ?? '',
    image: null,
    file: null,
    parent_comment: this._parentId() ?? this.comment()?.parent_comment ?? null,
    delete_file: false,
    delete_image: false,
  }));
  protected readonly draft = linkedSignal(this._freshDraft);
  protected readonly preview = signal<string | null>(null);
  protected readonly isAreaOpen = linkedSignal(
    () => !!(this.comment()?.image ?? this.comment()?.file),
  );
  private readonly _attachments = viewChild(CommentAttachmentsComponent);
  /** Sending, or closing the area, would leave out the picture that was just picked. */
  protected readonly isPaused = computed(() => !!this._attachments()?.isPreviewing());
  protected readonly isSending = signal(false);
  protected readonly isFocused = signal(false);
  protected readonly isColored = computed(
    () => !this.isFocusColored() || this.isFocused() || this.isAreaOpen() || this.isChanged(),
  );
  /** It holds something that would be lost with it. */
  readonly isChanged = computed(() => {
    const { content, image, file, delete_file, delete_image } = this.draft();
    const isTyped = content.trim() !== this._freshDraft().content.trim();
    return isTyped || [image, file, delete_file, delete_image].some(Boolean);
  });
  /** There is nothing to send; the server would refuse it. */
  private readonly _isEmpty = computed(() => {
    const { content, image, file, delete_image, delete_file } = this.draft();
    const hasImage = image ?? (!delete_image && this.comment()?.image);
    const hasFile = file ?? (!delete_file && this.comment()?.file);
    return !content.trim() && !hasImage && !hasFile;
  });
  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    holdPage(() => !!this.comment() && this.isSending());
    const isOwn = (id: number | null) => id === this._parentId();
    this._commentService.requestCreateEditClose$
      .pipe(
        // The main composer and the one that edits both listen to null. When the main one has sent,
        // what was typed in the other stays.
        filter((id) => isOwn(id) && (!this.isChanged() || (this.isSending() && !this.comment()))),
        takeUntilDestroyed(),
      )
      .subscribe(() => this._reset());
    const { requestCreateEditFailed$, requestEditFailed$ } = this._commentService;
    merge(
      requestCreateEditFailed$.pipe(filter((id) => !this.comment() && isOwn(id))),
      requestEditFailed$.pipe(filter((id) => id === this.comment()?.id)),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.isSending.set(false));
    inject(DestroyRef).onDestroy(this._commentService.watchDraft(this.isChanged));
  }

  protected write(content: string): void {
    this.draft.update((draft) => ({ ...draft, content }));
  }

  protected send(): void {
    if (!this.isSending() && !this.isPaused() && !this._isEmpty()) {
      this.isSending.set(true);
      (this.comment() ? this.requestUpdateComment : this.requestCreateComment).emit(this.draft());
    }
  }

  private _reset(): void {
    this.draft.set(this._freshDraft());
    this.preview.set(null);
    this.isSending.set(false);
    this.isAreaOpen.set(false);
  }
}
