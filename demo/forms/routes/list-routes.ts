/*
 * Lists, searches, counts and hides templates and fills for the person asking. templateRows and
 * fillRows pick what belongs in the list, sort it newest first and build the rows; pageOf or the
 * search then narrows them by title and hidden state. Hiding is kept per person in hiddenFor on
 * the record and comes back as is_hidden in the row, so it changes nobody else's lists.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import type { Person } from '../../people.ts';
import { translateText } from '../../system/translate.ts';
import { canList, canRead, findFill, findTemplate } from '../access.ts';
import { type Fill, isTurnOf, placesOf } from '../fill.ts';
import { CATEGORIES, type Category, fillRowFor, isWaiting, templateRowFor } from '../records.ts';
import { formsOf } from '../state.ts';
import type { Template } from '../template.ts';

/**
 * Query values arrive as text, so flags are compared with 'true' and numbers go through Number.
 */
interface ListQuery {
  readonly exclude_hidden?: string;
  readonly exclude_unhidden?: string;
  readonly page?: string;
  readonly per_page?: string;
  readonly search?: string;
  readonly category?: Category;
}

interface TitlesQuery {
  readonly language: string;
  readonly form_ids?: string | string[];
  readonly fill_ids?: string | string[];
}

interface Row {
  readonly title: string;
  readonly is_hidden: boolean;
}

export async function listRoutes(api: FastifyInstance): Promise<void> {
  api.get<{ Querystring: ListQuery }>('/forms/', async (request) =>
    pageOf(templateRows(request), request.query),
  );

  api.get<{ Querystring: ListQuery }>('/forms/fills/', async (request) => {
    // Looking the value up checks it and gives it the narrow type; a missing category is refused
    // as well.
    const category = CATEGORIES.find((known) => known === request.query.category) ?? refuse(400);
    return pageOf(fillRows(request, category), request.query);
  });

  api.get('/forms/fills/badges/', async ({ installation, person }) => {
    // Fills that the person has hidden don't add to the badges.
    const shown = formsOf(installation).fills.filter(({ hiddenFor }) => !hiddenFor.has(person.id));
    // A fill can count in two categories: an approved one whose outcome the owner hasn't seen, and
    // whose receiving group includes the owner, adds to owned and received.
    const count = (category: Category) =>
      shown.filter((fill) => isWaiting(fill, person, category)).length;
    return Object.fromEntries(CATEGORIES.map((category) => [category, count(category)]));
  });

  api.get<{ Querystring: { search?: string; is_hidden?: string } }>(
    '/forms/search/',
    async (request) => {
      const { search, is_hidden } = request.query;
      // Without is_hidden the search covers the rows that aren't hidden. Its results aren't paged.
      const isFound = (row: Row) => row.is_hidden === (is_hidden === 'true') && fits(row, search);
      return {
        forms: templateRows(request).filter(isFound),
        fills: fillRows(request, 'owned').filter(isFound),
      };
    },
  );

  api.get<{ Querystring: TitlesQuery }>('/forms/translate/', async (request) => {
    // One id arrives as a string and several as an array; flat brings both to a list, so '7' gives
    // [7]. A missing parameter gives NaN, which matches no id. Ids the person may not list are
    // left out without an error.
    const ids = [request.query.form_ids].flat().map(Number);
    return formsOf(request.installation)
      .templates.filter(
        (template) => ids.includes(template.id) && canList(template, request.person),
      )
      .map((template) => translatedTitle(template, request.query.language));
  });

  api.get<{ Querystring: TitlesQuery }>('/forms/fills/translate/', async (request) => {
    const ids = [request.query.fill_ids].flat().map(Number);
    return formsOf(request.installation)
      .fills.filter((fill) => ids.includes(fill.id) && canRead(fill, request.person))
      .map(({ template }) => translatedTitle(template, request.query.language));
  });

  api.put('/forms/:form/toggle_hide/', async (request) =>
    templateRowFor(hide(findTemplate(request), request), request.person),
  );

  api.put('/forms/:form/fills/:fill/toggle_hide/', async (request) =>
    fillRowFor(hide(findFill(request), request), request.person),
  );
}

function templateRows({ installation, person }: FastifyRequest) {
  // filter returns a new array, so sorting it doesn't disturb the stored order.
  return formsOf(installation)
    .templates.filter((template) => canList(template, person))
    .sort((left, right) => right.created_at.localeCompare(left.created_at))
    .map((template) => templateRowFor(template, person));
}

function fillRows({ installation, person }: FastifyRequest, category: Category) {
  // A draft has no submission date and is sorted by its creation instead.
  const dateOf = (fill: Fill) => fill.submitted_at ?? fill.created_at;
  return formsOf(installation)
    .fills.filter((fill) => isListed(fill, person, category))
    .sort((left, right) => dateOf(right).localeCompare(dateOf(left)))
    .map((fill) => fillRowFor(fill, person));
}

/**
 * Wider than isWaiting: a reviewer also sees fills before and after their turn, and a receiver
 * keeps those already processed. Drafts appear only under owned, since placesOf gives no groups
 * for them.
 */
function isListed(fill: Fill, person: Person, category: Category): boolean {
  switch (category) {
    case 'owned':
      return fill.owner === person;
    case 'reviewed':
      return placesOf(fill, person).some(({ group_type }) => group_type === 'review');
    case 'received':
      return isTurnOf(fill, person, 'receive');
  }
}

function pageOf<T extends Row>(rows: readonly T[], query: ListQuery): T[] {
  const size = Number(query.per_page ?? 20);
  // Pages count from 1: page 2 with 20 rows starts at index 20 and ends before 40. The filters run
  // before the cut, so excluded rows don't leave gaps in a page.
  const start = (Number(query.page ?? 1) - 1) * size;
  // Each flag drops its own kind of row; without either, hidden and visible rows both stay.
  return rows
    .filter((row) => (row.is_hidden ? query.exclude_hidden : query.exclude_unhidden) !== 'true')
    .filter((row) => fits(row, query.search))
    .slice(start, start + size);
}

/**
 * Ignores case, and a missing search fits every title.
 */
function fits({ title }: Row, search = ''): boolean {
  return title.toLowerCase().includes(search.toLowerCase());
}

function translatedTitle({ id, settings }: Template, language: string) {
  return { id, title: translateText(settings.title, language) };
}

function hide<T extends Template | Fill>(record: T, { body, person }: FastifyRequest): T {
  const { is_hidden } = body as { is_hidden?: unknown };
  if (typeof is_hidden !== 'boolean') {
    refuse(400);
  }
  // The body names the wanted state, so sending the same request twice has no further effect.
  record.hiddenFor[is_hidden ? 'add' : 'delete'](person.id);
  return record;
}
