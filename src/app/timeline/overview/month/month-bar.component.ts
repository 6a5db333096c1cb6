/*
 * Draws the given label as a heading that is a button as a whole. A click emits nothing to the
 * parent: it writes the date filter state into the shared state service, and whatever reads that
 * state reacts to it.
 */
import { Component, inject, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TimelineOverviewState } from '../../timeline.constants';
import { TimelineStateService } from '../../timelines/timeline-state.service';

/** Names a month, and opens the choice of another day. */
@Component({
  selector: 'zen-timeline-month-bar',
  imports: [TranslatePipe],
  template: `
    <h2>
      <button type="button" class="bar" (click)="chooseDay()">
        {{ label() }}
        <span class="icon" style="--icon: url(assets/icons/timeline_outline.svg)"></span>
        <span class="visually-hidden">{{ 'go_to_date' | translate: 'timeline' }}</span>
      </button>
    </h2>
  `,
  styleUrl: './month-bar.component.scss',
})
export class MonthBarComponent {
  private readonly _stateService = inject(TimelineStateService);

  /**
   * Shown exactly as given, so the parent has to bring it into its final form.
   */
  readonly label = input.required<string>();

  protected chooseDay(): void {
    this._stateService.state = TimelineOverviewState.dateFilter;
  }
}
