import { Component, computed, input, linkedSignal } from '@angular/core';

import { SpinnerComponent } from '../../status/spinner/spinner.component';

/** An upload on its way, from its first progress on. */
interface Run {
  readonly startedAt: number;
  readonly secondsLeft?: number;
}

/** The submit button of a page. The page takes the taps from the element itself. */
@Component({
  selector: 'zen-base-progress-button',
  imports: [SpinnerComponent],
  templateUrl: './progress-button.component.html',
  styleUrl: './progress-button.component.scss',
})
export class ProgressButtonComponent {
  readonly text = input<string>();
  /** "submit" for the button that the Enter key in a form taps. */
  readonly type = input<'button' | 'submit'>('button');
  readonly primary = input(false);
  readonly submitting = input(false);
  /** A percentage. */
  readonly progress = input<number | null>();

  private readonly _run = linkedSignal<number | null | undefined, Run | null>({
    source: this.progress,
    computation: (progress, previous) => nextRun(previous?.value ?? null, progress),
  });
  protected readonly progressText = computed(() => {
    const run = this._run();
    if (!run) {
      return '';
    }
    const timeLeft = run.secondsLeft === undefined ? '' : `noch ca. ${run.secondsLeft} Sekunden`;
    return `${this.progress()}% ${timeLeft}`;
  });
  protected readonly isBusy = computed(() => this.submitting() || !!this.progressText());

  protected keepFromPage(event: Event): void {
    if (this.submitting()) {
      event.preventDefault();
      event.stopPropagation();
    }
  }
}

function nextRun(run: Run | null, progress: number | null | undefined): Run | null {
  if (!progress) {
    return null;
  }
  if (!run) {
    return { startedAt: Date.now() };
  }
  const seconds = (Date.now() - run.startedAt) / 1000;
  return { ...run, secondsLeft: Math.round((seconds / progress) * 100 - seconds) };
}
