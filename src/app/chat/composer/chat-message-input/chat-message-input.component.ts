/*
 * Gathers what is typed, recorded, picked, pasted, dropped or shared into the one `ChatDraft` it
 * gets as an input, and asks that draft to send itself. Additions go in through `change` or
 * `addFiles`, and the view reads them back through computed values. While `addFiles` is at work,
 * `waitingAdditions` is above zero and holds back `sendMessage`. Shared items are fetched from
 * `ChatShareService` after a rendering, first when the component appears and then whenever more
 * arrive for its chat.
 */
import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { switchMap } from 'rxjs';

import { AttachedEvent, AttachedFiles } from '@attachments/attachment.model';
import '@attachments/attachments.texts';
import { AudioRecorderService } from '@attachments/audio/recording/audio-recorder.service';
import { AudioRecorderComponent } from '@attachments/audio/recording/audio-recorder-panel/audio-recorder.component';
import { AudioRecordingFile } from '@attachments/audio/recording/audio-recording';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NavigationService } from '@core/navigation/navigation.service';
import { FileDropDirective } from '@shell/inputs/files/file-drop.directive';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { showBackdrop } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { SharedAnimations } from '@shell/shared-animations';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { SpinnerComponent } from '@shell/widgets/status/spinner/spinner.component';
import { ChatRecord } from '../../chat.model';
import { ChatMessageComponent } from '../../message/chat-message/chat-message.component';
import { addFiles } from '../add-files';
import { AttachmentPanelComponent } from '../attachment-panel/attachment-panel.component';
import { ChatDraft } from '../chat-draft.service';
import { ChatMessageInputButtonComponent } from '../chat-message-input-button.component';
import { ChatShareService } from '../chat-share.service';
import { countAttachments } from '../message-draft';
import { addedHint } from './added-hint';

