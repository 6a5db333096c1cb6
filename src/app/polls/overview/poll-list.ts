/*
 * Gathers polls, channels and contacts as signals and asks for fresh polls as soon as it is
 * constructed. `load` returns nothing: its result arrives through the streams of the service, from
 * which `status` is derived. The fields call `inject`, so an instance must be made in an injection
 * context.
 */
import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { ContactService } from '@contacts/contact.service';
import { safeColor } from '@core/safety/safe-color';
import { NewsChannelService } from '@news/channels/news-channel.service';
import { LoadStatus } from '@shell/page/loading/loading';
import { PollService } from '../polls/poll.service';

/** What a list of polls draws from; `zen-base-load-state` takes it as its loading. */
export class PollList {
  private readonly _pollService = inject(PollService);

  private readonly _polls = toSignal(this._pollService.polls$);
  private readonly _isFailed = toSignal(this._pollService.isFailed$);
  private readonly _channels = toSignal(inject(NewsChannelService).channels$);
  private readonly _contacts = toSignal(inject(ContactService).contacts$);

  /**
   * Empty both before the polls arrive and when there are none; `status` tells the two apart.
   */
  readonly polls = computed(() => this._polls() ?? []);
  readonly channels = computed(() =>
    (this._channels() ?? []).map((channel) => ({
      ...channel,
      color: safeColor(channel.color) ?? '',
    })),
  );
  readonly contacts = computed(
    () => new Map(this._contacts()?.map((contact) => [contact.id, contact])),
  );
  /** A list that is there stays when a refresh fails. */
  readonly status = computed((): LoadStatus => {
    // An empty array is truthy, so a list without polls is 'ready', too.
    if (this._polls()) {
      return 'ready';
    }
    return this._isFailed() ? 'failed' : 'loading';
  });

  constructor() {
    this.load();
  }

  load(): void {
    this._pollService.updatePolls();
  }
}
