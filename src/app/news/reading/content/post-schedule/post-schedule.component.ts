/*
 * Shows a fixed notice that the post is unpublished, followed by at most one sentence about its
 * times. An end that has passed comes first, then a start still to come; otherwise the notice
 * stands alone.
 */
import { Component, computed, inject, input } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NewsPost } from '../../../news.model';

/** Says of a post that its readers don't see it, and when they will or did. */
@Component({
  selector: 'zen-base-post-schedule',
  imports: [TranslatePipe],
  template: `
    <strong>{{ 'detail_post_schedule.unpublished' | translate: 'news_channel' }}</strong>
    {{ times() }}
  `,
  styleUrl: './post-schedule.component.scss',
})
export class PostScheduleComponent {
  private readonly _datePipe = inject(DatePipe);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly post = input.required<Pick<NewsPost, 'publish_from' | 'publish_until'>>();

  protected readonly times = computed(() => {
    const { publish_from, publish_until } = this.post();
    // A missing time skips its sentence, and so does one that can't be parsed, since comparisons
    // with NaN are false.
    if (publish_until && Date.parse(publish_until) < Date.now()) {
      return this._textOf('published_until', publish_until);
    }
    return publish_from && Date.parse(publish_from) > Date.now()
      ? this._textOf('published_on', publish_from)
      : '';
  });

  private _textOf(key: string, time: string): string {
    // One time is formatted twice, day first, to fill the text's placeholders in that order:
    // "04.05.2099", then "08:30".
    const times = ['dd.MM.yyyy', 'HH:mm'].map((format) => this._datePipe.transform(time, format));
    return this._translatePipe.transform(`detail_post_schedule.${key}`, 'news_channel', times);
  }
}
