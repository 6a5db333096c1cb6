/*
 * Serves a form template, one of its pages, and a translated copy of such a page. The handlers
 * find their records anew from each request and share no state. Translation builds new objects, so
 * the kept template stays in its own language.
 */
import type { FastifyInstance } from 'fastify';

import { translateText } from '../../system/translate.ts';
import { findPage, findTemplate } from '../access.ts';
import { templateFor } from '../records.ts';
import type { Item } from '../template.ts';

export async function readingRoutes(api: FastifyInstance): Promise<void> {
  api.get('/forms/:form/', async (request) => templateFor(findTemplate(request), request));

  api.get('/forms/:form/pages/:page/', async (request) => findPage(request));

  api.post<{ Body: { language: string } }>(
    '/forms/:form/pages/:page/translate/',
    async (request) => {
      const { id, settings } = findTemplate(request);
      // An empty text comes back as it is, without a call to translateText.
      const translate = (text: string) => text && translateText(text, request.body.language);
      return {
        form: id,
        title: translate(settings.title),
        items: findPage(request).items.map((item) => translateItem(item, translate)),
      };
    },
  );
}

function translateItem({ id, label, content_values }: Item, translate: (text: string) => string) {
  // The inner label is renamed to scale because the item has a label of its own. Absent values
  // stay undefined.
  const { content, label: scale, options } = content_values;
  return {
    id,
    label: translate(label),
    content_values: {
      ...content_values,
      content: content && translate(content),
      label: scale && translate(scale),
      options: options?.map((option) => ({ ...option, content: translate(option.content) })),
    },
  };
}
