/*
 * Lists the polls of a PollList that are marked as hidden, under a title that links back to the
 * polls. An effect watches the same list and leaves the page once it is ready and holds no hidden
 * poll, be it on arrival or after a later change.
 */
import { Component, computed, effect, inject, untracked } from '@angular/core';
import { Router } from '@angular/router';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { showTitle } from '@shell/page/slots/page-frame';
import { PollList } from './poll-list';
import { PollOverviewListItemComponent } from './poll-overview-list-item/poll-overview-list-item.component';

/** The polls that the user has hidden. Without any, it gives way to the overview. */
@Component({
  selector: 'zen-poll-overview-hidden',
  imports: [LoadStateComponent, PollOverviewListItemComponent],
  template: `
    <div role="list">
      @for (poll of polls(); track poll.id) {
        <zen-poll-overview-list-item
          [poll]="poll"
          [owner]="list.contacts().get(poll.owner)"
          [channels]="list.channels()"
        />
      }
    </div>
    <zen-base-load-state [loading]="list" />
  `,
})
export class PollOverviewHiddenComponent {
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  protected readonly list = new PollList();
  protected readonly polls = computed(() => this.list.polls().filter((poll) => poll.is_hidden));

  constructor() {
    showTitle(() => ({
      text: this._translatePipe.transform('poll.hidden_polls', 'poll'),
      backLink: 'polls',
    }));
    effect(() => {
      // An empty list means nothing before the status is 'ready'; without this check the page
      // would leave before its polls have arrived.
      if (this.list.status() === 'ready' && !this.polls().length) {
        // Replacing the history entry keeps the back button from returning here, only to be sent
        // away again. Signals read during the navigation do not become dependencies of the effect.
        untracked(() => void this._router.navigateByUrl('/polls', { replaceUrl: true }));
      }
    });
  }
}
