import { Component, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { DeviceService } from '@core/bridge/device/device.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ButtonComponent } from '@shell/widgets/buttons/button.component';
import { IconComponent } from '@shell/widgets/icons/icon/icon.component';
import '../../../attachments.texts';
import { AudioPlayerComponent } from '../../playback/audio-player/audio-player.component';
import { TimerDisplayComponent } from '../../timer-display.component';
import { AudioAnalyserComponent } from '../audio-analyser.component';
import { AudioRecorderService } from '../audio-recorder.service';

/**
 * A take while it records, and afterwards to be heard or discarded. The host shows it in the place of
 * its text box while `hasTake()` of `AudioRecorderService`; the buttons to start, stop and send are
 * the host's.
 */
@Component({
  selector: 'zen-base-audio-recorder',
  imports: [
    AudioAnalyserComponent,
    AudioPlayerComponent,
    ButtonComponent,
    IconComponent,
    TimerDisplayComponent,
    TranslatePipe,
  ],
  templateUrl: './audio-recorder.component.html',
  styleUrl: './audio-recorder.component.scss',
})
export class AudioRecorderComponent {
  protected readonly audioRecorder = inject(AudioRecorderService);

  constructor() {
    inject(DeviceService).grantAndroidAudioPermissions$.pipe(takeUntilDestroyed()).subscribe();
    inject(DestroyRef).onDestroy(() => {
      if (this.audioRecorder.isRecording()) {
        this.audioRecorder.stopRecording();
      }
    });
  }
}
