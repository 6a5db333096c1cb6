import { inject, Service } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { Poll } from '../poll.model';
import '../poll.texts';
import { getPollPublishingState } from './poll-state';

/** Words the dates of a poll. */
@Service()
export class PollTextService {
  private readonly _datePipe = inject(DatePipe);
  private readonly _translatePipe = inject(TranslatePipe);

  /** A text of the polls that names a day and then its time. */
  withDate(key: string, date: string | null): string {
    const args = ['dd.MM.yyyy', 'HH:mm'].map((format) => this._datePipe.transform(date, format));
    return this._translatePipe.transform(key, 'poll', args);
  }

  /** Says when a poll comes out, or until when it was out; null in its other states. */
  period(poll: Poll): string | null {
    switch (getPollPublishingState(poll)) {
      case 'public_future':
        return this.withDate('poll.is_public_at', poll.publishing_date);
      case 'public_past':
        return this.withDate('poll.was_public_until', poll.publishing_date_until);
      default:
        return null;
    }
  }
}
