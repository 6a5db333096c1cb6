/*
 * Checks the progress button's estimate of the time left and its silence while submitting. The
 * page sets progress and state through signals and keeps the clicks and submissions it hears. It
 * prevents the default of each submission, else the browser would leave the test page.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { ProgressButtonComponent } from './progress-button.component';

@Component({
  imports: [ProgressButtonComponent],
  template: `
    <form (submit)="$event.preventDefault(); submissions.push($event)">
      <zen-base-progress-button
        type="submit"
        text="Upload"
        [progress]="progress()"
        [submitting]="submitting()"
        (click)="taps.push($event)"
      />
    </form>
  `,
})
class PageComponent {
  readonly progress = signal<number | null>(null);
  readonly submitting = signal(false);
  readonly taps: Event[] = [];
  readonly submissions: Event[] = [];
}

describe('ProgressButtonComponent', () => {
  // Runs after a failed test too, so a fake clock can't leak into the next one.
  afterEach(() => vi.useRealTimers());

  it('estimates the time left from the first progress of each run', async () => {
    // Just the date is faked: real timers must go on, as the awaits below may depend on them.
    vi.useFakeTimers({ toFake: ['Date'] });
    const fixture = TestBed.createComponent(PageComponent);
    const seen: string[] = [];
    // The clock of a run starts at its first progress above 0. At second 10 that is 8 seconds ago
    // with 50% done and 50% left: 8 × 50 / 50 = 8. The 0 at second 12 begins a new run, whose
    // clock starts at second 20: 1 × 60 / 40 = 1.5, shown as 2.
    const steps = [
      { second: 0, progress: 0 },
      { second: 2, progress: 10 },
      { second: 10, progress: 50 },
      { second: 12, progress: 0 },
      { second: 20, progress: 20 },
      { second: 21, progress: 40 },
    ];

    for (const { second, progress } of steps) {
      vi.setSystemTime(second * 1000);
      fixture.componentInstance.progress.set(progress);
      await fixture.whenStable();
      const line = (fixture.nativeElement as HTMLElement).querySelector('.progress');
      // Without a progress line the step is noted as an empty text, which keeps the list in step
      // with `steps`.
      seen.push(line?.textContent.trim() ?? '');
    }

    expect(seen).toEqual([
      '',
      '10%',
      '50% noch ca. 8 Sekunden',
      '',
      '20%',
      '40% noch ca. 2 Sekunden',
    ]);
  });

  it('takes no taps while it submits, and keeps its height', async () => {
    const fixture = TestBed.createComponent(PageComponent);
    const button = page.getByRole('button');
    await userEvent.click(button);
    // Measured before submitting starts, to compare with the busy look at the end.
    const height = button.element().clientHeight;

    fixture.componentInstance.submitting.set(true);
    await expect.element(button).toHaveAttribute('aria-busy', 'true');
    await userEvent.click(button, { force: true });

    // The one tap and the one submission come from the first click; the second must add neither.
    expect(fixture.componentInstance.taps).toHaveLength(1);
    expect(fixture.componentInstance.submissions).toHaveLength(1);
    expect(button.element().clientHeight).toBe(height);
  });
});
