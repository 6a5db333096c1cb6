/*
 * Presents one occurrence of an event and carries out what the user does with it. The event and
 * the timeslot are models, because replies of the server are merged into them: a finished video
 * into the event, an answer into the timeslot. The computed values then follow by themselves.
 * Answers, exports and reminders each have their own sending, while looked-up participants are
 * handed to the shared timeline state.
 */
import { Component, computed, inject, input, model, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  catchError,
  EMPTY,
  exhaustMap,
  filter,
  interval,
  map,
  take,
  takeWhile,
  timeout,
} from 'rxjs';

import { AttachmentImagesComponent } from '@attachments/display/attachment-images.component';
import { ContactService } from '@contacts/contact.service';
import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SmartTranslatePipe } from '@core/machine-translation/smart-translate.pipe';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { Sendings } from '@shell/page/sendings';
import { ButtonComponent } from '@shell/widgets/buttons/button.component';
import { OwnerShortInfoComponent } from '@shell/widgets/people/owner-short-info/owner-short-info.component';
import { TranslationSelectionButtonComponent } from '@shell/widgets/translation/translation-selection-button.component';
import { DEFAULT_COLOR, TimelineRole } from '../../timeline.constants';
import { EventRecord, TimeslotRecord } from '../../timeline.model';
import { TimelineService } from '../../timelines/timeline.service';
import { TimelineNamesPipe } from '../../timelines/timeline-names.pipe';
import { TimelineStateService, TOLD_ALREADY } from '../../timelines/timeline-state.service';
import { normalizeTimeslots } from '../../timelines/timeslots';
import { EventExportService } from '../exports/event-export.service';
import { TimeTextService } from '../time-text.service';
import { attachmentListsOf, EventAttachmentsComponent } from './event-attachments.component';
import { EventParticipationComponent, ParticipantList } from './event-participation.component';

const VIDEO_REFRESH_TIME = 5000;
/** How long to wait for the directory, whose stream stays silent when it can't be fetched. */
const DIRECTORY_TIME = 30_000;
const TOO_MANY_REQUESTS = 429;

