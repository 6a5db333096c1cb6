import { signal } from '@angular/core';
import { BehaviorSubject, interval, Subscription } from 'rxjs';

import { AudioRecordingFormats } from './audio-formats';
import { AudioRecording, AudioRecordingFile } from './audio-recording';

const TICK = 100;

export type AudioRecorderState = 'off' | 'initializing' | 'recording';

/** Records one take after the other, and holds the microphone only while it does. */
export class AudioRecorder {
  readonly SUPPORTED_MIME_TYPE = AudioRecordingFormats.find(
    ({ mime_type }) => 'MediaRecorder' in window && MediaRecorder.isTypeSupported(mime_type),
  );
  /** Of the running take, in milliseconds. */
  readonly duration = new BehaviorSubject(0);

  private readonly _state = signal<AudioRecorderState>('off');
  readonly state = this._state.asReadonly();
  private readonly _analyser = signal<AnalyserNode | null>(null);
  readonly analyser = this._analyser.asReadonly();
  private readonly _recording = signal<AudioRecording | null>(null);
  /** There from the start of a take until it is dropped; its chunks come after the stop. */
  readonly recording = this._recording.asReadonly();
  private readonly _file = signal<AudioRecordingFile | null>(null);
  /** The take, once its last chunk is in it. */
  readonly file = this._file.asReadonly();

  /** Closing it ends the take that is prepared or running, and gives back what that has opened. */
  private _take = Subscription.EMPTY;

  /** False when a take is under way already, or this one was called off before it began. */
  async start(): Promise<boolean> {
    if (this._state() !== 'off') {
      return false;
    }
    this.drop();
    const take = new Subscription(() => {
      this._state.set('off');
      this.duration.next(0);
    });
    this._take = take;
    this._state.set('initializing');
    try {
      const capture = await navigator.mediaDevices.getUserMedia({ audio: true, video: false });
      if (take.closed) {
        stopTracks(capture);
        return false;
      }
      this._record(capture, take);
      return true;
    } catch (error) {
      if (take.closed) {
        return false;
      }
      take.unsubscribe();
      throw error;
    }
  }

  /** Also calls off a take that still waits for the microphone. */
  stop(): void {
    this._take.unsubscribe();
  }

  /** Stops, and forgets the take. */
  drop(): void {
    this.stop();
    this._recording()?.release();
    this._recording.set(null);
    this._file.set(null);
  }

  private _record(capture: MediaStream, take: Subscription): void {
    try {
      this._startRecorder(capture, take);
    } finally {
      // Runs after the recorder's own stop, which was added before: the microphone closes last.
      take.add(() => stopTracks(capture));
    }
    const startTime = Date.now();
    take.add(interval(TICK).subscribe(() => this.duration.next(Date.now() - startTime)));
    this._state.set('recording');
  }

  private _startRecorder(capture: MediaStream, take: Subscription): void {
    const format = this.SUPPORTED_MIME_TYPE;
    if (!format) {
      throw new Error('the device records none of the formats');
    }
    const context = new AudioContext();
    take.add(() => void context.close());
    const analyser = context.createAnalyser();
    context.createMediaStreamSource(capture).connect(analyser);

    const recording = new AudioRecording(format.file_extension);
    const recorder = new MediaRecorder(capture, { mimeType: format.mime_type });
    recorder.ondataavailable = ({ data }) =>
      recording === this._recording() && recording.addData(data);
    // It stops by itself, too: after an error, or when a call takes the microphone.
    recorder.onstop = () => {
      take.unsubscribe();
      void this._finish(recording);
    };
    recorder.start();
    take.add(() => {
      if (recorder.state !== 'inactive') {
        recorder.requestData();
        recorder.stop();
      }
    });
    this._analyser.set(analyser);
    this._recording.set(recording);
  }

  private async _finish(recording: AudioRecording): Promise<void> {
    await recording.written();
    if (recording === this._recording()) {
      this._file.set(recording.file.value);
      // Too short to hold any sound.
      if (!recording.file.value) {
        this._recording.set(null);
      }
    }
  }
}

function stopTracks(capture: MediaStream): void {
  capture.getTracks().forEach((track) => track.stop());
}