/** Where the next message is typed, recorded and given its attachments. */
@Component({
  selector: 'zen-chat-message-input',
  imports: [
    AttachmentPanelComponent,
    AudioRecorderComponent,
    ChatMessageComponent,
    ChatMessageInputButtonComponent,
    FocusLayerDirective,
    FormsModule,
    SpinnerComponent,
    StateIconComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './chat-message-input.component.html',
  styleUrl: './chat-message-input.component.scss',
  host: {
    '[class.raised]': 'isPanelOpen()',
    '(paste)': 'handlePaste($event)',
  },
  hostDirectives: [FileDropDirective],
})
export class ChatMessageInputComponent {
  private readonly _chatShareService = inject(ChatShareService);
  private readonly _fileDrop = inject(FileDropDirective);
  private readonly _messageService = inject(MessageService);
  private readonly _recorder = inject(AudioRecorderService);

  readonly chat = input.required<ChatRecord>();
  readonly draft = input.required<ChatDraft>();

  /**
   * Depends on the `draft` input as well, so the values below follow when another draft is handed
   * in.
   */
  protected readonly content = computed(() => this.draft().content());
  protected readonly answered = computed(() => this.content().answered);
  protected readonly counter = computed(() => countAttachments(this.content()));
  // A recording is sent at once, and needs no word.
  protected readonly counterUpdate = addedHint(
    computed(() => countAttachments({ ...this.content(), audio: null })),
  );
  protected readonly showRecorder = this._recorder.hasTake;
  protected readonly isPanelOpen = signal(false);
  protected readonly dragZoneOver = this._fileDrop.isOver;
  /** The pastes and drops whose pictures have no preview yet; the message waits for them. */
  protected readonly waitingAdditions = signal(0);
  protected readonly saveAreaShow$ = inject(NavigationService).saveAreaShow$;
  protected readonly fade = SharedAnimations.fadeInOut;
  protected readonly fadeLate = SharedAnimations.fadeInOutDelayed;
  protected readonly slide = SharedAnimations.fromToBottomTranslate;

  private readonly _question = new Question();
  private readonly _textBox = viewChild(TextBoxComponent);

  constructor() {
    showBackdrop(this.isPanelOpen, () => this.isPanelOpen.set(false));
    this._fileDrop.dropped.subscribe((files) => this._createFiles(files));
    // Takes the sent text out of the field at once. If the user typed before the next rendering, it
    // would come back into the draft.
    toObservable(this.draft)
      .pipe(
        switchMap(({ rest$ }) => rest$),
        takeUntilDestroyed(),
      )
      .subscribe((text) => this._textBox()?.writeValue(text));
    // The required `chat` input can't be read in the constructor yet, hence the wait. `choose` has
    // to come before `_takeShared`: it gives the waiting items the id of this chat, and `take`
    // hands over only items that have it.
    afterNextRender(() => {
      this._chatShareService.choose(this.chat().id);
      this.isPanelOpen.set(this._takeShared());
    });
    // Shared pictures may load later. They don't open the panel, since the user may be typing, and
    // wait for the end of a recording, which would take them along.
    afterRenderEffect(() => {
      // Taking the items makes `isFor` false again, so the effect comes to rest. `untracked` keeps
      // the draft's content, which `_takeShared` reads, from becoming a dependency; otherwise
      // changes to the draft could run the effect again.
      if (this._chatShareService.isFor(this.chat().id) && !this.showRecorder()) {
        untracked(() => this._takeShared());
      }
    });
    afterRenderEffect(() => {
      // Choosing a message to answer moves the focus to the field, without scrolling the page
      // there. The text box is looked up untracked, so that its mere appearance doesn't take the
      // focus.
      if (this.answered()) {
        untracked(this._textBox)?.textarea()?.nativeElement.focus({ preventScroll: true });
      }
    });
    // The rest of the message is there when the user comes back, but not the recording.
    askBeforeLeaving(this._recorder.hasTake);
    // Both belong to services and not to this component, so its end alone would reset neither.
    inject(DestroyRef).onDestroy(() => {
      this.saveAreaShow$.next(true);
      this._recorder.clear();
    });
  }

  protected sendMessage(): void {
    // While pictures are still being prepared, nothing is sent and the panel stays as it is. The
    // draft keeps everything for a later tap, as the end of the wait doesn't send it by itself.
    if (!this.waitingAdditions()) {
      this.isPanelOpen.set(false);
      this.draft().send();
    }
  }

  /**
   * The recording goes into the draft first. If `sendMessage` then has to hold back, it waits
   * there with the rest of the message.
   */
  protected addRecording(audio: AudioRecordingFile): void {
    this.draft().change({ audio });
    this.sendMessage();
  }

  protected handleAttachements(attached: AttachedEvent): void {
    this.isPanelOpen.set(false);
    // With an `event`, the files are read from its target and added by kind. Without one, only
    // forms and documents are taken, as the list of objects that the panel gives; other types
    // change nothing and just close the panel.
    const { type } = attached.item;
    if (attached.event) {
      this._addChosen(attached);
    } else if (type === 'forms' || type === 'documents') {
      this.draft().change({ [type]: attached.objects });
    }
  }

  protected handlePaste(event: ClipboardEvent): void {
    // A paste without files, such as plain text, is left to the browser. Only with files is the
    // default prevented, so that they become attachments and nothing else is inserted.
    const files = [...(event.clipboardData?.files ?? [])];
    if (files.length) {
      event.preventDefault();
      this._createFiles(files);
    }
  }

  /** Says whether there were pictures. */
  private _takeShared(): boolean {
    // `take` removes the items as it returns them, so whatever isn't put into the draft here is
    // gone.
    const { texts, pictures } = this._chatShareService.take(this.chat().id);
    const { message } = this.content();
    // Each picture of a share may bring the same caption.
    const added = texts.filter((text) => !message.includes(text));
    // With 'Hi' in the field and the texts 'Hi' and 'Look', only 'Look' is added, which gives 'Hi'
    // and 'Look' on two lines. `filter(Boolean)` drops an empty message, which would otherwise
    // leave a blank first line.
    if (added.length) {
      this.draft().change({ message: [message, ...added].filter(Boolean).join('\n') });
    }
    void this._addFiles(pictures);
    return pictures.length > 0;
  }

  private _createFiles(files: readonly File[]): void {
    this.isPanelOpen.set(false);
    void this._addFiles(files);
  }

  private async _addFiles(files: readonly File[]): Promise<void> {
    // Counts running calls, not files. Two drops in quick succession bring it to 2, and the
    // message can go only when both have finished.
    this.waitingAdditions.update((count) => count + 1);
    // The draft is read before the wait, so pictures go to the one that was open when they were
    // added, even if the input changes meanwhile.
    const unreadable = await addFiles(this.draft(), files);
    this.waitingAdditions.update((count) => count - 1);
    if (unreadable.length) {
      this._messageService.tellProblem('photo_unreadable', 'attachments', [unreadable.join(', ')]);
    }
  }

  private _addChosen({ event, item, base64 }: AttachedFiles): void {
    const { files } = event.target;
    if (item.type === 'image') {
      // Files and previews are paired by position, so both lists must be in the same order.
      const images = files.map((file, index) => ({ file, preview: base64[index] ?? '' }));
      // The former images are spread in first, as a new selection adds to them; the same goes for
      // files below.
      this.draft().change({ images: [...this.content().images, ...images] });
    } else if (item.type === 'file') {
      this.draft().change({ files: [...this.content().files, ...files] });
    } else if (item.type === 'video') {
      this._setVideo(files[0] ?? null);
    }
  }

  private _setVideo(video: File | null): void {
    // A draft holds one video at most, so a second one takes the place of the first. The first
    // argument says whether there is one to replace, and the draft changes only when the
    // observable emits.
    this._question
      .confirmIf$(!!this.content().video, 'replace_dialog', 'video', [], {
        action: ['replace', 'video'],
      })
      .subscribe(() => this.draft().change({ video }));
  }
}
