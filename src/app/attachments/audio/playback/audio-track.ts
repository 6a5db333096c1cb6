import { signal } from '@angular/core';
import { interval, Subscription } from 'rxjs';

import { Waveform, waveformOf } from './waveform';

const HEARTBEAT = 100;

/** One audio address: an element that plays it, and what its decoded data say. Times are milliseconds. */
export class AudioTrack {
  readonly element = new Audio();
  /** The element is heard only while this is connected to the output. */
  readonly source: MediaElementAudioSourceNode;

  private readonly _waveform = signal<Waveform | null>(null);
  /** Null until it is decoded, and for good when it can't be. */
  readonly waveform = this._waveform.asReadonly();
  private readonly _duration = signal<number | null>(null);
  /** From the decoded data: the element knows no length of what a browser has recorded. */
  readonly duration = this._duration.asReadonly();
  private readonly _currentTime = signal(0);
  readonly currentTime = this._currentTime.asReadonly();
  private readonly _isPlaying = signal(false);
  readonly isPlaying = this._isPlaying.asReadonly();
  private readonly _unplayable = signal(false);
  readonly unplayable = this._unplayable.asReadonly();

  private readonly _life = new AbortController();
  private _heartbeat = Subscription.EMPTY;

  constructor(
    context: AudioContext,
    readonly url: string,
  ) {
    const options = { signal: this._life.signal };
    this.element.addEventListener('error', () => this._fail(), options);
    for (const event of ['play', 'pause', 'ended']) {
      this.element.addEventListener(event, () => this._follow(), options);
    }
    Object.assign(this.element, { crossOrigin: 'anonymous', preload: 'metadata', src: url });
    this.source = context.createMediaElementSource(this.element);
    void this._decode(context);
  }

  play(): void {
    this.element.play().catch((reason: unknown) => {
      console.warn('Error playing audio:', reason);
      this._follow();
    });
    this._follow();
  }

  pause(): void {
    this.element.pause();
    this._follow();
  }

  seek(time: number): void {
    this.element.currentTime = time / 1000;
    this._currentTime.set(time);
  }

  destroy(): void {
    this._life.abort();
    this.pause();
    this.source.disconnect();
    this.element.removeAttribute('src');
    this.element.load();
  }

  /** Only a track that plays has a timer. */
  private _follow(): void {
    const { paused, ended } = this.element;
    const publishTime = () => this._currentTime.set(this.element.currentTime * 1000);
    this._heartbeat.unsubscribe();
    this._isPlaying.set(!paused && !ended);
    publishTime();
    if (ended) {
      this._currentTime.update((time) => this._duration() ?? time);
    } else if (!paused) {
      this._heartbeat = interval(HEARTBEAT).subscribe(publishTime);
    }
  }

  private _fail(): void {
    this._unplayable.set(true);
    this.pause();
  }

  /** Keeps only the outline: a minute of samples takes over ten megabytes. */
  private async _decode(context: AudioContext): Promise<void> {
    try {
      const reply = await fetch(this.url, { credentials: 'omit', signal: this._life.signal });
      const buffer = await context.decodeAudioData(await reply.arrayBuffer());
      this._waveform.set(waveformOf(buffer.getChannelData(0)));
      this._duration.set(buffer.duration * 1000);
    } catch (reason) {
      if (!this._life.signal.aborted) {
        console.warn('decodeAudioError', reason);
      }
    }
  }
}
