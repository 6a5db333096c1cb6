/*
 * Registers the routes that read polls, their pages, translations and results, plus one that hides
 * a poll for a person. Handlers for a single poll or page first fetch it through findPoll or
 * findPage, naming the right they need: canOpen for reading, canAnalyze for results and exports.
 * The two lists start from listOf instead. What was found then goes to a function that shapes the
 * answer, and only toggle_hide changes a poll.
 */
import type { FastifyInstance } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { translateText } from '../../system/translate.ts';
import type { Item, Poll } from '../poll.ts';
import { pageFor, pollFor } from '../records.ts';
import { exportOf, overviewOf, resultsOf } from '../results.ts';
import { pollsOf } from '../state.ts';
import { findPage, findPoll } from './find.ts';

interface Language {
  readonly language?: string | null;
}

export async function readingRoutes(api: FastifyInstance): Promise<void> {
  api.get('/polls/', async (request) =>
    pollsOf(request.installation)
      .listOf(request.person)
      .map((poll) => pollFor(poll, request)),
  );

  api.get('/polls/:id/', async (request) => pollFor(findPoll(request, 'canOpen'), request));

  api.get('/pages/:id/', async (request) => {
    const { poll, page } = findPage(request, 'canOpen');
    return pageFor(poll, page, request.person);
  });

  // Showing a poll again is open to whoever may open it, while hiding takes one of four grounds:
  // hideable, completed, own poll or the admin role. hiddenFor is a set, so repeating a call
  // changes nothing.
  api.put<{ Body: { is_hidden: boolean } }>('/polls/:id/toggle_hide/', async (request) => {
    const { body, person } = request;
    const poll = findPoll(request, 'canOpen');
    const { is_hideable, is_completed, owner } = pollFor(poll, request);
    if (!body.is_hidden) {
      poll.hiddenFor.delete(person.id);
    } else if (is_hideable || is_completed || owner === person.id || person.role === 'admin') {
      poll.hiddenFor.add(person.id);
    } else {
      refuse(403);
    }
    return { is_hidden: body.is_hidden };
  });

  // This address also fits /polls/:id/, but the router prefers a fixed part to a parameter,
  // whichever was registered first.
  api.get<{ Querystring: Language }>('/polls/translate/', async ({ installation, person, query }) =>
    pollsOf(installation)
      .listOf(person)
      .map((poll) => translateTitle(poll, query)),
  );

  api.get<{ Querystring: Language }>('/polls/:id/translate/', async (request) =>
    translateTitle(findPoll(request, 'canOpen'), request.query),
  );

  api.post<{ Body: Language }>('/pages/:id/translate/', async (request) => {
    // Null and a missing language both fall back to the person's own, unlike in the two title
    // routes.
    const language = request.body.language ?? request.person.language;
    return findPage(request, 'canOpen').page.items.map((item) => translateItem(item, language));
  });

  api.get('/polls/:id/analyze_overview/', async (request) =>
    overviewOf(findPoll(request, 'canAnalyze'), request.installation),
  );

  api.get('/pages/:id/analyze_answers/', async (request) => {
    const { poll, page } = findPage(request, 'canAnalyze');
    return resultsOf(poll, page);
  });

  api.get('/polls/:id/export_token_data/', async (request) => {
    const { installation } = request;
    return { url: installation.keepFile(exportOf(findPoll(request, 'canAnalyze'), installation)) };
  });
}

function translateTitle({ id, settings }: Poll, { language }: Language) {
  return { id, title: translateText(settings.title, language ?? '') };
}

/**
 * Options pass through the same translate as the item and so lose fields such as limit. Spreading
 * false adds no key, so title and options appear only for their types.
 */
function translateItem(item: Item, language: string) {
  const translate = ({ id, content }: Pick<Item, 'id' | 'content'>) => ({
    id,
    content: translateText(content, language),
  });
  return {
    type: item.type,
    ...translate(item),
    ...(item.type === 'information' && { title: translateText(item.title, language) }),
    ...(item.type === 'multiple_choice' && { options: item.options.map(translate) }),
  };
}
