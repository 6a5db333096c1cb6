/*
 * Shows up to three banners over a poll, each derived from the inputs and left out when its text
 * is empty or null. The text for the obstacle and for the reopening is computed here, while the
 * translation banner passes the language on to its own component.
 */
import { Component, computed, inject, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DynamicTranslationInfoComponent } from '@shell/widgets/translation/dynamic-translation-info.component';
import { Poll } from '../poll.model';
import { getPollIsClosedAndIncompleted } from '../polls/poll-state';
import { PollTextService } from '../polls/poll-text.service';

/** Says over a poll why it can't be answered, that it is translated, or that it was reopened. */
@Component({
  selector: 'zen-poll-bars',
  imports: [DynamicTranslationInfoComponent],
  template: `
    @if (obstacle(); as text) {
      <p class="banner">{{ text }}</p>
    }
    @if (translationLanguage(); as language) {
      <p class="banner translated"><zen-base-dynamic-translation-info [language]="language" /></p>
    }
    @if (uncompleteLabel(); as text) {
      <p class="banner">{{ text }}</p>
    }
  `,
  styles: `
    @use '../poll';

    .banner {
      @include poll.banner;
    }

    .translated {
      background: var(--color-surface-muted);
      color: var(--color-text);
    }
  `,
})
export class PollBarsComponent {
  private readonly _pollTextService = inject(PollTextService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly poll = input.required<Poll>();
  readonly translationLanguage = input<string | null>();

  /**
   * The text about the period wins; the general reason is used only when there is none. A poll
   * without an obstacle gives null, and then the banner is missing.
   */
  protected readonly obstacle = computed(() => {
    const key = obstacleOf(this.poll());
    return (
      this._pollTextService.period(this.poll()) ??
      (key && this._translatePipe.transform(key, 'poll'))
    );
  });
  protected readonly uncompleteLabel = computed(() => {
    const date = this.poll().uncompleted_date;
    return date && this._pollTextService.withDate('poll.uncomplete_info', date);
  });
}

/**
 * The first match counts: a poll with no publishing date is reported as such, even if it is closed
 * or can't be completed as well.
 */
function obstacleOf(poll: Poll): string | null {
  if (!poll.publishing_date) {
    return 'poll.poll_needs_to_be_public';
  }
  if (!poll.is_completable) {
    return 'poll.no_participant';
  }
  return getPollIsClosedAndIncompleted(poll) ? 'poll.is_closed' : null;
}
