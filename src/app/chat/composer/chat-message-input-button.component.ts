/*
 * Derives a single state from the recorder and the `writing` input, and takes both the look and
 * the action of the button from it. A tap pushes the state of that moment into a subject, whose
 * pipeline drops taps that come too soon, acts on the others and disables the button for the lock
 * time. Sending and finished recordings leave as outputs for the parent, while starting, stopping
 * and clearing go straight to the recorder service.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { exhaustMap, filter, skip, Subject, timer } from 'rxjs';

import { AudioRecorderService } from '@attachments/audio/recording/audio-recorder.service';
import { AudioRecordingFile } from '@attachments/audio/recording/audio-recording';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { MessageService } from '@shell/page/message.service';
import { ButtonComponent } from '@shell/widgets/buttons/button.component';
import { IconComponent } from '@shell/widgets/icons/icon/icon.component';

/**
 * Milliseconds for which the button stays disabled after an accepted tap, and for which it starts
 * no recording after a message has gone.
 */
const LOCK_TIME = 500;

type ChatInputButtonState = 'recording' | 'initializing' | 'playing' | 'writing' | 'default';

const RECORD = { icon: 'recorder', key: 'input.record', scope: 'chat' } as const;
const SEND = { icon: 'arrow_up', key: 'send', scope: 'default' } as const;
const LOOKS = {
  recording: { icon: 'stop', key: 'input.stop', scope: 'chat' },
  initializing: RECORD,
  playing: SEND,
  writing: SEND,
  default: RECORD,
} as const;

/** The one button that sends a message, and that starts, stops and sends a recording. */
@Component({
  selector: 'zen-chat-chat-message-input-button',
  imports: [ButtonComponent, IconComponent, TranslatePipe],
  template: `
    <zen-base-button
      type="round"
      size="large"
      [disabled]="disabled()"
      [loading]="state() === 'initializing'"
      (shortClick)="press$.next(state())"
    >
      <zen-base-icon class="icon" [icon]="look().icon" />
      <span class="visually-hidden">{{ look().key | translate: look().scope }}</span>
    </zen-base-button>
  `,
  styles: '.icon { width: 100%; height: 100%; }',
  // The text box keeps the focus, and the phone its keyboard.
  host: { '(mousedown)': '$event.preventDefault()' },
})
export class ChatMessageInputButtonComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _recorder = inject(AudioRecorderService);

  /** Something is typed or attached. */
  readonly writing = input(false);
  /** A message is on its way. */
  readonly sending = input(false);
  readonly sendRequested = output();
  readonly recordingStarted = output();
  readonly recordingAdded = output<AudioRecordingFile>();

  /**
   * The order decides: the recorder goes before the text. With a take waiting and text typed, the
   * state is 'playing', and a tap hands over the take rather than asking to send the text alone.
   */
  protected readonly state = computed((): ChatInputButtonState => {
    if (this._recorder.isRecording()) {
      return 'recording';
    }
    if (this._recorder.isInitializing()) {
      return 'initializing';
    }
    if (this._recorder.hasTake()) {
      return 'playing';
    }
    return this.writing() ? 'writing' : 'default';
  });
  protected readonly look = computed(() => LOOKS[this.state()]);
  protected readonly disabled = signal(false);
  protected readonly press$ = new Subject<ChatInputButtonState>();

  /**
   * Before any message has gone, the time since then comes out as Infinity, so the first tap for a
   * recording passes the filter.
   */
  private _sentAt = -Infinity;

  constructor() {
    // The first value is no change and is skipped. A false there would count as a message just
    // gone, and block recording for the first 500 ms.
    toObservable(this.sending)
      .pipe(
        skip(1),
        filter((isSending) => !isSending),
        takeUntilDestroyed(),
      )
      .subscribe(() => (this._sentAt = Date.now()));
    this.press$
      .pipe(
        // The impatient tap on a slow "Send" may come just when the button is one for recording again.
        filter((state) => state !== 'default' || Date.now() - this._sentAt > LOCK_TIME),
        // Acts first and pauses then. The other way round, text that is typed after the tap would
        // be sent, too.
        exhaustMap((state) => {
          this.disabled.set(true);
          this._act(state);
          return timer(LOCK_TIME);
        }),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.disabled.set(false));
  }

  private _act(state: ChatInputButtonState): void {
    if (state === 'writing') {
      this.sendRequested.emit();
    } else if (state === 'recording') {
      this._recorder.stopRecording();
    } else if (state === 'playing') {
      this._addRecording();
    } else {
      // A result of false passes in silence, without `recordingStarted`; only a rejected promise
      // brings up the message about the microphone.
      this._recorder.startRecording().then(
        (hasStarted) => hasStarted && this.recordingStarted.emit(),
        () => this._messageService.tellProblem('input.no_microphone', 'chat'),
      );
    }
  }

  private _addRecording(): void {
    const file = this._recorder.file();
    // Without a file nothing is emitted or cleared. The output calls its listeners synchronously,
    // so the parent has dealt with the file before the recorder is cleared.
    if (file) {
      this.recordingAdded.emit(file);
      this._recorder.clear();
    }
  }
}
