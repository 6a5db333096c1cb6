/*
 * Shows a time as text, from the running take or from a track. A track's signals are read directly
 * in `time`; the recorder's ticks come as an observable, so an effect copies some of them into a
 * signal that `time` reads too. `formatTime` then fills in the words of the format.
 */
import { Component, computed, effect, inject, Injector, input, signal } from '@angular/core';
import { filter } from 'rxjs';

import { AudioTrack } from './playback/audio-track';
import { AudioRecorderService } from './recording/audio-recorder.service';

/** How long the running take is (`origin="recorder"`), or position and length of a track. */
@Component({
  selector: 'zen-base-timer-display',
  template: '{{ time() }}',
  styles: `
    :host {
      color: var(--audio-time-color, var(--color-text-muted));
      font-size: var(--text-tiny);
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }
  `,
})
export class TimerDisplayComponent {
  private readonly _injector = inject(Injector);

  readonly origin = input.required<'recorder' | AudioTrack>();
  /** May hold "hours", "minutes", "seconds" and "milliseconds". */
  readonly format = input('minutes:seconds');

  private readonly _recordedTime = signal<number | null>(null);
  protected readonly time = computed(() => {
    const origin = this.origin();
    const [time, duration] =
      origin === 'recorder' ? [this._recordedTime()] : [origin.currentTime(), origin.duration()];
    if (time === null) {
      return '';
    }
    // Without a length, or with one of 0, the position stands alone.
    return (duration ? [time, duration] : [time])
      .map((value) => formatTime(value, this.format()))
      .join('/');
  });

  constructor() {
    effect((onCleanup) => {
      if (this.origin() !== 'recorder') {
        return;
      }
      const step = ticksPerText(this.format());
      // The service is fetched only for the recorder. With a step of 3, the value replayed on
      // subscribing and the next one are skipped, so the text stays empty until the third.
      const ticks = this._injector
        .get(AudioRecorderService)
        .duration.pipe(filter((_, index) => (index + 1) % step === 0))
        .subscribe((time) => this._recordedTime.set(time));
      onCleanup(() => ticks.unsubscribe());
    });
  }
}

/**
 * Parts are rounded down: 83456 as "minutes:seconds" gives 01:23. NaN and Infinity count as 0.
 */
export function formatTime(milliseconds: number, format: string): string {
  const time = Number.isFinite(milliseconds) ? milliseconds : 0;
  const digits = (value: number, length: number) => String(Math.floor(value)).padStart(length, '0');
  // "milliseconds" first, because it holds "seconds".
  return format
    .replace('milliseconds', digits(time % 1000, 3))
    .replace('seconds', digits((time / 1000) % 60, 2))
    .replace('minutes', digits((time / 60_000) % 60, 2))
    .replace('hours', digits(time / 3_600_000, 1));
}

/**
 * Recorder ticks, 100 ms apart, for each new text: with seconds 3, so about every 300 ms.
 */
function ticksPerText(format: string): number {
  if (format.includes('milliseconds')) {
    return 1;
  }
  return format.includes('seconds') ? 3 : 11;
}
