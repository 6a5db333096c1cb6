/*
 * Shows the polls of a PollList as selectable rows inside an attachment picker. A tap on a row
 * reaches selectItem, which puts the id into selectedPolls or takes it out, and chosen derives the
 * full polls from those ids. The summary and the apply button follow the length of chosen.
 * Applying hands these polls to the picker service, while closing passes nothing on.
 */
import { Component, computed, inject, signal } from '@angular/core';

import { AttachmentPickerComponent } from '@attachments/picker/attachment-picker/attachment-picker.component';
import { AttachmentPickerService } from '@attachments/picker/attachment-picker.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Poll } from '../poll.model';
import { PollList } from './poll-list';
import { PollOverviewListItemComponent } from './poll-overview-list-item/poll-overview-list-item.component';

/** Chooses polls to attach, out of all the user's, also hidden and unpublished ones. */
@Component({
  selector: 'zen-poll-overview-attachment',
  imports: [
    AttachmentPickerComponent,
    LoadStateComponent,
    PollOverviewListItemComponent,
    TranslatePipe,
  ],
  template: `
    @let count = chosen().length;
    <zen-base-attachment-picker
      [heading]="'polls' | translate: 'poll'"
      [canApply]="count > 0"
      [summary]="
        (count > 1 ? 'polls_selected' : 'single_poll_selected') | translate: 'poll' : [count]
      "
      (closed)="picker.close()"
      (applied)="picker.select(chosen())"
    >
      <div role="list">
        @for (poll of list.polls(); track poll.id) {
          <zen-poll-overview-list-item
            [poll]="poll"
            [owner]="list.contacts().get(poll.owner)"
            [channels]="list.channels()"
            [selectable]="true"
            [isSelected]="selectedPolls().includes(poll.id)"
            (toggled)="selectItem(poll)"
          />
        }
      </div>
      <zen-base-load-state [loading]="list" [isEmpty]="!list.polls().length">
        {{ 'no_poll_available' | translate: 'poll' }}
      </zen-base-load-state>
    </zen-base-attachment-picker>
  `,
})
export class PollOverviewAttachmentComponent {
  protected readonly picker = inject(AttachmentPickerService);

  protected readonly list = new PollList();
  protected readonly selectedPolls = signal<readonly number[]>([]);
  /**
   * Filtering the list instead of looking up each id keeps the order of the list, whatever the
   * order of the taps: ids 7, 3 over a list of 3, 5, 7 give polls 3 and 7. An id whose poll has
   * left the list drops out, so the count covers only polls that can be attached.
   */
  protected readonly chosen = computed(() =>
    this.list.polls().filter(({ id }) => this.selectedPolls().includes(id)),
  );

  protected selectItem({ id }: Poll): void {
    // Both branches build a new array, as a signal compares by identity and would not notify
    // chosen of a change in place.
    this.selectedPolls.update((ids) =>
      ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id],
    );
  }
}
