import { ChatMessageRecord } from '../chat.model';
import { Entries } from '../chats/chat-history';
import { plainText } from '../chats/message-text';
import { MessageDraft } from './message-draft';

/** By how much the server's clock may be behind the phone's. */
const CLOCK_LEEWAY = 60_000;

/**
 * A message on its way, or one whose reply never came. The server takes no key by which to know it
 * again, so it counts as arrived only when a new own message agrees with it in everything.
 */
export class UnansweredSend {
  private readonly _earliest = Date.now() - CLOCK_LEEWAY;
  private readonly _formerIds: ReadonlySet<number>;

  constructor(
    readonly sent: MessageDraft,
    private readonly _ownId: number | undefined,
    entries: Entries,
  ) {
    this._formerIds = new Set(entries.map(({ obj }) => obj.id));
  }

  isAmong(entries: Entries): boolean {
    return entries.some(
      (entry) =>
        entry.type === 'message' &&
        !this._formerIds.has(entry.obj.id) &&
        entry.obj.owner === this._ownId &&
        Date.parse(entry.obj.created_at) >= this._earliest &&
        saysTheSame(entry.obj, this.sent),
    );
  }
}

function saysTheSame(message: ChatMessageRecord, sent: MessageDraft): boolean {
  const words = (text: string) => text.trim().split(/\s+/).join(' ');
  const pairs = [
    [words(plainText(message.message)), words(sent.message)],
    [message.message_answered?.id, sent.answered?.id],
    [message.images?.length ?? 0, sent.images.length],
    [message.attachments?.length ?? 0, sent.files.length],
    [message.documents?.length ?? 0, sent.documents.length],
    [message.forms?.length ?? 0, sent.forms.length],
    [!!message.video, !!sent.video],
    [!!message.audio?.audio, !!sent.audio],
  ];
  return pairs.every(([one, other]) => one === other);
}
