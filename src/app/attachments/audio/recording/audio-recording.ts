import { BehaviorSubject } from 'rxjs';

import { nativeBridge } from '@core/bridge/native-bridge';
import { randomUuid } from '@core/foundation/uuid';
import { AudioFileExtension } from './audio-formats';

export interface AudioRecordingFile {
  /** For listening to it; ends with the next take and with `clear`. */
  readonly url: string;
  readonly file: { readonly name: string };
  /** What is sent. */
  readonly blob: Blob;
}

/** The data of one take. */
export class AudioRecording {
  /** All chunks so far, as one file. */
  readonly file = new BehaviorSubject<AudioRecordingFile | null>(null);

  private readonly _data: Blob[] = [];
  private _queue = Promise.resolve();
  private _releaseUrl: (() => void) | undefined;

  constructor(readonly file_extension: AudioFileExtension) {}

  get filename(): string {
    return `audio.${this.file_extension}`;
  }

  /** The values are published in the order of their chunks, however long each takes to write. */
  addData(chunk: Blob): void {
    if (!chunk.size) {
      return;
    }
    this._data.push(chunk);
    const blob = new Blob(this._data, { type: this._data[0]?.type });
    this._queue = this._queue.then(async () => {
      const { url, release } = await this._generateUrl(blob);
      this._releaseUrl?.();
      this._releaseUrl = release;
      this.file.next({ url, file: { name: this.filename }, blob });
    });
  }

  /** Settles when every chunk so far is in the published file. */
  written(): Promise<void> {
    return this._queue;
  }

  /** Gives the address back, also one that is still being made. */
  release(): void {
    this._queue = this._queue.then(() => this._releaseUrl?.());
  }

  /** A new address each time: a player would not notice new content behind the old one. */
  private async _generateUrl(blob: Blob): Promise<{ url: string; release: () => void }> {
    const { temporaryFiles } = nativeBridge();
    if (temporaryFiles) {
      const name = `${randomUuid()}-${this.filename}`;
      try {
        const url = await temporaryFiles.write(name, blob);
        return { url, release: () => void temporaryFiles.remove(name).catch(() => undefined) };
      } catch (error) {
        // The take is still in memory, and can be sent from there.
        console.warn('no temporary file for the recording', error);
      }
    }
    const url = URL.createObjectURL(blob);
    return { url, release: () => URL.revokeObjectURL(url) };
  }
}
