/*
 * Lets the user tick which groups of recipients get a reminder and sends that choice to the
 * server. The ticks live in one signal, which feeds the inputs, decides whether the send button
 * exists and becomes the body of the request. Success closes the panel through requestClose, and
 * so does a failure that the server has answered. The parent has to remove the panel when that
 * output fires.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { isUnanswered } from '@core/server/unanswered';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { holdPage } from '@shell/page/slots/page-frame';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import { InfoBoxComponent } from '@shell/widgets/status/info-box/info-box.component';
import { Poll, PollParticipationGroup, PollReminderData } from '../poll.model';
import { PollService } from '../polls/poll.service';

/**
 * The order here is the order on screen. Being const, each group keeps its literal type and can
 * index the reminder data directly.
 */
const CHOICES = [
  { group: 'not_started', key: 'reminder_to_no_participation' },
  { group: 'started', key: 'reminder_to_started_participation' },
  { group: 'completed', key: 'reminder_to_finished_participation' },
] as const;

/** Has the server remind the recipients of a poll, by how far they have got. */
@Component({
  selector: 'zen-poll-remind',
  imports: [
    FormBooleanInputComponent,
    InfoBoxComponent,
    PagesPanelComponent,
    ProgressButtonComponent,
    TranslatePipe,
  ],
  template: `
    <zen-base-pages-panel
      [label]="'send_reminder' | translate: 'poll'"
      (dismissed)="requestClose.emit()"
    >
      <zen-base-info-box [header]="'read_info.send_reminder' | translate: 'news_channel'">
        {{ 'reminder_info' | translate: 'poll' }}
      </zen-base-info-box>
      @for (choice of choices; track choice.group) {
        <zen-base-form-boolean-input
          [label]="choice.key | translate: 'poll'"
          [reverse]="true"
          [initial]="reminderData()[choice.group]"
          (change)="choose(choice.group, $event)"
        />
      }
      <ng-container panelFooter>
        <zen-base-progress-button [text]="'cancel' | translate" (click)="requestClose.emit()" />
        @if (canSend()) {
          <zen-base-progress-button
            [primary]="true"
            [text]="'send_reminder' | translate: 'poll'"
            [submitting]="sending.isBusy()"
            (click)="remind()"
          />
        }
      </ng-container>
    </zen-base-pages-panel>
  `,
  hostDirectives: [SlidingPanelDirective],
})
export class PollRemindComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _pollService = inject(PollService);

  readonly poll = input.required<Poll>();
  readonly requestClose = output();

  protected readonly choices = CHOICES;
  /**
   * Starts with just those ticked who have not begun, so the panel can be sent without touching
   * anything.
   */
  protected readonly reminderData = signal<PollReminderData>({
    started: false,
    completed: false,
    not_started: true,
  });
  /**
   * With all three groups off the send button is not rendered, so no request without a recipient
   * group can start from it.
   */
  protected readonly canSend = computed(() => Object.values(this.reminderData()).includes(true));
  protected readonly sending = new Sending();

  constructor() {
    // Ties the page to the request for as long as it is under way.
    holdPage(this.sending.isBusy);
  }

  protected choose(group: PollParticipationGroup, isChosen: boolean): void {
    // Copies the object instead of changing it in place: a signal that gets the same reference
    // back tells nobody, and canSend would stay stale.
    this.reminderData.update((data) => ({ ...data, [group]: isChosen }));
  }

  protected remind(): void {
    this.sending.send(this._pollService.pollRemind$(this.poll().id, this.reminderData()), {
      done: () => {
        this._messageService.tell('reminder_sended', 'news_channel');
        this.requestClose.emit();
      },
      failed: (error) => {
        // Status 429 means too many requests, and has a text of its own. Every other status shares
        // the general one.
        const key = error.status === 429 ? 'reminder_10minutes' : 'something_failed';
        this._messageService.tellFailure(error, key, 'news_channel');
        // Without an answer of the server, the choice stays for another try.
        if (!isUnanswered(error)) {
          // An answered refusal closes the panel too, 429 included, after the message has been
          // handed over.
          this.requestClose.emit();
        }
      },
    });
  }
}
