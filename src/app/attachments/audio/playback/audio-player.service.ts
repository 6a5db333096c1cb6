import { Service } from '@angular/core';

import { AudioTrack } from './audio-track';

/** Lets one track be heard at a time. Who made a track destroys it. */
@Service()
export class AudioPlayerService {
  private readonly _context = new AudioContext();
  private _selectedAudio: AudioTrack | null = null;

  /** The track that plays, or played last. */
  get selectedAudio(): AudioTrack | null {
    return this._selectedAudio;
  }

  createAudio(url: string): AudioTrack {
    return new AudioTrack(this._context, url);
  }

  /** From where the track stands. */
  play(track: AudioTrack): void {
    // The browser suspends it until the first tap, and a phone during a call.
    if (this._context.state !== 'running') {
      void this._context.resume();
    }
    if (track !== this._selectedAudio) {
      this.reset();
      track.source.connect(this._context.destination);
      this._selectedAudio = track;
    }
    track.play();
  }

  pause(): void {
    this._selectedAudio?.pause();
  }

  reset(): void {
    this._selectedAudio?.pause();
    this._selectedAudio?.seek(0);
    this._selectedAudio?.source.disconnect();
    this._selectedAudio = null;
  }
}
