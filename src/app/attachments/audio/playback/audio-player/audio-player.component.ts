import { Component, effect, inject, input, signal, untracked } from '@angular/core';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ButtonComponent } from '@shell/widgets/buttons/button.component';
import { IconComponent } from '@shell/widgets/icons/icon/icon.component';
import '../../../attachments.texts';
import { TimerDisplayComponent } from '../../timer-display.component';
import { AudioPlayerService } from '../audio-player.service';
import { AudioTrack } from '../audio-track';
import { AudioTrackerComponent } from '../audio-tracker.component';

/**
 * Plays a voice, and stops any other: `<zen-base-audio-player [url]="message.audio" />`. It takes the
 * width that it is given, and has its height from the start. It fetches its audio at once, so a long
 * list puts it in an `@defer (on viewport)`. `--audio-time-color` is the colour of the time.
 */
@Component({
  selector: 'zen-base-audio-player',
  imports: [
    AudioTrackerComponent,
    ButtonComponent,
    IconComponent,
    TimerDisplayComponent,
    TranslatePipe,
  ],
  templateUrl: './audio-player.component.html',
  styleUrl: './audio-player.component.scss',
})
export class AudioPlayerComponent {
  private readonly _audioPlayerService = inject(AudioPlayerService);
  private readonly _fileTransferService = inject(FileTransferService);

  readonly url = input<string | null>();

  protected readonly audio = signal<AudioTrack | null>(null);

  constructor() {
    effect((onCleanup) => {
      const url = this.url();
      const track = url ? untracked(() => this._audioPlayerService.createAudio(url)) : null;
      this.audio.set(track);
      onCleanup(() => track?.destroy());
    });
  }

  protected playPause(track: AudioTrack): void {
    if (track.isPlaying()) {
      track.pause();
    } else {
      this._audioPlayerService.play(track);
    }
  }

  protected downloadAudioFile({ url }: AudioTrack): void {
    this._fileTransferService.download(url, url.split('?')[0]?.split('/').at(-1));
  }
}
