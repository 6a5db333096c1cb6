/*
 * Renders the analysis in a browser and measures how far each bar is filled, then taps an answer
 * and checks the id that comes out. One fixture serves the whole test, so each set of shares
 * replaces the one before.
 */
import { TestBed } from '@angular/core/testing';
import { page } from 'vitest/browser';

import { UserParticipationAnalysisComponent } from './user-participation-analysis.component';

describe('UserParticipationAnalysisComponent', () => {
  it('draws the share of each answer and asks for the people of the tapped one', async () => {
    const fixture = TestBed.createComponent(UserParticipationAnalysisComponent);
    const selected = vi.fn();
    fixture.componentInstance.userDetailSelection.subscribe(selected);
    const shares = async (...percentages: number[]) => {
      fixture.componentRef.setInput(
        'values',
        percentages.map((percentage, id) => ({ id: `${id}`, label: `Answer ${id}`, percentage })),
      );
      await fixture.whenStable();
      const bars = (fixture.nativeElement as HTMLElement).querySelectorAll(
        'zen-base-percentage-bar',
      );
      return [...bars].map((bar) => {
        const filled = bar.firstElementChild as HTMLElement;
        return (100 * filled.getBoundingClientRect().width) / bar.getBoundingClientRect().width;
      });
    };

    // The order matters: -5 comes after 120 and NaN after 100, so a bar that kept its last width
    // instead of going to 0 would fail here. The constant 50 shows that the neighbouring bar stays
    // as it was.
    for (const [given, drawn] of [
      [37.5, 37.5],
      [120, 120],
      [-5, 0],
      [100, 100],
      [NaN, 0],
    ] as const) {
      const [first, second] = await shares(50, given);
      expect(first).toBeCloseTo(50);
      expect(second, `share of ${given} %`).toBeCloseTo(drawn);
    }

    (page.getByRole('button', { name: /Answer 1/ }).element() as HTMLElement).click();
    expect(selected.mock.calls).toEqual([['1']]);
  });
});
