import { computed, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { AuthService } from '@core/account/auth.service';
import { AudioRecorder } from './audio-recorder';

/**
 * Records voice messages. The host calls `startRecording` and `stopRecording`, shows
 * `zen-base-audio-recorder` while `hasTake()`, sends `file()` (its `blob` under its `file.name`) once
 * `hasRecording()`, and calls `clear` after that and when it is left.
 */
@Service()
export class AudioRecorderService {
  readonly recorder = new AudioRecorder();

  readonly state = this.recorder.state;
  readonly duration = this.recorder.duration;
  readonly analyser = this.recorder.analyser;
  readonly recording = this.recorder.recording;
  /** The whole take; null until its last chunk is written. */
  readonly file = this.recorder.file;

  readonly isInitializing = computed(() => this.state() === 'initializing');
  readonly isRecording = computed(() => this.state() === 'recording');
  readonly hasRecording = computed(() => !!this.file());
  /** A take records or waits to be sent, the moment between the two included. */
  readonly hasTake = computed(() => !!this.recording());
  readonly audio_file_url = computed(() => this.file()?.url ?? null);

  constructor() {
    inject(AuthService)
      .logout$.pipe(takeUntilDestroyed())
      .subscribe(() => this.clear());
  }

  /**
   * Says whether recording began: not while another take is under way, nor after a stop or `clear`
   * in between. Fails without a microphone, which the caller tells the user.
   */
  startRecording(): Promise<boolean> {
    return this.recorder.start();
  }

  stopRecording(): void {
    this.recorder.stop();
  }

  /** Stops a running take, and forgets it. A `blob` that was handed over stays good. */
  clear(): void {
    this.recorder.drop();
  }
}
