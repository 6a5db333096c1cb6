/*
 * Takes in what people answer: saving a page, uploading media, completing and uncompleting. The
 * first three go through openParticipation, which turns away whoever may not answer now and
 * otherwise begins or returns the participation. Files enter an answer through the media route
 * alone; saving a page can keep or remove them but not add any. Saving accepts gaps, and
 * completing then checks the whole poll.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { now } from '../../frame/time.ts';
import { readUpload } from '../../frame/uploads.ts';
import {
  type Answer,
  isAnswered,
  isAvailable,
  isClosed,
  isPublic,
  itemsOf,
  type MultipleChoice,
  NO_ANSWER,
  participate,
  type Participation,
  type Poll,
  type Question,
} from '../poll.ts';
import { pollFor } from '../records.ts';
import { pollsOf } from '../state.ts';
import { findPage, findPoll } from './find.ts';
import { findItem } from './page-routes.ts';

type SentText = Partial<Answer> & { readonly remove_images?: readonly number[] };
type SentAnswer =
  | { readonly type: 'question'; readonly id: number; readonly answer: SentText | null }
  | { readonly type: 'multiple_choice'; readonly id: number; readonly answer: number[] | null };

const IMAGE_TYPES = ['image/gif', 'image/jpeg', 'image/png'];

export async function answerRoutes(api: FastifyInstance): Promise<void> {
  api.post<{ Body: { items: SentAnswer[] } }>('/pages/:id/save_answers/', async (request) => {
    const { poll, page } = findPage(request, 'canOpen');
    // Turning the pages of a poll that isn't out is no participation.
    if (!isPublic(poll)) {
      return {};
    }
    const participation = openParticipation(request, poll);
    for (const { type, id, answer } of request.body.items) {
      if (type === 'multiple_choice') {
        // Null is stored as an empty choice, while a null answer to a question is passed over and
        // leaves the former one.
        participation.choices.set(id, readChoice(findItem(page, type, id), answer ?? []));
      } else if (answer) {
        const former = participation.answers.get(id) ?? NO_ANSWER;
        participation.answers.set(id, readText(findItem(page, type, id), answer, former));
      }
    }
    // This marks the page as saved even if required items are still open; isAnswered judges those
    // separately.
    participation.savedPages.add(page.id);
    participation.updated_at = now();
    return {};
  });

  api.post('/pages/:id/add_answer_media/', async (request) => {
    const state = pollsOf(request.installation);
    const { poll, page } = findPage(request, 'canOpen');
    const { answers } = openParticipation(request, poll);
    const media = (await readUpload(request)).files.map((file) => {
      // A field is named by kind and question: 'video_12' is a video for question 12. Every kind
      // other than video is treated as an image.
      const [kind, id] = file.field.split('_');
      const question = findItem(page, 'question', Number(id));
      const isAllowed =
        kind === 'video'
          ? question.is_video_allowed && file.type.startsWith('video/')
          : question.is_photo_allowed && IMAGE_TYPES.includes(file.type);
      // All files are checked before the first one is kept, so a refused file means that none of
      // the upload is stored.
      return isAllowed ? { file, kind, id: question.id } : refuse(400);
    });
    for (const { file, kind, id } of media) {
      // The answer is read anew for each file, so that a second image for the same question joins
      // the first. A video takes the place of the former one.
      const answer = answers.get(id) ?? NO_ANSWER;
      const change =
        kind === 'video'
          ? { video: state.keepVideo(file) }
          : { images: [...answer.images, state.keep(file)] };
      answers.set(id, { ...answer, ...change });
    }
    return {};
  });

  api.post('/polls/:id/complete/', async (request, reply) => {
    const poll = findPoll(request, 'canOpen');
    const participation = openParticipation(request, poll);
    const uncompleted_pages = poll.pages
      .filter((page) => !isAnswered(page, participation))
      .map(({ id }) => id);
    // Nothing is awaited between this check and setting is_completed, so two requests can't both
    // take the last place. An await in between would allow that.
    const limits_reached = itemsOf(poll)
      .filter((item) => item.type === 'multiple_choice')
      .flatMap((item) =>
        item.options
          .filter(({ id }) => participation.choices.get(item.id)?.includes(id))
          .filter((option) => !isAvailable(poll, item, option, request.person))
          .map(({ id }) => id),
      );
    // Both kinds of problem are reported in one reply, and a list without entries is left out of
    // it.
    if (uncompleted_pages.length || limits_reached.length) {
      return reply.code(400).send({
        ...(limits_reached.length && { limits_reached }),
        ...(uncompleted_pages.length && { uncompleted_pages }),
      });
    }
    // Pages the person never saved, say with optional items alone, count as filled from here on.
    poll.pages.forEach(({ id }) => participation.savedPages.add(id));
    participation.is_completed = true;
    participation.completed_count += 1;
    participation.uncompleted_date = null;
    return pollFor(poll, request);
  });

  api.put('/polls/:id/uncomplete/', async (request) => {
    const poll = findPoll(request, 'canOpen');
    const participation = poll.participations.get(request.person.id);
    // The poll must allow uncompleting and still be running, as the person couldn't complete again
    // otherwise.
    if (!participation?.is_completed || !poll.publication.is_uncompletable || !isRunning(poll)) {
      refuse(403);
    }
    // Answers and choices stay, but the places taken are free for others, because isAvailable
    // counts completed participations alone.
    participation.is_completed = false;
    participation.uncompleted_date = now();
    return pollFor(poll, request);
  });
}

function isRunning(poll: Poll): boolean {
  return isPublic(poll) && !isClosed(poll);
}

/** The participation, while the person may still answer. */
function openParticipation({ installation, person }: FastifyRequest, poll: Poll): Participation {
  const isAsked = pollsOf(installation).isRecipient(poll, person);
  // A completed participation is locked until it is uncompleted.
  if (!isAsked || !isRunning(poll) || poll.participations.get(person.id)?.is_completed) {
    refuse(403);
  }
  return participate(poll, person.id);
}

function readChoice({ is_multi_selectable, options }: MultipleChoice, ids: readonly number[]) {
  // An empty list passes and clears the choice. Two ids are refused if just one may be selected.
  const areKnown = ids.every((id) => options.some((option) => option.id === id));
  return areKnown && (is_multi_selectable || ids.length < 2) ? ids : refuse(400);
}

function readText(question: Question, sent: SentText, former: Answer): Answer {
  const content = sent.content ?? '';
  // With `||`, a maximum of 0 lifts the limit just as null does.
  if (content.length > (question.text_answer_max_length || Infinity)) {
    refuse(400);
  }
  const images = former.images.filter(({ id }) => !sent.remove_images?.includes(id));
  // The sent video merely tells whether to keep the stored one; its content isn't taken over. A
  // save without it removes the video.
  return { content, images, video: sent.video ? former.video : null };
}
