/*
 * Builds only the latest part of the held entries, grouped by day, and extends it backwards on
 * demand. A start time decides what is built; a request for older entries moves it back, and goes
 * out to the parent only when nothing held is hidden any more. A jump target moves the start far
 * enough to take in its message, and after rendering its row is scrolled to and highlighted. The
 * scrolling itself is left to StillView, which needs the box and the list from the template.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { fromEvent, switchMap, take } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ListEndComponent } from '@shell/page/loading/list-end.component';
import { LoadFailureComponent } from '@shell/page/loading/load-failure.component';
import { LoadStatus } from '@shell/page/loading/loading';
import { SharedAnimations } from '@shell/shared-animations';
import { LongClickService } from '@shell/touch/long-click.directive';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import {
  ChatFontSize,
  ChatListEntry,
  ChatMessageRecord,
  ChatRecord,
  ChatSyncRecord,
  DeliveryState,
} from '../../chat.model';
import { ChatService } from '../../chats/chat.service';
import { Entries } from '../../chats/chat-history';
import { deliveryStateOf } from '../../chats/chat-list';
import {
  ChatMessageComponent,
  MessageOptionsRequest,
} from '../../message/chat-message/chat-message.component';
import { ChatLogEntryComponent } from '../chat-log-entry.component';
import { JumpTarget } from '../open-chat';
import { StillView } from './still-view';

/** How many of the held entries are built at a time, so that a long chat opens as fast as a short. */
const STEP = 25;
/**
 * In milliseconds. The view is held in place for the same time.
 */
const HIGHLIGHT_TIME = 2000;

/**
 * The key is the calendar day in the local time zone.
 */
interface Day {
  readonly key: string;
  readonly entries: ChatListEntry[];
}

/** The entries of a chat by days, oldest first, beginning at their end. */
@Component({
  selector: 'zen-chat-message-list',
  imports: [
    ChatLogEntryComponent,
    ChatMessageComponent,
    ListEndComponent,
    LoadFailureComponent,
    LoadingItemComponent,
    TranslatePipe,
  ],
  templateUrl: './message-list.component.html',
  styleUrl: './message-list.component.scss',
})
export class MessageListComponent {
  protected readonly ownId = inject(ChatService).ownId;

  readonly chat = input.required<ChatRecord>();
  readonly entries = input.required<Entries>();
  readonly sync = input<ChatSyncRecord | null>(null);
  readonly chatFontsize = input<ChatFontSize>('default');
  readonly olderStatus = input<LoadStatus>('ready');
  readonly target = input<JumpTarget | null>(null);
  /** The message whose copy lies over the list. */
  readonly liftedId = input<number>();
  readonly olderRequested = output();
  readonly requestMessageOptions = output<MessageOptionsRequest>();

  /** The time of the first entry that is built; empty for all there are and will be. */
  private readonly _start = linkedSignal<JumpTarget | null, string>({
    source: this.target,
    computation: (target, previous) => {
      // Untracked, so that only another target computes the start anew. Otherwise each arriving
      // message would undo what showOlder has set.
      const entries = untracked(this.entries);
      // Without a target, or when its message isn't held, the count starts from the end. Of 100
      // entries, the start is then the time of entry 75; for a target at index 40 it is that of
      // entry 15.
      const index = entries.findIndex(({ obj }) => obj.id === target?.id);
      const start = timeBefore(entries, index < 0 ? entries.length : index);
      // A jump may move the start back but not forward, since rows that are already built would
      // vanish above the reader.
      return previous && previous.value < start ? previous.value : start;
    },
  });
  /**
   * Compares times and not indexes, so entries that are added in front or deleted don't shift the
   * start. The time strings must sort in the order of time for this.
   */
  protected readonly shown = computed(() =>
    this.entries().filter(({ obj }) => obj.created_at >= this._start()),
  );
  protected readonly days = computed(() => toDays(this.shown()));
  protected readonly highlightedId = signal<number | null>(null);
  protected readonly view = new StillView();
  protected readonly fade = SharedAnimations.fadeInOut;

  private readonly _box = viewChild.required<ElementRef<HTMLElement>>('box');
  private readonly _list = viewChild.required<ElementRef<HTMLElement>>('list');

  constructor() {
    const { resetLongClick$ } = inject(LongClickService);
    afterRenderEffect((onCleanup) => {
      // Both are signals: should an element be replaced, the watching of the old one is ended and
      // begins again on the new.
      const [box, list] = [this._box().nativeElement, this._list().nativeElement];
      onCleanup(this.view.watch(box, list));
      // Once for each press, since every bubble listens to it.
      const resets = fromEvent(box, 'pointerdown')
        .pipe(switchMap(() => fromEvent(box, 'scroll').pipe(take(1))))
        .subscribe(() => resetLongClick$.next());
      onCleanup(() => resets.unsubscribe());
    });
    // The box must be watched before this runs, because scrollToRow does nothing without it.
    afterRenderEffect((onCleanup) => {
      const target = this.target();
      if (target) {
        // Only a new target may start a jump, not a change of what the jump reads. The cleanup
        // stops the earlier timer, which would otherwise end the new highlight too soon.
        onCleanup(untracked(() => this._jump(target)));
      }
    });
  }

  protected getDeliveryState(message: ChatMessageRecord): DeliveryState | null {
    return message.owner === this.ownId() && this.chat().category === 'direct'
      ? deliveryStateOf(message, this.sync())
      : null;
  }

  protected showOlder(): void {
    // The hidden entries are the oldest, so their count is also the index of the first built one.
    // With 60 held and 25 shown, 35 are hidden and the start goes back to entry 10. The next call
    // shows the rest, and the one after it finds none hidden and asks for older ones.
    const hiddenCount = this.entries().length - this.shown().length;
    this._start.set(timeBefore(this.entries(), hiddenCount));
    if (!hiddenCount) {
      this.olderRequested.emit();
    }
  }

  /** Gives the function that calls off the end of the highlight. */
  private _jump({ id }: JumpTarget): () => void {
    // There is no row if the message isn't among the built ones. Nothing scrolls then, but the
    // hold and the highlight begin all the same.
    const row = this._list().nativeElement.querySelector(`[data-id="${id}"]`);
    if (row) {
      this.view.scrollToRow(row);
    }
    // Keeps a view near the end from following new messages away from the highlighted row.
    this.view.isHeld = true;
    this.highlightedId.set(id);
    const timer = setTimeout(() => {
      this.view.isHeld = false;
      this.highlightedId.set(null);
    }, HIGHLIGHT_TIME);
    return () => clearTimeout(timer);
  }
}

/**
 * An index below STEP reaches before the first entry, where nothing is found and the fallback
 * applies.
 */
function timeBefore(entries: Entries, index: number): string {
  return entries[index - STEP]?.obj.created_at ?? '';
}

function toDays(entries: Entries): Day[] {
  const days: Day[] = [];
  for (const entry of entries) {
    const key = new Date(entry.obj.created_at).toDateString();
    // Only the last day is compared, so the entries must come in order of time. Out of order, one
    // day would appear twice under the same key.
    const day = days.at(-1);
    if (day?.key === key) {
      day.entries.push(entry);
    } else {
      days.push({ key, entries: [entry] });
    }
  }
  return days;
}
