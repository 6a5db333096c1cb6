/*
 * Keeps the user's choices apart from the stored channels until they are saved. The channels from
 * the service feed a list of the hideable ones, from which the set of hidden ids starts; choices
 * change that set alone. Comparing the two tells whether there is something to save, and a
 * successful save asks the parent to close.
 */
import { Component, computed, inject, linkedSignal, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { Sending } from '@shell/page/sending';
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
  private readonly _newsChannelService = inject(NewsChannelService);

  readonly requestClose = output<boolean>();

  private readonly _allChannels = toSignal(this._newsChannelService.channels$, {
    requireSync: true,
  });
  /**
   * Before the channels are loaded the value may be null, which counts as an empty list.
   */
  protected readonly channels = computed(() =>
    (this._allChannels() ?? []).filter(({ is_hideable }) => is_hideable),
  );
  /** The ids of the channels that the user wants hidden. */
  protected readonly hidden = linkedSignal<ReadonlySet<number>>(
    () => new Set(this.channels().flatMap(({ id, is_hidden }) => (is_hidden ? id : []))),
  );
  /**
   * For a channel stored as shown, choosing to hide it gives true against false, a change.
   * Choosing to show it again gives false against false, so the change is gone.
   */
  protected readonly hasChanges = computed(() =>
    this.channels().some(({ id, is_hidden }) => this.hidden().has(id) !== is_hidden),
  );
  protected readonly saving = new Sending();

  protected choose(id: number, isHidden: boolean): void {
    // A signal compares by identity, so changing the present set in place would notify nobody. The
    // copy also respects its read-only type.
    const hidden = new Set(this.hidden());
    if (isHidden) {
      hidden.add(id);
    } else {
      hidden.delete(id);
    }
    this.hidden.set(hidden);
  }

  protected submit(): void {
    // Takes the state of each hideable channel, changed or not, so the request doesn't depend on
    // what was stored before.
    const settings = this.channels().map(({ id }) => ({
      channel: id,
      is_hidden: this.hidden().has(id),
    }));
    this.saving.send(this._newsChannelService.setSettings$(settings), {
      // Runs on success only; after a failure the component stays open and keeps the choices.
      done: () => this.requestClose.emit(true),
    });
  }
}
