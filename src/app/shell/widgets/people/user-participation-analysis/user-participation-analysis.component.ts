import { Component, input, output } from '@angular/core';

import { PercentageBarComponent } from '../../status/percentage-bar/percentage-bar.component';

/** One kind of answer and its share. */
export interface ParticipationValue {
  readonly id: string;
  readonly label: string;
  /** 0 to 100. */
  readonly percentage: number;
}

/** Shows how many gave which answer; a tap on an answer asks for its people. */
@Component({
  selector: 'zen-base-user-participation-analysis',
  imports: [PercentageBarComponent],
  template: `
    @if (title(); as title) {
      <h2 class="title">{{ title }}</h2>
    }
    @for (value of values(); track value.id) {
      <button type="button" class="row" (click)="userDetailSelection.emit(value.id)">
        <span class="label">
          {{ value.label }}
          <span class="arrow" aria-hidden="true">→</span>
        </span>
        <zen-base-percentage-bar [percentage]="value.percentage" />
      </button>
    }
  `,
  styleUrl: './user-participation-analysis.component.scss',
})
export class UserParticipationAnalysisComponent {
  readonly title = input<string>();
  readonly values = input<readonly ParticipationValue[]>([]);
  /** The id of the tapped answer. */
  readonly userDetailSelection = output<string>();
}
