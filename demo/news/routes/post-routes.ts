/*
 * Serves the news posts of an installation over HTTP: writing, reading, editing, copying, sharing,
 * deleting, liking, translating and reminding. A handler first looks up its post, directly or
 * through `findEditablePost`, which adds the check of edit rights, and then works on that same
 * object, so changes need no separate saving. Checks come before changes, and a refusal ends the
 * handler with the post as it was. What goes back to the app is built for the person who asks.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { summaryOf } from '../../contacts/contacts.ts';
import { refuse } from '../../frame/refuse.ts';
import { now, REMINDER_PAUSE } from '../../frame/time.ts';
import { translateText } from '../../system/translate.ts';
import { abilitiesOf, canDelete, canEdit } from '../access.ts';
import { channelFor } from '../channels.ts';
import { showLinks } from '../links.ts';
import { EMPTY_CONTENT, isPublished, type Post, toggleLike } from '../post.ts';
import { contentOf, showPost, showWholePost } from '../records.ts';
import { readBasics, type Values } from '../settings.ts';
import { newsOf } from '../state.ts';
import { findPost } from './find-post.ts';
import { readPostForm } from './form.ts';

interface Reminder {
  readonly reminder_renew?: boolean;
}

interface Translation {
  readonly language?: string;
  readonly ignore_preferred?: boolean | string;
}

export async function postRoutes(api: FastifyInstance): Promise<void> {
  api.post('/news/posts/', async (request) => {
    const content = await readPostForm(request);
    return showPost(request, newsOf(request.installation).add(content, request.person));
  });

  api.get('/news/posts/:id/', async (request) => {
    const post = findPost(request);
    // Opening a post is what marks it as read and takes it off the unread tab. `readBy` is a set,
    // so reading it again changes nothing.
    post.readBy.add(request.person.id);
    return showWholePost(request, post);
  });

  api.put('/news/posts/:id/', async (request) => {
    const post = findEditablePost(request);
    // The old content goes along so that the form can be judged against it. If reading the form
    // fails, neither the content nor `updated_at` changes.
    post.content = await readPostForm(request, post.content);
    post.updated_at = now();
    return showPost(request, post);
  });

  api.post('/news/posts/:id/copy/', async (request) => {
    const { content, shared } = findEditablePost(request);
    const copy = await readPostForm(request, content, true);
    // A copy of a post that passes another on passes on the same one. Likes, comments and readers
    // start afresh, and the owner is whoever copies.
    return showPost(request, newsOf(request.installation).add(copy, request.person, { shared }));
  });

  api.post<{ Body: Values }>('/news/posts/:id/share/', async (request) => {
    const post = findPost(request);
    // Sharing a share leads back to the first post: if B passes on A, then passing on B gives a
    // post whose `shared` is A. Chains stay one step long, which `delete` in the news state relies
    // on, as it looks only at direct shares.
    const shared = post.shared ?? post;
    if (!abilitiesOf(shared).ability_share) {
      refuse(403);
    }
    const { language } = shared.content;
    // Later spreads win: the empty content fills the gaps, the title, channel and settings come
    // from the request, and the language is that of the shared post.
    const content = { ...EMPTY_CONTENT, ...readBasics(request, request.body), language };
    return showPost(request, newsOf(request.installation).add(content, request.person, { shared }));
  });

  api.delete('/news/posts/:id/', async (request, reply) => {
    const post = findPost(request);
    if (!canDelete(post, request.person)) {
      refuse(403);
    }
    newsOf(request.installation).delete(post);
    return reply.code(204).send();
  });

  api.post('/news/posts/:id/like/', async (request) => {
    const post = findPost(request);
    if (!abilitiesOf(post).ability_like) {
      refuse(403);
    }
    toggleLike(post, request.person);
    // Taken after the toggle, so the count and the flag show the new state.
    const { id, likedBy } = post;
    return { id, like_count: likedBy.size, user_liked: likedBy.has(request.person.id) };
  });

  api.get<{ Querystring: Translation }>('/news/posts/:id/translate/', async (request) => {
    const { language_preferred_translation, language } = request.person;
    // The language in the query comes first, then the preferred one unless it is to be ignored,
    // then the person's own. With no query, a preference of `fr` and a language of `de`, the
    // result is French, or German with `ignore_preferred`.
    const preferred = request.query.ignore_preferred ? null : language_preferred_translation;
    return translatePost(
      request,
      findPost(request),
      request.query.language ?? preferred ?? language,
    );
  });

  api.post<{ Body: Translation }>('/news/posts/:id/translate/', async (request) => {
    const { language = '', ignore_preferred } = request.body;
    const translation = translatePost(request, findPost(request), language);
    if (!ignore_preferred) {
      // The next time, the app offers the language that was chosen last.
      request.person.language_preferred_translation = language;
    }
    return translation;
  });

  api.get('/news/posts/:id/read_info/', async (request) => {
    const { content, readBy } = findEditablePost(request);
    const receivers = newsOf(request.installation).receiversOf(content.channel);
    // Receivers go out as summaries, readers only as ids.
    return { reached: receivers.map(summaryOf), read: [...readBy] };
  });

  api.post<{ Body: Reminder }>('/news/posts/:id/remind/', async (request) => {
    const post = findEditablePost(request);
    const { channel } = post.content;
    const { create_push_messages } = channelFor(channel, request.person).additional_permissions;
    if (!isPublished(post) || !(create_push_messages || channel.is_always_push)) {
      refuse(403);
    }
    // Before the first reminder `remindedAt` is empty and parses to NaN. A comparison with NaN is
    // false, so the first reminder passes without a special case.
    if (Date.now() - Date.parse(post.remindedAt) < REMINDER_PAUSE) {
      refuse(429);
    }
    post.remindedAt = now();
    if (request.body.reminder_renew) {
      // Both times get the same value, as they do in a newly added post.
      post.created_at = post.updated_at = now();
    }
    return showPost(request, post);
  });
}

/**
 * Hands out the post only to those who may edit it; anyone else gets a 403.
 */
function findEditablePost(request: FastifyRequest): Post {
  const post = findPost(request);
  return canEdit(post, request.person) ? post : refuse(403);
}

/** The texts that a reader sees; of a post that passes another on, they are the other one's. */
function translatePost(
  { installation, person }: FastifyRequest,
  post: Post,
  language: string,
): object {
  const shown = post.shared ?? post;
  const { title, language: original } = shown.content;
  const links = showLinks(installation, person, shown.content.links);
  // These entries carry no language of their own, so none is passed on, unlike for the title and
  // the text.
  const translateTitles = (entries: readonly { id: number; title: string }[]) =>
    entries.map((entry) => ({ id: entry.id, title: translateText(entry.title, language) }));
  return {
    title: translateText(title, language, original),
    content: translateText(contentOf(shown), language, original),
    forms: translateTitles(links.forms),
    polls: translateTitles(links.polls),
    timeslots: links.timeslots,
  };
}
