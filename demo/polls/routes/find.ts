/*
 * Looks up the poll or page that a request names and checks the person's right to it, ending with
 * 404 or 403 otherwise. A right is the name of the method of the state that decides on it.
 */
import type { FastifyRequest } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { idOf } from '../../frame/requests.ts';
import type { Page, Poll } from '../poll.ts';
import { pollsOf } from '../state.ts';

type Right = 'canOpen' | 'canManage' | 'canEdit' | 'canAnalyze';

/** The poll of the address, or of the given id, if the person has that right. */
export function findPoll(request: FastifyRequest, right: Right, id = idOf(request)): Poll {
  const state = pollsOf(request.installation);
  const poll = state.find(id) ?? refuse(404);
  return state[right](poll, request.person) ? poll : refuse(403);
}

export function findPage(request: FastifyRequest, right: Right): { poll: Poll; page: Page } {
  for (const { id, pages } of pollsOf(request.installation).polls) {
    const page = pages.find((page) => page.id === idOf(request));
    if (page) {
      // The address holds the id of the page, so the poll's own id has to be passed on.
      return { poll: findPoll(request, right, id), page };
    }
  }
  return refuse(404);
}
