/*
 * Derives everything a bubble shows from the message and chat inputs: name and colour of the
 * writer, text or translation, links and the data for reports. The same component also serves as
 * quote and as preview, and hasOptions switches options and reports off for both. Two things
 * arrive later than the message: its translation, and the video, which is asked for again until it
 * has been transcoded. A request for options is only emitted, together with the element, and the
 * host opens them.
 */
import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, exhaustMap, filter, interval, switchMap } from 'rxjs';

import { AudioPlayerComponent } from '@attachments/audio/playback/audio-player/audio-player.component';
import { ReportData } from '@contacts/reports/report.model';
import { ReportService } from '@contacts/reports/report.service';
import { ReportOptionWrapperComponent } from '@contacts/reports/report-option-wrapper/report-option-wrapper.component';
import { DeviceService } from '@core/bridge/device/device.service';
import { TapticEngineService } from '@core/bridge/device/taptic-engine.service';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LongClickDirective } from '@shell/touch/long-click.directive';
import { VideoComponent } from '@shell/widgets/media/video/video.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { SafeLinksDirective } from '@shell/widgets/text/safe-links.directive';
import { shortMarkup } from '@shell/widgets/text/short-markup';
import { ChatFontSize, ChatMessageRecord, ChatRecord, DeliveryState } from '../../chat.model';
import { ChatService } from '../../chats/chat.service';
import { plainText } from '../../chats/message-text';
import { authorColor } from '../author-color';
import { DeliveryMarkComponent } from '../delivery-mark.component';
import { MessageImagesComponent } from '../message-images/message-images.component';
import { MessageLinksComponent } from '../message-links/message-links.component';

const QUOTE_LENGTH = 80;
const VIDEO_INTERVAL = 5000;

/**
 * Carries the element along with the message, so the receiver can place the copy without searching
 * for the bubble.
 */
export interface MessageOptionsRequest {
  readonly message: ChatMessageRecord;
  /** The row of the bubble, over which its copy is to lie. */
  readonly element: HTMLElement;
}

/** One message as a bubble. */
@Component({
  selector: 'zen-chat-message',
  imports: [
    AudioPlayerComponent,
    DatePipe,
    DeliveryMarkComponent,
    LongClickDirective,
    MessageImagesComponent,
    MessageLinksComponent,
    ReportOptionWrapperComponent,
    SafeLinksDirective,
    TranslatePipe,
    VideoComponent,
  ],
  templateUrl: './chat-message.component.html',
  styleUrl: './chat-message.component.scss',
})
export class ChatMessageComponent {
  private readonly _chatService = inject(ChatService);
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Used from code here, so the pipe must be provided for injection; importing it for a template
   * would not be enough.
   */
  private readonly _personNamePipe = inject(PersonNamePipe);
  private readonly _tapticEngineService = inject(TapticEngineService);

  readonly msg = input.required<ChatMessageRecord>();
  readonly chat = input.required<ChatRecord>();
  readonly isOwn = input(false);
  readonly deliveryState = input<DeliveryState | null>(null);
  readonly chatFontsize = input<ChatFontSize>('default');
  /** The short form that quotes or previews a message. */
  readonly isAnswerMode = input(false);
  /** Leaves out the quote of the message that this one answers. */
  readonly ignoreAnswer = input(false);
  /** A copy that is only looked at, without options and reports. */
  readonly isPreview = input(false);
  readonly isHighlighted = input(false);
  readonly requestMessageOptions = output<MessageOptionsRequest>();

