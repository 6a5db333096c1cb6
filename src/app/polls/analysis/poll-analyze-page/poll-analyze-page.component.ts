/*
 * Prepares the results of one poll page for display: votes and shares for multiple choice, and a
 * name and date for each single answer. Everything is derived from the inputs by signals, so a new
 * page, contact list or set of participants updates it. The one state of its own is which item is
 * unfolded.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, linkedSignal } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ContactListItemComponent } from '@shell/widgets/people/contact-list-item/contact-list-item.component';
import { PercentageBarComponent } from '@shell/widgets/status/percentage-bar/percentage-bar.component';
import { Nl2brPipe } from '@shell/widgets/text/nl2br.pipe';
import { SafeLinksDirective } from '@shell/widgets/text/safe-links.directive';
import { PollMediaComponent } from '../../page/poll-media/poll-media.component';
import {
  Poll,
  PollMultipleChoice,
  PollPage,
  PollPageItem,
  PollParticipants,
  PollQuestionResult,
} from '../../poll.model';
import { shareOf } from '../participation';

const MOMENT = 'dd.MM.yyyy, HH:mm';

/** The results of one page. The single answers of one item at a time can be unfolded. */
@Component({
  selector: 'zen-poll-analyze-page',
  imports: [
    ContactListItemComponent,
    DatePipe,
    NgTemplateOutlet,
    Nl2brPipe,
    PercentageBarComponent,
    PollMediaComponent,
    TranslatePipe,
  ],
  templateUrl: './poll-analyze-page.component.html',
  styleUrl: '../analysis.scss',
  hostDirectives: [SafeLinksDirective],
})
export class PollAnalyzePageComponent {
  private readonly _datePipe = inject(DatePipe);
  /**
   * Has to stand before `_unknown`, whose initializer already calls it.
   */
  private readonly _translatePipe = inject(TranslatePipe);

  readonly poll = input.required<Poll>();
  readonly page = input.required<PollPage>();
  readonly contacts = input<readonly ContactRecord[]>([]);
  readonly participants = input<PollParticipants>({});

  /**
   * Goes back to null whenever `page` changes, so no item of the previous page stays unfolded.
   */
  protected readonly openItem = linkedSignal<PollPage, PollPageItem | null>({
    source: this.page,
    computation: () => null,
  });
  /**
   * Options are counted here once per page instead of at each rendering. Items of other types get
   * an empty list.
   */
  protected readonly entries = computed(() =>
    this.page().items.map((entry) => ({
      entry,
      options: entry.type === 'multiple_choice' ? this._countVotes(entry.item) : [],
    })),
  );
  private readonly _contacts = computed(() => new Map(this.contacts().map((one) => [one.id, one])));
  /** Stands in for somebody who has left the company, or is hidden. */
  private readonly _unknown: ContactRecord = {
    id: 0,
    first_name: this._translatePipe.transform('unknown_person', 'poll'),
    last_name: '',
    shortcut: '?',
  };
  /**
   * Those who completed the poll more than once. Without `completed_info` the set is empty, and
   * each answer shows its plain date.
   */
  private readonly _resubmitters = computed(() => {
    const again = this.participants().completed_info?.filter((info) => info.completed_count > 1);
    return new Set<unknown>(again?.map(({ participant_id }) => participant_id));
  });
  protected readonly moment = MOMENT;

  /**
   * Opens an item, closes it if it was open, and thereby closes any other. Items are compared by
   * identity, so the very object from `page` has to be passed.
   */
  protected showDetail(item: PollPageItem): void {
    this.openItem.update((open) => (open === item ? null : item));
  }

  protected getContact(id: number | null): ContactRecord {
    return this._contacts().get(id ?? 0) ?? this._unknown;
  }

  protected getContactSubline({ owner, updated_at }: PollQuestionResult): string {
    const date = this._datePipe.transform(updated_at, MOMENT);
    return this._resubmitters().has(owner)
      ? this._translatePipe.transform('poll.uncomplete_completed_info', 'poll', [date])
      : date;
  }

  /**
   * The share is taken of all answers to the item, not of all votes. As one answer may choose
   * several options, shares can add up to more than 100: with 4 answers, options with 3 and 2
   * votes get 75 and 50 percent.
   */
  private _countVotes({ options, answers }: PollMultipleChoice) {
    const limitLabel = this._translatePipe.transform('poll.limits_input_placeholder', 'poll');
    return options.map(({ id, content, limit }) => {
      const votes = answers?.filter((vote) => vote.answers?.includes(id)) ?? [];
      const share = shareOf(votes.length, answers?.length ?? 0);
      // With 3 of 4 votes and a limit of 5, this joins to `3 | 75%`, then the label and the 5. A
      // limit of 0 or none is left out. Rounding concerns this text alone; `share` goes out exact.
      const figures = [
        votes.length,
        `${Math.round(share)}%`,
        ...(limit ? [`${limitLabel}: ${limit}`] : []),
      ];
      return { id, content, votes, share, figures: figures.join(' | ') };
    });
  }
}
