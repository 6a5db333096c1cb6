/*
 * Shows in a panel who belongs to one group of a poll's participants, such as those who completed
 * it. The contacts passed in are listed in full, and `members` picks those to be ticked from the
 * ids of the group. The list is for reading: selection is disabled, and the one thing sent back is
 * the wish to close.
 */
import { Component, computed, input, output } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import { PollParticipants, PollParticipationGroup } from '../poll.model';
import { GROUP_LABELS } from './participation';

/** All recipients of a poll, with a tick at those of one group. */
@Component({
  selector: 'zen-poll-participants',
  imports: [ContactOverviewComponent, LoadStateComponent, PagesPanelComponent, TranslatePipe],
  template: `
    @let people = participants();
    @let absent = people.hidden.length + people.inactive.length;
    <zen-base-pages-panel
      [heading]="labels[group()] | translate: 'poll'"
      (dismissed)="requestClose.emit()"
    >
      <p class="figures">
        {{ people[group()].length }}/{{ people.received.length }}
        @if (absent) {
          <br />{{ 'poll.hidden_or_inactive_users' | translate: 'poll' : [absent] }}
        }
      </p>
      @if (loading(); as loading) {
        <zen-base-load-state [loading]="loading" />
      } @else {
        <zen-base-contact-overview
          class="contacts"
          [contactsData]="contacts()"
          [selectedContacts]="members()"
          [disableHeader]="true"
          [disableSelection]="true"
          [multipleSelection]="true"
          [selectionContext]="true"
        />
      }
    </zen-base-pages-panel>
  `,
  styles: `
    @use 'unit' as *;

    .figures {
      margin-top: u(-24);
      color: var(--color-text-muted);
    }

    // A fixed height, so that the panel doesn't shrink when the search finds few people. It leaves
    // room for the search field, which makes the header higher.
    .contacts {
      height: 58dvh;
      max-width: none;
      margin: 0 u(-30) u(-40);
      overflow-y: auto;
      overscroll-behavior: contain;
    }
  `,
  hostDirectives: [SlidingPanelDirective],
})
export class PollParticipantsComponent {
  readonly group = input.required<PollParticipationGroup>();
  /**
   * `Required`, because the template reads the length of several lists without a check;
   * `participantsOf` fills the gaps with empty ones.
   */
  readonly participants = input.required<Required<PollParticipants>>();
  /**
   * Everybody to be listed, not just the group. The figures above are counted from the ids in
   * `participants`, so they can be higher than the number of people shown, for instance when a
   * recipient has no contact.
   */
  readonly contacts = input.required<readonly ContactRecord[]>();
  /** In the place of the contacts, while none is known. */
  readonly loading = input<Loading | null>(null);
  /**
   * Emitted when the panel is dismissed. It doesn't close itself; that is up to the parent.
   */
  readonly requestClose = output();

  protected readonly labels = GROUP_LABELS;
  /**
   * Keeps the order of `contacts`. With the ids 5 and 2 in the group and the contacts 1, 2 and 5,
   * the result is 2 and 5; an id without a contact is passed over.
   */
  protected readonly members = computed(() => {
    // A set, so that a long list of contacts isn't searched through the ids for each one.
    const ids = new Set(this.participants()[this.group()]);
    return this.contacts().filter(({ id }) => ids.has(id));
  });
}