/** One occurrence of an event, with its sign-up, its exports and its attachments. */
@Component({
  selector: 'zen-timeline-event-detail',
  imports: [
    AttachmentImagesComponent,
    ButtonComponent,
    EventAttachmentsComponent,
    EventParticipationComponent,
    OwnerShortInfoComponent,
    SmartTranslatePipe,
    TimelineNamesPipe,
    TranslatePipe,
    TranslationSelectionButtonComponent,
  ],
  templateUrl: './event-detail.component.html',
  styleUrl: './event-detail.component.scss',
  host: {
    '[class.desktop-columns]': 'hasMedia() || hasLists()',
    '[style.--timeline-color]': 'color()',
  },
})
export class EventDetailComponent {
  private readonly _contactService = inject(ContactService);
  private readonly _exportService = inject(EventExportService);
  private readonly _messageService = inject(MessageService);
  private readonly _stateService = inject(TimelineStateService);
  private readonly _timelineService = inject(TimelineService);
  private readonly _timeTextService = inject(TimeTextService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly event = model.required<EventRecord>();
  readonly timeslot = model.required<TimeslotRecord>();
  readonly color = input(DEFAULT_COLOR);

  /**
   * Undefined until the profile has delivered an account.
   */
  private readonly _account = toSignal(inject(ProfileService).account$);
  protected readonly hasMedia = computed(
    () => !!this.event().video || !!this.event().images?.length,
  );
  protected readonly hasLists = computed(() => attachmentListsOf(this.event()).length > 0);
  /**
   * Joins the time and the place with a bar. An event without a location gets the time alone,
   * since empty parts are filtered out before joining.
   */
  protected readonly timeAndPlace = computed(() => {
    const labels = normalizeTimeslots([this.timeslot()]).map((timeslot) =>
      this._timeTextService.eventLabel(timeslot),
    );
    return [...labels, this.event().location].filter(Boolean).join(' | ');
  });
  protected readonly serieInfo = computed(
    () => this.timeslot().is_series && this._timeTextService.serieInfo(this.event()),
  );
  /**
   * As long as no account is known, NaN is looked for, which equals no real id, so nobody counts
   * as a participant.
   */
  protected readonly isParticipant = computed(
    () => !!this.timeslot().participants_info?.participants?.includes(this._account()?.id ?? NaN),
  );
  /**
   * The role is read from the timeslot, not from the event, and being an admin isn't enough: the
   * event must ask for participation too.
   */
  protected readonly canManageSignUp = computed(
    () => !!this.event().participation_poll && this.timeslot().role === TimelineRole.admin,
  );
  /**
   * Raised by a failed reminder and lowered only by a successful one, so it stays up while another
   * attempt is running.
   */
  protected readonly sendReminderAlert = signal(false);
  protected readonly answering = new Sending();
  protected readonly exporting = new Sending();
  protected readonly reminding = new Sending();
  private readonly _lookups = new Sendings<string>();

  constructor() {
    // The first look comes after five seconds, when the required inputs are set. A video that
    // isn't explicitly marked as not transcoded, or no video at all, ends the timer for good. A
    // tick is skipped while the former request is still running. Once the video is ready only that
    // field is replaced, and the next tick ends the timer.
    interval(VIDEO_REFRESH_TIME)
      .pipe(
        takeWhile(() => this.event().video?.is_transcoded === false),
        // Caught in here, because a failure that gets out would end the timer.
        exhaustMap(() =>
          this._timelineService.eventGet$(this.event().id).pipe(catchError(() => EMPTY)),
        ),
        filter(({ video }) => !!video?.is_transcoded),
        takeUntilDestroyed(),
      )
      .subscribe(({ video }) => this.event.update((event) => ({ ...event, video })));
  }

  protected exportEvent(): void {
    this._exportService.downloadICS(this.event(), this.timeslot());
  }

  protected exportParticipations(): void {
    this.exporting.send(this._exportService.downloadParticipations$(this.event(), this.timeslot()));
  }

  /** Null takes the answer back. */
  protected answer(isAttending: boolean | null): void {
    this.answering.send(this._timelineService.eventAttend(this.timeslot().id, isAttending), {
      ...TOLD_ALREADY,
      // Fields that the reply contains replace the former ones; the others stay as they were.
      done: (changed) => this.timeslot.update((timeslot) => ({ ...timeslot, ...changed })),
    });
  }

  protected sendReminder(): void {
    this.reminding.send(this._timelineService.timeslotRemind(this.timeslot().id), {
      done: () => {
        this.sendReminderAlert.set(false);
        this._messageService.tell('reminder_sended', 'news_channel');
      },
      // Any failure raises the alert, but only a status of 429 adds a message here.
      failed: ({ status }) => {
        this.sendReminderAlert.set(true);
        // The service has told the reason, unless the server gave it by the status alone.
        if (status === TOO_MANY_REQUESTS) {
          this._stateService.errorNotification(
            this._translatePipe.transform('too_many_requests', 'timeline'),
          );
        }
      },
    });
  }

  protected showParticipants({ title, list }: ParticipantList): void {
    // An empty directory counts as not loaded yet, so the lookup waits for the first one with
    // entries and fails after 30 seconds without. Ids that the directory doesn't know are left
    // out, and the users come in its order, not in that of the list.
    const users$ = this._contactService.contacts$.pipe(
      filter((contacts) => contacts.length > 0),
      take(1),
      timeout(DIRECTORY_TIME),
      map((contacts) => contacts.filter(({ id }) => list.includes(id))),
    );
    this._lookups.of(title).send(users$, {
      done: (users) => {
        // Title and users are written together once the users are known, so that a title never
        // stands above the list of another lookup.
        this._stateService.userListTitle = title;
        this._stateService.userListForDisplay = users;
      },
    });
  }
}