  protected readonly isGroupMsg = computed(() => this.chat().category === 'group');
  protected readonly hasOptions = computed(() => !this.isAnswerMode() && !this.isPreview());
  protected readonly owner = computed(() => this.msg().owner_info);
  /**
   * Stays empty when the writer is missing or has neither a name nor the deleted mark, so the pipe
   * is not asked to name somebody unknown.
   */
  protected readonly name = computed(() => {
    const owner = this.owner();
    const isNamed = owner?.first_name || owner?.last_name || owner?.is_deleted;
    return isNamed ? this._personNamePipe.transform(owner) : '';
  });
  /**
   * Without a writer the id is undefined, for which authorColor gives its neutral grey.
   */
  protected readonly ownerColor = computed(() =>
    authorColor(this.chat().created_at, this.owner()?.id),
  );
  /**
   * Linked rather than computed, because the polling below has to write the finished video into
   * it. A message with another video replaces what was written.
   */
  protected readonly video = linkedSignal(() => this.msg().video);
  protected readonly hasLinks = computed(() => {
    const { attachments, documents, forms, timeslots } = this.msg();
    return [attachments, documents, forms, timeslots].some((list) => list?.length);
  });

  /**
   * Another message drops the translation stream of the one before, so a late answer cannot land
   * in the wrong bubble.
   */
  protected readonly translation = toSignal(
    toObservable(this.msg).pipe(switchMap((message) => this._chatService.translation$(message))),
  );
  /**
   * A translation goes before the original, and a missing text becomes an empty string. The length
   * is measured on the markup, not on the visible text: a quote of 60 letters in 90 characters of
   * markup also takes the first branch and loses its formatting. Otherwise the markup stays, with
   * line feeds turned into line break elements.
   */
  protected readonly markup = computed(() => {
    const markup = this.translation()?.translation.message ?? this.msg().message ?? '';
    return this.isAnswerMode() && markup.length > QUOTE_LENGTH
      ? shortMarkup(plainText(markup), QUOTE_LENGTH)
      : markup.replace(/\r?\n/g, '<br>');
  });

  private readonly _isReportEnabled = toSignal(inject(ReportService).isEnabled$);
  /**
   * Null leaves out reporting altogether: when it is switched off, in quotes and previews, for own
   * messages and for messages without text, such as pictures alone. A missing writer leaves out
   * only the report of the user.
   */
  protected readonly reports = computed((): { content: ReportData; user?: ReportData } | null => {
    const [message, user, label] = [this.msg(), this.owner(), this.name()];
    if (!this._isReportEnabled() || !this.hasOptions() || this.isOwn() || !message.message) {
      return null;
    }
    // With an empty name the trim removes the space that would be left at the end.
    const named = `Nachricht von ${label}`.trim();
    return {
      content: { object_type: 'message', object_id: message.id, label: named, data: message },
      user: user ? { object_type: 'user', object_id: user.id, label, user, data: user } : undefined,
    };
  });
  /** There a long press would select text instead of opening the options. */
  protected readonly isMobile = inject(DeviceService).isMobile;

  constructor() {
    // Only an explicit false starts the polling; an absent flag does not. Writing the transcoded
    // video changes the signal that the effect reads, so the effect runs again and its cleanup
    // ends the polling. The cleanup also runs when the bubble is destroyed.
    effect((onCleanup) => {
      if (this.video()?.is_transcoded === false) {
        const waiting = this._transcoded$().subscribe(({ video }) => this.video.set(video));
        onCleanup(() => waiting.unsubscribe());
      }
    });
  }

  /**
   * The guard keeps quotes and previews from asking for options, whatever in the template calls
   * this.
   */
  protected optionsShow(): void {
    if (this.hasOptions()) {
      this._tapticEngineService.selection$.subscribe();
      this.requestMessageOptions.emit({ message: this.msg(), element: this._element });
    }
  }

  /**
   * The first request goes out after five seconds. While one is running exhaustMap ignores further
   * ticks, so slow answers do not pile up. A failed request is swallowed inside, and the next tick
   * tries again. The stream does not end by itself; whoever subscribes must unsubscribe.
   */
  private _transcoded$() {
    return interval(VIDEO_INTERVAL).pipe(
      exhaustMap(() =>
        this._chatService.messageDetailInfo$(this.msg()).pipe(catchError(() => EMPTY)),
      ),
      filter(({ video }) => !!video?.is_transcoded),
    );
  }
}
