/*
 * Turns stored templates and fills into the plain records that the routes send, as seen by the
 * person who asks. The row functions give the short form for lists; templateFor and fillFor spread
 * that row and add the details, so a field added to a row shows up in both. Person objects are
 * replaced by summaries on the way out. Everything is computed at the call, so a route has to make
 * its changes first.
 */
import type { FastifyRequest } from 'fastify';

import { summaryOf } from '../contacts/contacts.ts';
import { commentFor } from '../news/records.ts';
import type { Person } from '../people.ts';
import { canEdit } from './access.ts';
import { type Fill, incompletenessOf, isTurnOf, placesOf } from './fill.ts';
import { formsOf } from './state.ts';
import type { Group, Member, Template } from './template.ts';

type Asker = Pick<FastifyRequest, 'installation' | 'person'>;

/**
 * The type is derived from this list, which also drives the badge counts and the check of the
 * category in a query. A new entry needs a case in isWaiting and in the list routes' isListed.
 */
export const CATEGORIES = ['owned', 'reviewed', 'received'] as const;
export type Category = (typeof CATEGORIES)[number];

/**
 * Takes the place of a summary where the person is null, so clients still get an object with an
 * id.
 */
const FORMER_COLLEAGUE = { id: 999, first_name: null, last_name: null, is_deleted: true };

export function templateRowFor(template: Template, person: Person) {
  const { id, created_at, is_published, settings } = template;
  return {
    id,
    title: settings.title,
    created_at,
    is_published,
    is_hidden: template.hiddenFor.has(person.id),
    owner_info: infoOf(template.owner),
    permission_fill_channel: settings.permission_fill_channel,
    permission_fill_channels_additional: settings.permission_fill_channels_additional,
    is_edit_permission: canEdit(template, person),
    is_exportable: canEdit(template, person),
  };
}

/**
 * The row is spread after the settings and wins where both have a key, such as the title. Both
 * read the same settings, so the values agree.
 */
export function templateFor(template: Template, { installation, person }: Asker) {
  const forms = formsOf(installation);
  return {
    ...template.settings,
    ...templateRowFor(template, person),
    is_editable: forms.isEditable(template),
    is_deleteable: forms.isEditable(template),
    pages: template.pages.map(({ id }) => id),
    process_groups: template.reviewGroups.map(groupRecord),
    process_receive_group: template.receiveGroup && groupRecord(template.receiveGroup),
    fills: forms.fillsOf(template).map(({ id }) => id),
  };
}

/**
 * The members are taken out before the spread, so the raw person objects don't slip into the
 * record.
 */
export function groupRecord({ members, ...group }: Group) {
  return { ...group, process_users: members.map(memberRecord) };
}

/** Whether the fill waits for the person in that list. */
export function isWaiting(fill: Fill, person: Person, category: Category): boolean {
  // The received case also asks for the state because toggleProcessed leaves the active group in
  // place: isTurnOf alone would keep the badge on a fill that is already processed.
  switch (category) {
    case 'owned':
      return fill.owner === person && fill.isOutcomeUnseen;
    case 'reviewed':
      return isTurnOf(fill, person, 'review');
    case 'received':
      return fill.state === 'approved' && isTurnOf(fill, person, 'receive');
  }
}

/**
 * A fill that waits for nobody gets undefined as is_badge, which JSON leaves out of list rows.
 */
export function fillRowFor(fill: Fill, person: Person) {
  const { id, state, created_at, submitted_at, template } = fill;
  return {
    id,
    form: template.id,
    title: template.settings.title,
    state,
    created_at,
    submitted_at,
    is_own: fill.owner === person,
    is_hidden: fill.hiddenFor.has(person.id),
    is_badge: CATEGORIES.some((category) => isWaiting(fill, person, category)) || undefined,
    owner_info: summaryOf(fill.owner),
    process_participations: placesOf(fill, person).map((group) => ({
      group: group.id,
      group_type: group.group_type,
      is_active: group === fill.activeGroup,
    })),
  };
}

export function fillFor(fill: Fill, request: FastifyRequest) {
  const row = fillRowFor(fill, request.person);
  // Here is_badge becomes a real boolean, unlike in the row. The answers are a Map, which JSON
  // would write as an empty object, so they are spread into a list. Filtering the comments makes a
  // new array, so reversing it leaves the stored order alone; replies are left out at this level.
  return {
    ...row,
    is_badge: !!row.is_badge,
    active_process_group: fill.activeGroup?.id ?? null,
    answers: [...fill.answers].map(([item, answer_values]) => ({ item, answer_values })),
    reviews: fill.reviews.map(withOwner),
    processed_infos: fill.processed ? [withOwner(fill.processed)] : [],
    custom_choose_process_data: choicesOf(fill),
    incompleteness: incompletenessOf(fill),
    comments: fill.comments
      .filter(({ parent_comment }) => !parent_comment)
      .reverse()
      .map((comment) => commentFor(fill, comment, request)),
    export_info: exportInfoOf(fill),
  };
}

export function choicesOf({ choices }: Fill) {
  return [...choices].map(([group, members]) => ({ group, users: members.map(memberRecord) }));
}

export function exportInfoOf({ state, pdf }: Fill) {
  // With asksLeft at 2 or 1 the export is open: no URL yet and no second export. At 0 the URL
  // appears and a new export is allowed. Without a PDF the export counts as not open.
  const is_export_open = !!pdf?.asksLeft;
  return {
    is_exportable: state !== 'draft' && !is_export_open,
    is_export_open,
    export_pdf_url: pdf && !is_export_open ? pdf.url : '',
  };
}

function memberRecord({ person, ...notices }: Member) {
  return { user: infoOf(person), ...notices };
}

/**
 * Serves reviews and the processed mark alike: the other fields pass through, and the person
 * becomes owner_info.
 */
function withOwner<T extends { readonly person: Person }>({ person, ...record }: T) {
  return { ...record, owner_info: summaryOf(person) };
}

function infoOf(person: Person | null) {
  return person ? summaryOf(person) : FORMER_COLLEAGUE;
}
