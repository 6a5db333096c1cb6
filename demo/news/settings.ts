/*
 * Turns the raw values of a request into the title, channel and settings of a post, and refuses
 * what is malformed or not permitted. `readBasics` checks in two stages: wrong input gives a 400,
 * then missing rights give a 403. Values may be texts or typed JSON, so the readers below bring
 * both to one form first. On an edit, the previous content loosens the rights check, so that a
 * person can save a post without holding every right it once needed.
 */
import type { FastifyRequest } from 'fastify';

import { refuse } from '../frame/refuse.ts';
import type { Person } from '../people.ts';
import { type Channel, channelFor, isAuthor } from './channels.ts';
import { NO_SETTINGS, type PostContent, type PostSettings } from './post.ts';
import { newsOf } from './state.ts';

const TITLE_LENGTH = 255;

type Texts = Readonly<Record<string, string>>;

const TITLE_NEEDED: Texts = {
  de: `Bitte gib einen Titel ein, höchstens ${TITLE_LENGTH} Zeichen.`,
  en: `Please enter a title of at most ${TITLE_LENGTH} characters.`,
  fr: `Veuillez saisir un titre de ${TITLE_LENGTH} caractères au maximum.`,
  it: `Inserisci un titolo di al massimo ${TITLE_LENGTH} caratteri.`,
};
const CHANNEL_NEEDED: Texts = {
  de: 'Bitte wähle einen Kanal.',
  en: 'Please choose a channel.',
  fr: 'Veuillez choisir un canal.',
  it: 'Scegli un canale.',
};

/** As they come in form data, all as texts, or in JSON. */
export type Values = Readonly<Record<string, string | number | boolean | null>>;

/**
 * Reads what every post has: title, channel and settings. It refuses what the person may not do;
 * `previous` is what the post was before.
 */
export function readBasics(
  { installation, person }: FastifyRequest,
  values: Values,
  previous?: PostContent,
): Pick<PostContent, 'title' | 'channel'> & PostSettings {
  const title = String(values.title ?? '').trim();
  // Form data brings the id as text, so '3' has to become 3. A missing channel becomes NaN, which
  // equals no id.
  const channel = newsOf(installation).channels.find(({ id }) => id === Number(values.channel));
  const isTitleWrong = !title || title.length > TITLE_LENGTH;
  if (!channel || isTitleWrong) {
    // Both mistakes are reported in one answer. Spreading `false` adds nothing, so only the fields
    // that are wrong appear.
    refuse(400, {
      ...(isTitleWrong && { title: textFor(person, TITLE_NEEDED) }),
      ...(!channel && { channel: textFor(person, CHANNEL_NEEDED) }),
    });
  }
  const settings = readSettings(values);
  // A post may stay in its channel even if the person is no author there; moving it to another
  // channel needs that right.
  const isAllowed = channel === previous?.channel || isAuthor(channel, person);
  if (!isAllowed || isTooMuch(settings, channel, person, previous)) {
    refuse(403);
  }
  return { title, channel, ...settings };
}

function textFor({ language }: Person, texts: Texts): string {
  return texts[language] ?? '';
}

function readSettings(values: Values): PostSettings {
  // Form data has 'true' where JSON has true, and `String` makes them equal. A missing or null
  // value takes the default; any other text, such as '1', counts as off.
  const isOn = (name: keyof PostSettings) => String(values[name] ?? NO_SETTINGS[name]) === 'true';
  const time = (name: keyof PostSettings) => readTime(String(values[name] ?? null));
  // Missing counts as 0 and '2' becomes 2, while 3 or a text like 'abc' is refused.
  const is_important_state = Number(values.is_important_state ?? 0);
  return {
    is_important_state: [0, 1, 2].includes(is_important_state) ? is_important_state : refuse(400),
    important_from: time('important_from'),
    important_until: time('important_until'),
    push_messages: isOn('push_messages'),
    email_messages: isOn('email_messages'),
    like_options: isOn('like_options'),
    comment_options: isOn('comment_options'),
    share_options: isOn('share_options'),
    publish_from: time('publish_from'),
    publish_until: time('publish_until'),
  };
}

function readTime(text: string): string | null {
  // An invalid date does not throw here, only in `toISOString`, so the check below has to come
  // first. An empty text is also refused; only null or a missing value means no time.
  const time = new Date(text);
  if (text === 'null') {
    return null;
  }
  return isNaN(time.getTime()) ? refuse(400) : time.toISOString();
}

/** Whether something is switched on that the person may not; what was on before may stay. */
function isTooMuch(
  settings: PostSettings,
  channel: Channel,
  person: Person,
  previous = NO_SETTINGS,
): boolean {
  // Each right is needed only for switching something on. If push messages were on before, saving
  // them again passes without the right; without a previous post, everything counts as off.
  const allowed = channelFor(channel, person).additional_permissions;
  return (
    (settings.is_important_state > 0 &&
      !previous.is_important_state &&
      !allowed.create_important_messages) ||
    (settings.push_messages && !previous.push_messages && !allowed.create_push_messages) ||
    (settings.email_messages && !previous.email_messages && !allowed.create_email_messages)
  );
}
