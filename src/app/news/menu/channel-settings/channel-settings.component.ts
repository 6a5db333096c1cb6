import {
  Component,
  computed,
  DestroyRef,
  inject,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { NewsChannelService } from '../../channels/news-channel.service';

/** Lets the user hide channels, and show them again. */
@Component({
  selector: 'zen-base-channel-settings',
  imports: [FormBooleanInputComponent, ProgressButtonComponent, TranslatePipe],
  templateUrl: './channel-settings.component.html',
  styleUrl: './channel-settings.component.scss',
})
export class ChannelSettingsComponent {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _newsChannelService = inject(NewsChannelService);

  readonly requestClose = output<boolean>();

  private readonly _allChannels = toSignal(this._newsChannelService.channels$, {
    requireSync: true,
  });
  protected readonly channels = computed(() =>
    (this._allChannels() ?? []).filter(({ is_hideable }) => is_hideable),
  );
  /** The ids of the channels that the user wants hidden. */
  protected readonly hidden = linkedSignal<ReadonlySet<number>>(
    () => new Set(this.channels().flatMap(({ id, is_hidden }) => (is_hidden ? id : []))),
  );
  protected readonly hasChanges = computed(() =>
    this.channels().some(({ id, is_hidden }) => this.hidden().has(id) !== is_hidden),
  );
  protected readonly isSaving = signal(false);

  protected choose(id: number, isHidden: boolean): void {
    const hidden = new Set(this.hidden());
    if (isHidden) {
      hidden.add(id);
    } else {
      hidden.delete(id);
    }
    this.hidden.set(hidden);
  }

  protected submit(): void {
    const settings = this.channels().map(({ id }) => ({
      channel: id,
      is_hidden: this.hidden().has(id),
    }));
    this.isSaving.set(true);
    this._newsChannelService
      .setSettings$(settings)
      .pipe(finalize(() => this.isSaving.set(false)))
      .subscribe({
        next: () => {
          // The user may have closed the panel meanwhile.
          if (!this._destroyRef.destroyed) {
            this.requestClose.emit(true);
          }
        },
        // The choices stay, to be saved again.
        error: () => undefined,
      });
  }
}
