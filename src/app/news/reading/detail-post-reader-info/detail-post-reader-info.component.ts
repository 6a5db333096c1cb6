import { HttpErrorResponse } from '@angular/common/http';
import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
  output,
  signal,
  TemplateRef,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { Dialog } from '@shell/frame/header/header.model';
import { HeaderService } from '@shell/frame/header/header.service';
import { NavigationService } from '@shell/frame/navigation/navigation.service';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { SharedAnimations } from '@shell/shared-animations';
import {
  ButtonsClickEvent,
  ButtonsComponent,
  ButtonsItem,
} from '@shell/widgets/buttons/buttons.component';
import { ContentWrapperComponent } from '@shell/widgets/layout/content-wrapper.component';
import { ContactListItemComponent } from '@shell/widgets/people/contact-list-item/contact-list-item.component';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { NewsChannelService } from '../../channels/news-channel.service';
import { NewsPost, PostReadInfo, PostReminder } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';
import { showHeaderPiece } from '../post-detail-item/header-piece';
import { PostReminderComponent } from './post-reminder.component';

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
    LoadingItemComponent,
    NavigationContentDirective,
    PostReminderComponent,
    TranslatePipe,
  ],
  templateUrl: './detail-post-reader-info.component.html',
  styleUrl: './detail-post-reader-info.component.scss',
})
export class DetailPostReaderInfoComponent implements OnInit {
  private readonly _contactService = inject(ContactService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _headerService = inject(HeaderService);
  private readonly _navigationService = inject(NavigationService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly post = input.required<NewsPost>();
  readonly leaveRequest = output<boolean>();
  readonly postChange = output<NewsPost>();

  protected readonly states = states;
  protected readonly state = signal<State>(states.overview);
  protected readonly status = signal<'loading' | 'ready' | 'failed'>('loading');
  private readonly _reachedData = signal<PostReadInfo>({ reached: [], read: [] });
  protected readonly groups = computed(() => {
    const { reached, read } = this._reachedData();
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
    const channel = this._channels()?.find(({ id }) => id === channelId);
    const isPushing =
      channel?.additional_permissions.create_push_messages || channel?.is_always_push;
    return permission_edit && !!isPushing;
  });
  protected readonly buttons = computed<readonly ButtonsItem[]>(() => {
    const back = 'detail_post_reader_info.back_to_entry';
    const leave = { id: 'leave', text: this._textOf(back), is_dark: true };
    const remind = { id: 'remind', text: this._textOf('read_info.send_reminder') };
    return this._pushPermission() && this.post().published ? [leave, remind] : [leave];
  });

  private readonly _dialog = viewChild.required<TemplateRef<unknown>>('dialog');
  protected readonly fade = SharedAnimations.fadeInOut;
  protected readonly isReminding = signal(false);

  constructor() {
    showHeaderPiece(this._headerService.customDialogContent$, this._dialog);
    // Before the contact is followed no longer, so that closing it counts.
    this._destroyRef.onDestroy(() => {
      this._navigationService.clearContents();
      this.openContact(null);
    });
    this._contactService.contactDetailOverlay$
      .pipe(takeUntilDestroyed())
      .subscribe((id) => this.show(id === null ? states.overview : states.contactDetail));
  }

  ngOnInit(): void {
    this.load();
  }

  protected load(): void {
    this.status.set('loading');
    this._newsPostService
      .postReadInfo$(this.post().id)
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe({
        next: (info) => {
          this._reachedData.set(info);
          this.status.set('ready');
        },
        error: () => this.status.set('failed'),
      });
  }

  protected show(state: State): void {
    this.state.set(state);
    this._navigationService.hidden$.next(state === states.reminder);
  }

  protected openContact(id: number | null): void {
    this._contactService.contactDetailOverlay$.next(id);
  }

  protected press({ button }: ButtonsClickEvent): void {
    if (button.id === 'leave') {
      this.leaveRequest.emit(true);
    } else {
      this.openContact(null);
      this.show(states.reminder);
    }
  }

  protected remind(): void {
    if (this.isReminding()) {
      return;
    }
    this.isReminding.set(true);
    this._newsPostService
      .remindPost$(this.post().id, this.reminderData())
      .pipe(finalize(() => this.isReminding.set(false)))
      .subscribe({
        next: (post) => {
          this._endReminding('reminder_sended');
          this._newsPostService.updatePosts();
          if (!this._destroyRef.destroyed) {
            this.postChange.emit(post);
          }
        },
        error: ({ status }: HttpErrorResponse) => {
          const refusal = REFUSALS[status];
          this._endReminding(refusal ?? 'something_wrong', refusal ? 'news_channel' : 'default');
        },
      });
  }

  private _endReminding(key: string, scope = 'news_channel'): void {
    this.show(states.overview);
    const text = this._translatePipe.transform(key, scope);
    this._headerService.dialog$.next(new Dialog(text, null, true));
  }

  private _textOf(key: string): string {
    return this._translatePipe.transform(key, 'news_channel');
  }
}
