import { type Person, pick } from '../people.ts';
import type { Chat, ChatState } from './state.ts';

const READING_TIME = 2000;
const WRITING_TIME = 4000;
const ANSWERS = [
  'Alles klar, danke!',
  'Mache ich gleich 👍',
  'Gute Idee. Ich frage noch das Team.',
];

/** Lets the one colleague who is always there answer, if the message went to her alone. */
export function answerLater(state: ChatState, chat: Chat, writer: Person): void {
  const colleague = state.answeringColleague;
  if (chat.category !== 'direct' || !colleague || colleague === writer) {
    return;
  }
  if (chat.members.includes(colleague)) {
    const text = pick(ANSWERS, chat.entries.length);
    // Nobody waits for her when the server stops.
    setTimeout(() => state.read(chat, colleague), READING_TIME).unref();
    setTimeout(() => state.write(chat, colleague, { text }), WRITING_TIME).unref();
  }
}
