/*
 * Holds the state of a share in signals: the form writes title, channel and settings into them,
 * and `submit` turns them into one request. `PostDelivery` builds that request and `Sending` runs
 * it, while its busy state locks the form and holds the page. A finished request and a confirmed
 * step back both end in `close`, so the parent needn't tell them apart.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { switchMap, tap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { HeaderService } from '@shell/frame/header/header.service';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { holdPage, showTitle } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { NewsChannelService } from '../channels/news-channel.service';
import { NewsPost, PostSettings } from '../news.model';
import { PostDelivery } from './post-delivery';
import { PostFormComponent, settingsIn, writableChannels } from './post-form/post-form.component';

/**
 * Used twice: as the first value of the form, and as the fallback in `settingsIn` for settings
 * that the chosen channel doesn't grant. The importance state and its dates are absent here, so
 * without the right they fall back to undefined.
 */
const DEFAULT_SETTINGS: Partial<PostSettings> = {
  is_important: false,
  push_messages: false,
  email_messages: false,
  like_options: false,
  comment_options: false,
  share_options: false,
};

/** Shares a post in another channel. */
@Component({
  selector: 'zen-base-create-share',
  imports: [PostFormComponent, TranslatePipe],
  template: `
    <zen-base-post-form
      [buttonText]="'create_share.button_create' | translate: 'news_channel'"
      [channels]="channels()"
      [hasBlankChoice]="hasBlankChoice()"
      [publishable]="title() !== null && selectedChannel() !== undefined"
      [sharedPost]="post()"
      [submitting]="sending.isBusy()"
      [title]="title() ?? ''"
      [(postSettings)]="postSettings"
      [(selectedChannel)]="selectedChannel"
      (submitted)="submit()"
      (titleChange)="title.set($event)"
    />
  `,
})
export class CreateShareComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _newsChannelService = inject(NewsChannelService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly post = input.required<NewsPost>();
  /** The post is shared, or the user has given it up. */
  readonly close = output<boolean>();

  /**
   * `channels$` has to emit at once on subscription, or `toSignal` throws here. The list itself
   * may still be null, which `writableChannels` turns into an empty one.
   */
  private readonly _allChannels = toSignal(this._newsChannelService.channels$, {
    requireSync: true,
  });
  protected readonly channels = computed(() => writableChannels(this._allChannels(), this.post()));
  /**
   * Read once, when the component is created. If the post stands in channel 4, a current channel 4
   * gives the blank choice, since `channels` leaves 4 out; a current channel 7 doesn't.
   */
  private readonly _tabChannel = this._newsChannelService.currentChannel.channel;
  protected readonly hasBlankChoice = computed(
    () => !this._tabChannel || this._tabChannel.id === this.post().channel_info?.id,
  );

  /** Null until something is typed. */
  protected readonly title = signal<string | null>(null);
  /**
   * Null, the "---", counts as a choice and allows publishing; undefined blocks it.
   */
  protected readonly selectedChannel = signal<number | null | undefined>(undefined);
  protected readonly postSettings = signal(DEFAULT_SETTINGS);
  protected readonly sending = new Sending();
  /**
   * Its fields call `inject`, so it must be created here, during construction. One instance serves
   * repeated attempts of this form.
   */
  private readonly _delivery = new PostDelivery();

  constructor() {
    showTitle(() => ({
      id: 'cancel',
      text: this._translatePipe.transform('create_share.header_create', 'news_channel'),
      backLink: null,
      backText: this._translatePipe.transform('cancel'),
      backShowArrow: false,
    }));
    holdPage(this.sending.isBusy);
    // Only the title counts as unsaved work; a chosen channel or changed settings are dropped
    // without a question.
    const isUnsaved = () => !!this.title();
    const question = new Question();
    askBeforeLeaving(isUnsaved);
    inject(HeaderService)
      .backClickEvent$.pipe(
        // A tap on "Cancel" discards the text without a question, unless the post is being sent.
        // The phone's back button asks.
        switchMap(({ event }) => {
          // With "Party" typed and nothing being sent, the header's button gives false and the
          // phone's back button true. With an empty title both give false.
          const isUnclear = event.type === 'back' || this.sending.isBusy();
          return question.confirmIf$(isUnclear && isUnsaved(), 'discard_changes');
        }),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.close.emit(true));
  }

  submit(): void {
    // Stays undefined for "---". `settingsIn` then treats the rights as missing and resets the
    // settings that depend on them.
    const channel = this.channels().find(({ id }) => id === this.selectedChannel());
    const body = {
      title: this.title() ?? '',
      channel: this.selectedChannel() ?? null,
      ...settingsIn(channel, this.postSettings(), DEFAULT_SETTINGS),
    };
    const request$ = this._delivery
      .share$(this.post(), body)
      .pipe(
        tap(() => this._messageService.tell('create_share.dialog_success_create', 'news_channel')),
      );
    this.sending.send(request$, { done: () => this.close.emit(true) });
  }
}
