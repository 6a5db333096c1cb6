/*
 * Edits the pages of a template and the items on them. The handlers first make sure that the
 * template may still change, then find the page and the item, and change them last. Settings pass
 * through settingFaults before readItem builds an item from the body. Items are swapped for new
 * objects under the same id, while the page object stays and is sent back after most changes, so
 * the client sees its new state.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { readUpload } from '../../frame/uploads.ts';
import { findPage } from '../access.ts';
import { changeFiles } from '../routes/answer-routes.ts';
import { CONTENT_TYPES, type Item, type Page } from '../template.ts';
import { findEditableTemplate, readFlag, readList, readText } from './checks.ts';
import { type GivenValues, readValues, settingFaults } from './item-values.ts';

/**
 * The settings come as typed or not at all, which is why they have a looser type than in a stored
 * item.
 */
interface GivenItem extends Omit<Item, 'content_values'> {
  readonly content_values: GivenValues | null;
}

const PAGE = '/forms/:form/pages/:page';

/** The pages of a template and their items. */
export async function pageRoutes(api: FastifyInstance): Promise<void> {
  api.post('/forms/:form/pages/', async (request) => {
    const page = { id: request.installation.nextId(), items: [] };
    findEditableTemplate(request).pages.push(page);
    return page;
  });

  api.delete(`${PAGE}/`, async (request, reply) => {
    const template = findEditableTemplate(request);
    const page = findPage(request);
    // Comparing objects works because findPage returns the very page that the template holds. The
    // last page can't be deleted: with no others left, the answer is 400 and the pages stay.
    const others = template.pages.filter((other) => other !== page);
    template.pages = others.length ? others : refuse(400);
    return reply.code(204).send();
  });

  api.post<{ Body: GivenItem }>(`${PAGE}/content_create/`, async (request, reply) => {
    const page = findEditablePage(request);
    // An unknown kind is refused, as later code picks its checks and values by the kind.
    const type = CONTENT_TYPES.find((known) => known === request.body.content_type) ?? refuse(400);
    // Missing settings are judged as if none were filled in, so a text item without them gets the
    // fault for max_length.
    const faults = settingFaults(type, request.body.content_values ?? {});
    if (Object.keys(faults).length) {
      return reply.code(400).send(faults);
    }
    // A bad label or flag is refused in here, before the item reaches the page.
    const item = readItem(request, { id: request.installation.nextId(), content_type: type });
    page.items.push(item);
    return { item, page };
  });

  api.put<{ Body: GivenItem }>(`${PAGE}/content_edit/`, async (request, reply) => {
    const page = findEditablePage(request);
    const item = findItem(page, request.body.id);
    // The stored kind decides, so a different content_type in the body has no effect.
    const faults = settingFaults(item.content_type, request.body.content_values ?? {});
    if (Object.keys(faults).length) {
      return reply.code(400).send(faults);
    }
    return replaceItem(page, readItem(request, item));
  });

  api.post(`${PAGE}/content_manage_component_file_values/`, async (request) => {
    const page = findEditablePage(request);
    const upload = await readUpload(request);
    const item = findItem(page, Number(upload.fields.id));
    // Only new images must have an image type; attachments may be of any kind.
    const hasOddImage = upload.files.some(
      ({ field, type }) => field === 'images_new' && !type.startsWith('image/'),
    );
    // Only info blocks hold files of their own. This comes before changeFiles, so that a refused
    // upload changes nothing.
    if (item.content_type !== 'forminfo' || hasOddImage) {
      refuse(400);
    }
    // The spread keeps the text of the block, as this request replaces the two lists only.
    const content_values = {
      ...item.content_values,
      images: changeFiles(request, upload, 'images', item.content_values.images),
      attachments: changeFiles(request, upload, 'attachments', item.content_values.attachments),
    };
    return { page: replaceItem(page, { ...item, content_values }) };
  });

  api.post<{ Body: { id: number } }>(`${PAGE}/content_remove/`, async (request) => {
    const page = findEditablePage(request);
    // An id that isn't on the page gives 404 here, where the filter alone would pass over it in
    // silence.
    const item = findItem(page, request.body.id);
    page.items = page.items.filter((other) => other !== item);
    return page;
  });

  api.post<{ Body: { item: number; order_value: number }[] }>(
    `${PAGE}/content_items_order_update/`,
    async (request) => {
      const page = findEditablePage(request);
      // The list is sorted as a copy. One unknown item refuses the whole order.
      const ordered = readList(request.body)
        .toSorted((left, right) => left.order_value - right.order_value)
        .map(({ item }) => findItem(page, item));
      // A Set keeps the first place of each item, so items that weren't sent follow in their
      // former order and none is lost or doubled. With 1, 2, 3 on the page, sending 3 and then 1
      // gives 3, 1, 2.
      page.items = [...new Set([...ordered, ...page.items])];
      return page;
    },
  );
}

/**
 * The first call is there for its refusal only. findPage alone would also let in people who may
 * just fill the form.
 */
function findEditablePage(request: FastifyRequest): Page {
  findEditableTemplate(request);
  return findPage(request);
}

function findItem({ items }: Page, id: number): Item {
  return items.find((item) => item.id === id) ?? refuse(404);
}

/**
 * Matches by id, since the new item is another object, and keeps its place on the page.
 */
function replaceItem(page: Page, item: Item): Page {
  page.items = page.items.map((other) => (other.id === item.id ? item : other));
  return page;
}

/** The id and the kind of an item never change. */
function readItem(
  { body, installation }: FastifyRequest<{ Body: GivenItem }>,
  { id, content_type, content_values: former }: Pick<Item, 'id' | 'content_type'> & Partial<Item>,
): Item {
  // For a new item, former is undefined and readValues starts from nothing. For a stored one, it
  // carries over the option ids and the files of an info block.
  return {
    id,
    label: readText(body.label),
    is_required: readFlag(body.is_required),
    content_type,
    content_values: readValues(installation, content_type, body.content_values ?? {}, former),
  };
}
