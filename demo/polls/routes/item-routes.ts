/*
 * Adds items to pages and updates them, with a POST and a PUT route for each kind of item. All of
 * them run through addRoute: it finds the page, has the reader for the kind build the item and
 * collect the problems, and puts the item on the page if there are none. Information comes as an
 * upload because it carries files, the other kinds as a plain body.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { readUpload } from '../../frame/uploads.ts';
import type { Item, MultipleChoice, Page, Question, Upload } from '../poll.ts';
import { pageFor } from '../records.ts';
import { pollsOf } from '../state.ts';
import { findPage } from './find.ts';
import { findItem } from './page-routes.ts';

/** Makes the item of a request, or says by field what is wrong; `page` is given for an update. */
type Reader = (
  request: FastifyRequest,
  page: Page | null,
) => Promise<{ item: Item; errors: Record<string, unknown> }>;

const BLANK = ['Dieses Feld darf nicht leer sein.'];
const NO_NUMBER = ['Eine gültige Ganzzahl ist erforderlich.'];

export async function itemRoutes(api: FastifyInstance): Promise<void> {
  const readers = {
    information: readInformation,
    question: readQuestion,
    multiple_choice: readMultipleChoice,
  };
  // The keys become part of the addresses, as in add_question and update_question.
  for (const [type, read] of Object.entries<Reader>(readers)) {
    addRoute(api, 'POST', `/pages/:id/add_${type}/`, read);
    addRoute(api, 'PUT', `/pages/:id/update_${type}/`, read);
  }
}

function addRoute(api: FastifyInstance, method: 'POST' | 'PUT', url: string, read: Reader): void {
  api.route({
    method,
    url,
    handler: async (request, reply) => {
      const { poll, page } = findPage(request, 'canEdit');
      const { item, errors } = await read(request, method === 'PUT' ? page : null);
      // Readers list every field they check, with a falsy value where nothing is wrong, so those
      // entries have to go first.
      const problems = Object.entries(errors).filter(([, problem]) => problem);
      if (problems.length) {
        return reply.code(400).send(Object.fromEntries(problems));
      }
      // An update keeps the item's position. If the item isn't on this page, findItem ends with
      // 404; otherwise indexOf would give -1, and `with` would replace the last item.
      page.items =
        method === 'PUT'
          ? page.items.with(page.items.indexOf(findItem(page, item.type, item.id)), item)
          : [...page.items, item];
      return pageFor(poll, page, request.person);
    },
  });
}

function blank(text: string | undefined) {
  return !text?.trim() && BLANK;
}

/** Null for nothing, and NaN for what is no whole number from zero up. */
function readCount(value: unknown): number | null {
  // So '12' gives 12 and '' gives null, while '-1' and '1.5' give NaN. Callers have to test for
  // NaN before the item is stored.
  const text = String((value as string | number | null) ?? '').trim();
  return text ? (/^\d+$/.test(text) ? Number(text) : NaN) : null;
}

async function readInformation(request: FastifyRequest, page: Page | null): ReturnType<Reader> {
  const state = pollsOf(request.installation);
  const { fields, texts, files } = await readUpload(request);
  const { title = '', content = '' } = fields;
  // For an update this ends with 404 if the page doesn't have the item, before any file is kept.
  const former = page && findItem(page, 'information', Number(fields.id));
  // The name fits both lists: with the images 4 and 5, a remove_images field of 4 and one
  // new_images file, the result is 5 followed by the new one. Several fields may share a name,
  // hence the search through texts.
  const change = (name: string, kept: readonly Upload[] = []) => [
    ...kept.filter(
      ({ id }) => !texts.some(({ field, text }) => field === `remove_${name}` && +text === id),
    ),
    ...files.filter(({ field }) => field === `new_${name}`).map((file) => state.keep(file)),
  ];
  const newVideo = files.find(({ field }) => field === 'new_video');
  // The stored video stays unless its removal is asked for, and a new video wins over both.
  const keptVideo = fields.remove_video === 'true' ? null : (former?.video ?? null);
  return {
    item: {
      type: 'information',
      id: former?.id ?? state.nextId('information'),
      title,
      content,
      video: newVideo ? state.keepVideo(newVideo) : keptVideo,
      images: change('images', former?.images),
      attachments: change('attachments', former?.attachments),
    },
    errors: { title: blank(title), content: blank(content) },
  };
}

async function readQuestion(request: FastifyRequest, page: Page | null): ReturnType<Reader> {
  const body = request.body as Question;
  // An update takes the id as sent, since addRoute looks it up on the page before replacing
  // anything.
  const id = page ? body.id : pollsOf(request.installation).nextId('question');
  const text_answer_max_length = readCount(body.text_answer_max_length);
  // One allowed kind of answer is enough. If there is none, the problem is reported under
  // is_text_allowed.
  const canBeAnswered = body.is_text_allowed || body.is_photo_allowed || body.is_video_allowed;
  return {
    item: { ...body, type: 'question', id, text_answer_max_length },
    errors: {
      content: blank(body.content),
      text_answer_max_length: Number.isNaN(text_answer_max_length) && NO_NUMBER,
      is_text_allowed: !canBeAnswered && ['Eine Antwortart muss erlaubt sein.'],
    },
  };
}

async function readMultipleChoice(request: FastifyRequest, page: Page | null): ReturnType<Reader> {
  const state = pollsOf(request.installation);
  const body = request.body as MultipleChoice;
  const id = page ? body.id : state.nextId('multiple_choice');
  // An option that comes with an id keeps it, so choices already stored still point to it.
  const options = body.options.map(({ id, content, limit }) => ({
    id: id ?? state.nextId('option'),
    content,
    limit: readCount(limit),
  }));
  // There is one entry for each option, empty if nothing is wrong, so the client can match
  // problems to options by position.
  const optionErrors = options.map(({ content, limit }) => ({
    ...(blank(content) && { content: BLANK }),
    ...(Number.isNaN(limit) && { limit: NO_NUMBER }),
  }));
  // If every option is limited, all places could be taken and a required choice could no longer be
  // answered. One option without a limit, or with 0, prevents that. An empty list of options also
  // counts as running out.
  const canRunOut = !body.is_optional && options.every(({ limit }) => limit);
  return {
    item: { ...body, type: 'multiple_choice', id, options },
    errors: {
      content: blank(body.content),
      options: optionErrors.some((errors) => Object.keys(errors).length) && optionErrors,
      not_optional_or_unlimited: canRunOut && ['Eine Option muss unbegrenzt sein.'],
    },
  };
}
