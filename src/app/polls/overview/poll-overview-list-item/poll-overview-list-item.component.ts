/*
 * Turns one poll into what a row shows: title, state, closing text, a line of details and a
 * channel colour, each computed from the poll input and so renewed when the parent passes a
 * changed poll. The row keeps no selection of its own: a tap in selectable mode only emits, and
 * the parent answers through isSelected. Hiding goes through a question first and is then sent by
 * the poll service.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';

import { ContactRecord } from '@contacts/contact.model';
import { ProfileService } from '@core/account/profile.service';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NewsChannel } from '@news/news.model';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { DynamicTranslationInfoComponent } from '@shell/widgets/translation/dynamic-translation-info.component';
import { Poll } from '../../poll.model';
import { PollService } from '../../polls/poll.service';
import { PollTextService } from '../../polls/poll-text.service';

/** One poll of a list. A tap opens it, or chooses it where it is selectable. */
@Component({
  selector: 'zen-poll-overview-list-item',
  imports: [DynamicTranslationInfoComponent, StateIconComponent, TranslatePipe],
  templateUrl: './poll-overview-list-item.component.html',
  styleUrl: './poll-overview-list-item.component.scss',
  host: { role: 'listitem' },
})
export class PollOverviewListItemComponent {
  private readonly _datePipe = inject(DatePipe);
  private readonly _pollService = inject(PollService);
  private readonly _pollTextService = inject(PollTextService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly poll = input.required<Poll>();
  readonly owner = input<ContactRecord>();
  readonly channels = input<readonly NewsChannel[]>([]);
  readonly selectable = input(false);
  readonly isSelected = input(false);
  /** Says so when the title is translated by machine. */
  readonly showsTranslationInfo = input(false);
  readonly toggled = output();

  private readonly _account = toSignal(inject(ProfileService).account$);
  private readonly _question = new Question();
  private readonly _hiding = new Sending();

  protected readonly translatedTitle = computed(() =>
    this._pollService.getTranslatedTitle(this.poll()),
  );
  protected readonly titleLanguage = this._pollService.titleLanguage;
  protected readonly state = computed(() => {
    // The order of the checks decides: an unpublished poll is never shown as completed, and a
    // completed one stays 'approved' after it has closed. A user who is no participant gets
    // 'close' even while the poll still runs.
    const { is_published, is_completed, is_closed, is_completable } = this.poll();
    if (!is_published) {
      return 'unpublished';
    }
    if (is_completed) {
      return 'approved';
    }
    return is_closed || !is_completable ? 'close' : 'in-progress';
  });
  protected readonly closingInfo = computed(() => {
    const { is_completable, is_closed, closing_date } = this.poll();
    if (!is_completable) {
      return this._translatePipe.transform('poll.no_participant', 'poll');
    }
    const key = is_closed ? 'poll.is_closed' : 'poll.is_closing_at';
    // Without a closing date the result is null, so there is no text, also for a closed poll.
    return closing_date && this._pollTextService.withDate(key, closing_date);
  });
  protected readonly additionalInfo = computed(() => {
    const { pages_filled, pages_total, publishing_date } = this.poll();
    // With no owner passed in, joining two undefined names gives a single space; the trim makes it
    // empty, so that the filter below can drop it.
    const name = [this.owner()?.first_name, this.owner()?.last_name].join(' ').trim();
    const date = this._datePipe.transform(publishing_date);
    // Two filled pages of five, an owner Ann Lee and no date give "2/5 | Ann Lee". The space after
    // the bar does not break, so a line can wrap before the bar but not right after it.
    return [`${pages_filled?.length ?? 0}/${pages_total}`, name, date]
      .filter(Boolean)
      .join(' |\u00a0');
  });
  protected readonly channelColor = computed(() => {
    const { permission_channel, additional_channels } = this.poll();
    // Without a main channel the search runs over an empty list, so additional channels give no
    // colour either.
    const channels = permission_channel ? this.channels() : [];
    // The main channel wins if it is among the given channels. Otherwise the first match in the
    // order of channels counts, not in the order of additional_channels.
    const channel =
      channels.find(({ id }) => id === permission_channel) ??
      channels.find(({ id }) => additional_channels?.includes(id));
    return channel?.color;
  });
  protected readonly isHideable = computed(() => {
    // Undefined until the profile has emitted, and then nothing can be hidden yet.
    const account = this._account();
    // What is hidden can always be shown again, also when the right to hide it has gone since.
    const { is_hideable, is_completed, is_hidden, owner } = this.poll();
    return (
      !!account &&
      (is_hideable || is_completed || is_hidden || owner === account.id || account.is_admin)
    );
  });

  protected open(): void {
    if (this.selectable()) {
      this.toggled.emit();
    } else {
      void this._router.navigate(['/polls/detail', this.poll().id]);
    }
  }

  protected hide(): void {
    // Read before the question is asked, so the request does what the question said even if the
    // poll input changes while it is open. It is created only when confirm$ emits.
    const { id, is_hidden, title } = this.poll();
    const verb = is_hidden ? 'show' : 'hide';
    this._question
      .confirm$(`poll.hide_question_${verb}`, 'poll', [title], {
        action: [`poll.hide_answer_${verb}`, 'poll'],
      })
      .subscribe(() => this._hiding.send(this._pollService.pollHide$(id, !is_hidden)));
  }
}
