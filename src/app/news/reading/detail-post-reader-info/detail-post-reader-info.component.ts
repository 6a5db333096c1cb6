/*
 * Loads whom a post has reached and who has read it, splits the people into two groups, and lets
 * an editor send a reminder. One state signal decides between the overview, the reminder dialog
 * and the details of a contact. The contact service's overlay stream moves the panel into and out
 * of the details, while press() opens the dialog. When a reminder is answered, the dialog closes,
 * a message tells the result, and on success the returned post is emitted.
 */
import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { tap } from 'rxjs';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { CustomDialogContentDirective } from '@shell/page/slots/header-content.directives';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { showBackdrop } from '@shell/page/slots/page-frame';
import {
  ButtonsClickEvent,
  ButtonsComponent,
  ButtonsItem,
} from '@shell/widgets/buttons/buttons.component';
import { ContentWrapperComponent } from '@shell/widgets/layout/content-wrapper.component';
import { ContactListItemComponent } from '@shell/widgets/people/contact-list-item/contact-list-item.component';
import { NewsChannelService } from '../../channels/news-channel.service';
import { NewsPost, PostReadInfo, PostReminder } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';
import { PostReminderComponent } from './post-reminder.component';

/**
 * The constant assertion keeps the values as literals, so State is exactly 1, 2 or 3 and grows
 * with any entry added here.
 */
const states = { overview: 1, reminder: 2, contactDetail: 3 } as const;
type State = (typeof states)[keyof typeof states];

/** Why a reminder wasn't sent, by the status of the reply. */
const REFUSALS: Partial<Record<number, string>> = {
  403: 'reminder_not_published',
  429: 'reminder_10minutes',
};

/** Shows the editors of a post who has read it, and lets them remind the others. */
@Component({
  selector: 'zen-base-detail-post-reader-info',
  imports: [
    ButtonsComponent,
    ContactListItemComponent,
    ContentWrapperComponent,
    CustomDialogContentDirective,
    FocusLayerDirective,
    LoadStateComponent,
    NavigationContentDirective,
    PostReminderComponent,
    TranslatePipe,
  ],
  templateUrl: './detail-post-reader-info.component.html',
  styleUrl: './detail-post-reader-info.component.scss',
})
export class DetailPostReaderInfoComponent implements OnInit {
  private readonly _contactService = inject(ContactService);
  private readonly _messageService = inject(MessageService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly post = input.required<NewsPost>();
  readonly leaveRequest = output<boolean>();
  readonly postChange = output<NewsPost>();

  protected readonly states = states;
  protected readonly state = signal<State>(states.overview);
  protected readonly readInfo = new Loading<PostReadInfo>();
  /**
   * Empty lists stand in until the reply is there, so groups and counts can be computed at any
   * time.
   */
  private readonly _reachedData = computed(
    () => this.readInfo.value() ?? { reached: [], read: [] },
  );
  protected readonly groups = computed(() => {
    const { reached, read } = this._reachedData();
    // Only people who were reached are grouped, so reader ids outside that list are ignored. With
    // 1, 2 and 3 reached and 2 and 99 as readers, 2 has read the post and 1 and 3 have not.
    const readerIds = new Set(read);
    const hasRead = ({ id }: ContactRecord) => readerIds.has(id);
    return [
      { heading: 'read', scope: 'default', people: reached.filter(hasRead) },
      {
        heading: 'unread',
        scope: 'news_channel',
        people: reached.filter((person) => !hasRead(person)),
      },
    ];
  });
  protected readonly reachedCount = computed(() => this._reachedData().reached.length);
  /** The choices of the dialog; it opens with those that were made last. */
  protected readonly reminderData = signal<PostReminder>({
    reminder_read: false,
    reminder_unread: true,
    reminder_renew: false,
  });

  private readonly _channels = toSignal(inject(NewsChannelService).channels$, {
    requireSync: true,
  });
  private readonly _pushPermission = computed(() => {
    const { channel: channelId, permission_edit } = this.post();
    // If the list holds no such channel, isPushing stays undefined and no reminder is offered.
    const channel = this._channels()?.find(({ id }) => id === channelId);
    // A channel that always pushes is enough without the separate permission, but the right to
    // edit the post is needed in either case.
    const isPushing =
      channel?.additional_permissions.create_push_messages || channel?.is_always_push;
    return permission_edit && !!isPushing;
  });
  protected readonly buttons = computed<readonly ButtonsItem[]>(() => {
    const back = 'detail_post_reader_info.back_to_entry';
    // press() tells the buttons apart by these ids, so they have to agree with the check there.
    const leave = { id: 'leave', text: this._textOf(back), is_dark: true };
    const remind = { id: 'remind', text: this._textOf('read_info.send_reminder') };
    return this._pushPermission() && this.post().published ? [leave, remind] : [leave];
  });

  protected readonly reminding = new Sending();

  constructor() {
    // The first function tells whether the dialog is open, the second closes it by going back to
    // the overview.
    showBackdrop(
      () => this.state() === states.reminder,
      () => this.state.set(states.overview),
    );
    // The overlay stream belongs to a shared service, so leaving the panel resets it; otherwise
    // the last contact would remain announced there.
    inject(DestroyRef).onDestroy(() => this.openContact(null));
    // Opening a contact only sends its id; the state changes here, also when another component
    // sends one. A null returns the panel to the overview from whatever state it is in.
    this._contactService.contactDetailOverlay$
      .pipe(takeUntilDestroyed())
      .subscribe((id) => this.state.set(id === null ? states.overview : states.contactDetail));
  }

  ngOnInit(): void {
    // Loaded here because a required input can't be read in the constructor yet.
    this.readInfo.load(this._newsPostService.postReadInfo$(this.post().id));
  }

  protected openContact(id: number | null): void {
    this._contactService.contactDetailOverlay$.next(id);
  }

  protected press({ button }: ButtonsClickEvent): void {
    if (button.id === 'leave') {
      this.leaveRequest.emit(true);
    } else {
      // This has to come first: the null reaches the subscription at once and sets the overview.
      // In the opposite order it would close the dialog that was just opened.
      this.openContact(null);
      this.state.set(states.reminder);
    }
  }

  protected remind(): void {
    // The list of posts is refreshed only when a reply arrives; a failed request skips the tap and
    // goes straight to the error handler.
    const request$ = this._newsPostService
      .remindPost$(this.post().id, this.reminderData())
      .pipe(tap(() => this._newsPostService.updatePosts()));
    this.reminding.send(request$, {
      done: (post) => {
        // Back to the overview on success as on failure, so the message isn't left behind an open
        // dialog. The choices are kept in reminderData.
        this.state.set(states.overview);
        this._messageService.tell('reminder_sended', 'news_channel');
        this.postChange.emit(post);
      },
      failed: (error) => {
        this.state.set(states.overview);
        // Statuses 403 and 429 have texts of their own. Any other, such as 500, finds no entry,
        // and the undefined key leaves the wording to the message service.
        this._messageService.tellFailure(error, REFUSALS[error.status], 'news_channel');
      },
    });
  }

  private _textOf(key: string): string {
    return this._translatePipe.transform(key, 'news_channel');
  }
}
