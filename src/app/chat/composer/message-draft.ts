/*
 * Describes an unsent message and derives things from it: the number of attachments, the form for
 * the server, whether a message matches it, and what remains of it after a send. No function
 * changes the draft it is given; what remains is built as a new one. Subtracting compares
 * attachments by reference, whereas matching a message can only compare their number or presence.
 */
import { AudioRecordingFile } from '@attachments/audio/recording/audio-recording';
import { saysTheSame } from '@core/server/send-once';
import { ChatMessageRecord } from '../chat.model';
import { plainText } from '../chats/message-text';

export interface DraftImage {
  readonly file: File;
  /** A small copy, as a data URL. */
  readonly preview: string;
}

/** The next message of a chat. Documents and forms are kept and sent as their pickers gave them. */
export interface MessageDraft {
  readonly message: string;
  readonly answered: ChatMessageRecord | null;
  readonly images: readonly DraftImage[];
  readonly files: readonly File[];
  readonly video: File | null;
  readonly audio: AudioRecordingFile | null;
  readonly documents: readonly { readonly name?: string }[];
  readonly forms: readonly { readonly title?: string }[];
}

export const EMPTY_DRAFT: MessageDraft = {
  message: '',
  answered: null,
  images: [],
  files: [],
  video: null,
  audio: null,
  documents: [],
  forms: [],
};

export function countAttachments({
  images,
  files,
  video,
  audio,
  documents,
  forms,
}: MessageDraft): number {
  // `flat` opens the lists and leaves a single file as one element, while null becomes an empty
  // list. Two images and a video give 3; the answered message isn't counted.
  return [images, files, video ?? [], audio ?? [], documents, forms].flat().length;
}

/**
 * Files and images get one part each under a repeated name, documents and forms one JSON list
 * each, '[]' if there are none. An answer, a recording and a video have a part only when they are
 * set. The previews of images aren't sent.
 */
export function toFormData(draft: MessageDraft): FormData {
  const { answered, audio, video } = draft;
  const form = new FormData();
  form.append('message', draft.message);
  if (answered) {
    form.append('message_answered', String(answered.id));
  }
  draft.files.forEach((file) => form.append('attachments', file, file.name));
  draft.images.forEach(({ file }) => form.append('images', file, file.name));
  if (audio) {
    form.append('audio', audio.blob, audio.file.name);
  }
  if (video) {
    form.append('video', video, video.name);
  }
  form.append('documents', JSON.stringify(draft.documents));
  form.append('forms', JSON.stringify(draft.forms));
  form.append('timeslots', '[]');
  return form;
}

/** Whether the message says just what the draft does. */
export function isMessageOf(draft: MessageDraft, message: ChatMessageRecord): boolean {
  // Two missing answers agree, as both sides are undefined. Two different pictures agree as well,
  // since only their count is looked at.
  const pairs = [
    [message.message_answered?.id, draft.answered?.id],
    [message.images?.length ?? 0, draft.images.length],
    [message.attachments?.length ?? 0, draft.files.length],
    [message.documents?.length ?? 0, draft.documents.length],
    [message.forms?.length ?? 0, draft.forms.length],
    [!!message.video, !!draft.video],
    [!!message.audio?.audio, !!draft.audio],
  ];
  return (
    saysTheSame(plainText(message.message), draft.message) &&
    pairs.every(([one, other]) => one === other)
  );
}

/** What was typed or added while the message was on its way. */
export function withoutSent(draft: MessageDraft, sent: MessageDraft): MessageDraft {
  // A video that was replaced during the send is another object and stays; the very one that was
  // sent becomes null.
  const one = <T>(now: T, then: T) => (now === then ? null : now);
  const many = <T>(now: readonly T[], then: readonly T[]) =>
    now.filter((item) => !then.includes(item));
  return {
    message: textWithoutSent(draft.message, sent.message),
    answered: one(draft.answered, sent.answered),
    images: many(draft.images, sent.images),
    files: many(draft.files, sent.files),
    video: one(draft.video, sent.video),
    audio: one(draft.audio, sent.audio),
    documents: many(draft.documents, sent.documents),
    forms: many(draft.forms, sent.forms),
  };
}

/** What was typed before, inside or after the sent text. If that itself was changed, all stays. */
function textWithoutSent(text: string, sent: string): string {
  // Measures how much both texts share at the start, then at the end. For 'One Two' with 'One'
  // sent, `start` is 3 and `end` 0, which leaves ' Two'. For 'Hi One', `start` is 0 and `end` 3,
  // which leaves 'Hi '.
  const shorter = Math.min(text.length, sent.length);
  let start = 0;
  while (start < shorter && text[start] === sent[start]) {
    start++;
  }
  let end = 0;
  // Stops short of what `start` has covered, so no character counts twice. For 'aaa' with 'aa'
  // sent, `start` is 2 and `end` stays 0, which leaves one 'a'.
  while (end < shorter - start && text.at(-1 - end) === sent.at(-1 - end)) {
    end++;
  }
  // For 'Ore' with 'One' sent, 1 + 1 is less than 3, so the text stays whole.
  return start + end < shorter ? text : text.slice(start, text.length - end);
}
