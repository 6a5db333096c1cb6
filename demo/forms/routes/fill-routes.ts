/*
 * Leads a fill from draft through review to its receiver. The handlers check the person, the state
 * and the input, and leave the transitions to submit, review and toggleProcessed, which do no such
 * checks themselves. Deleting and submitting start with findDraft, so both end once a fill is
 * submitted; after that, isTurnOf decides who may act.
 */
import type { FastifyInstance } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { now } from '../../frame/time.ts';
import { canFill, findFill, findTemplate } from '../access.ts';
import { incompletenessOf, isTurnOf, review, submit, toggleProcessed } from '../fill.ts';
import { fillFor, templateFor } from '../records.ts';
import { formsOf } from '../state.ts';
import { groupsOf } from '../template.ts';
import { findDraft } from './answer-routes.ts';

/**
 * The longest explanation accepted: 255 characters pass, 256 are refused.
 */
const MAX_REASON = 255;

/** The way of a fill from its draft to its receiver. */
export async function fillRoutes(api: FastifyInstance): Promise<void> {
  api.post('/forms/:form/fills/', async (request) => {
    const { installation, person } = request;
    const template = findTemplate(request);
    if (!canFill(template, person)) {
      refuse(403);
    }
    return fillFor(formsOf(installation).addFill(template, person), request);
  });

  api.get('/forms/:form/fills/:fill/', async (request) => {
    const fill = findFill(request);
    // Opening the fill clears the mark for its owner and leaves it for other readers. It happens
    // before fillFor, so the owner's answer no longer counts the outcome as waiting.
    fill.isOutcomeUnseen &&= fill.owner !== request.person;
    return { form: templateFor(fill.template, request), fill: fillFor(fill, request) };
  });

  api.delete('/forms/:form/fills/:fill/', async (request, reply) => {
    const fill = findDraft(request);
    const forms = formsOf(request.installation);
    forms.fills = forms.fills.filter((other) => other !== fill);
    return reply.code(204).send();
  });

  api.post('/forms/:form/fills/:fill/submit/', async (request) => {
    const fill = findDraft(request);
    // Such a group would have nobody to act when its turn comes, and the fill would be stuck. A
    // group without fixed members passes if the filler chose at least one person.
    const hasEmptyGroup = groupsOf(fill.template).some(
      ({ id, members }) => !members.length && !fill.choices.get(id)?.length,
    );
    // Publication is checked at this point, so a draft begun before the template was unpublished
    // remains but can't be submitted meanwhile.
    if (!fill.template.is_published || hasEmptyGroup || incompletenessOf(fill).length) {
      refuse(400);
    }
    submit(fill);
    return fillFor(fill, request);
  });

  api.post<{ Body: { is_approved?: unknown; explanation_message?: unknown } }>(
    '/forms/:form/fills/:fill/approve_or_reject/',
    async (request) => {
      const { body, person } = request;
      const { is_approved, explanation_message } = body;
      const fill = findFill(request);
      // This also bars a second verdict: a rejection clears the active group, and an approval
      // moves the turn on to the next one.
      if (!isTurnOf(fill, person, 'review')) {
        refuse(403);
      }
      // The explanation must be a string for approvals too, though it may be empty.
      if (
        typeof is_approved !== 'boolean' ||
        typeof explanation_message !== 'string' ||
        explanation_message.length > MAX_REASON
      ) {
        refuse(400);
      }
      const response_state = is_approved ? 'approved' : 'rejected';
      const created_at = now();
      review(fill, { person, response_state, explanation_message, created_at });
      return fillFor(fill, request);
    },
  );

  api.post('/forms/:form/fills/:fill/toggle_processed/', async (request) => {
    const fill = findFill(request);
    // The receiving group stays active after processing, so a second call gets through and takes
    // the mark back: 'approved', 'processed', then 'approved' again.
    if (!isTurnOf(fill, request.person, 'receive')) {
      refuse(403);
    }
    toggleProcessed(fill, request.person);
    return fillFor(fill, request);
  });
}
