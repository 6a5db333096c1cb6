/*
 * Turns the participant counts of a poll's overview into display rows, one for each key of
 * GROUP_LABELS and in the order of its keys. The rows are recomputed whenever the overview input
 * changes. Nothing is fetched or changed here: taps on the results, on a group or on the reminder
 * leave as outputs for the parent to act on.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PercentageBarComponent } from '@shell/widgets/status/percentage-bar/percentage-bar.component';
import { Poll, PollAnalyzeOverview, PollParticipationGroup } from '../poll.model';
import { GROUP_LABELS, shareOf } from './participation';

/** How many of the recipients have completed a poll, have started it, or haven't. */
@Component({
  selector: 'zen-poll-participation',
  imports: [NgTemplateOutlet, PercentageBarComponent, ProgressButtonComponent, TranslatePipe],
  templateUrl: './poll-participation.component.html',
  styleUrl: './analysis.scss',
})
export class PollParticipationComponent {
  readonly poll = input.required<Poll>();
  readonly overview = input.required<PollAnalyzeOverview>();
  readonly resultsClicked = output();
  readonly groupClicked = output<PollParticipationGroup>();
  readonly remindClicked = output();

  protected readonly rows = computed(() => {
    const info = this.overview().participants_info;
    return (Object.keys(GROUP_LABELS) as PollParticipationGroup[]).map((group) => {
      const count = info[`count_${group}`];
      const share = shareOf(count, info.count_received);
      // A share of 120 becomes 100 for the completed group, while other groups keep what shareOf
      // gave. The figures stay uncapped, so 12 completed of 10 received still reads 12/10.
      return {
        group,
        key: GROUP_LABELS[group],
        figures: `${count}/${info.count_received}`,
        share: group === 'completed' ? Math.min(share, 100) : share,
      };
    });
  });
}
