/*
 * Adds and deletes pages, removes items from them and changes their order, and provides findItem
 * for the other routes. Every route here needs the right canEdit and puts a new list in place of
 * the old one.
 */
import type { FastifyInstance } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import type { Item, Page } from '../poll.ts';
import { pageFor } from '../records.ts';
import { pollsOf } from '../state.ts';
import { findPage, findPoll } from './find.ts';

type ItemName = Pick<Item, 'type' | 'id'>;

export function findItem<T extends Item['type']>({ items }: Page, type: T, id: number) {
  // The type has to match as well as the id, which is also what makes the narrowing below hold.
  const item = items.find((item) => item.type === type && item.id === id) ?? refuse(404);
  return item as Extract<Item, { type: T }>;
}

export async function pageRoutes(api: FastifyInstance): Promise<void> {
  api.post<{ Body: { poll: number } }>('/pages/', async (request) => {
    const poll = findPoll(request, 'canEdit', request.body.poll);
    const page = pollsOf(request.installation).createPage();
    poll.pages = [...poll.pages, page];
    return pageFor(poll, page, request.person);
  });

  api.delete('/pages/:id/', async (request, reply) => {
    const { poll, page } = findPage(request, 'canEdit');
    poll.pages = poll.pages.filter((other) => other !== page);
    return reply.code(204).send();
  });

  api.post<{ Body: ItemName }>('/pages/:id/remove_item/', async (request) => {
    const { poll, page } = findPage(request, 'canEdit');
    const item = findItem(page, request.body.type, request.body.id);
    page.items = page.items.filter((other) => other !== item);
    return pageFor(poll, page, request.person);
  });

  api.put<{ Body: readonly (ItemName & { order_value: number })[] }>(
    '/pages/:id/update_order_values/',
    async (request) => {
      const { page } = findPage(request, 'canEdit');
      // Sorting makes a new list and leaves the body alone; equal order values keep the order in
      // which they were sent.
      const items = request.body
        .toSorted((left, right) => left.order_value - right.order_value)
        .map(({ type, id }) => findItem(page, type, id));
      // A set keeps the first place of each item. With A, B and C on the page and C and A sent,
      // the result is C, A, B, so items not mentioned are kept at the end and none appears twice.
      page.items = [...new Set([...items, ...page.items])];
      return {};
    },
  );
}
