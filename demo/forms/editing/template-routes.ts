/*
 * Creates, changes, publishes, copies and deletes form templates. A handler first checks who is
 * asking or looks the template up, then changes the form state of the installation, and apart from
 * deletion answers with templateFor, so the client gets the template as it stands after the
 * change. Creating and changing share readSettings, which checks the whole body before anything is
 * stored. Creating and duplicating share checkMayCreate, which has to run first because no
 * template of the person's own exists yet to check against.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { createChannels } from '../../news/channels.ts';
import { findTemplate } from '../access.ts';
import { templateFor } from '../records.ts';
import { formsOf } from '../state.ts';
import type { Template, TemplateSettings } from '../template.ts';
import { findEditableTemplate, findOwnTemplate, readFlag, readList, readText } from './checks.ts';

const FILL_OPTIONS = ['all', 'channels', 'users'];

/** The life of a template: its settings, its publication, its copies and its end. */
export async function templateRoutes(api: FastifyInstance): Promise<void> {
  api.post('/forms/', async (request) => {
    checkMayCreate(request);
    const forms = formsOf(request.installation);
    return templateFor(forms.addTemplate(request.person, readSettings(request)), request);
  });

  api.put('/forms/:form/', async (request) => {
    const template = findOwnTemplate(request);
    const settings = readSettings(request);
    const isRenamed = settings.title !== template.settings.title;
    // A new title needs a template that still counts as editable, while the other settings may
    // change at any time. The check comes before the assignment, so a refused rename leaves the
    // old settings whole.
    if (isRenamed && !formsOf(request.installation).isEditable(template)) {
      refuse(400);
    }
    template.settings = settings;
    return templateFor(template, request);
  });

  api.delete('/forms/:form/', async (request, reply) => {
    const template = findEditableTemplate(request);
    const forms = formsOf(request.installation);
    // The template is matched by identity, and the list is replaced by a new array, so a reference
    // to the old array taken earlier still holds the template.
    forms.templates = forms.templates.filter((other) => other !== template);
    return reply.code(204).send();
  });

  api.post('/forms/:form/publish/', async (request, reply) => {
    const template = findOwnTemplate(request);
    // Both conditions are collected before answering, so a template that lacks a receiver and
    // content gets both codes at once. Pages without items don't count as content: three empty
    // pages still give 'no_content_item'.
    const errors = [
      ...(template.receiveGroup ? [] : ['no_receiver_group']),
      ...(template.pages.some(({ items }) => items.length) ? [] : ['no_content_item']),
    ];
    if (errors.length) {
      return reply.code(400).send({ errors });
    }
    template.is_published = true;
    return templateFor(template, request);
  });

  api.post('/forms/:form/unpublish/', async (request) => {
    const template = findOwnTemplate(request);
    template.is_published = false;
    return templateFor(template, request);
  });

  api.post('/forms/:form/fills_delete/', async (request) => {
    const template = findOwnTemplate(request);
    formsOf(request.installation).deleteFillsOf(template);
    return templateFor(template, request);
  });

  api.post('/forms/:form/duplicate/', async (request) => {
    checkMayCreate(request);
    return templateFor(duplicate(findTemplate(request), request), request);
  });
}

function checkMayCreate({ person }: FastifyRequest): void {
  if (person.role === 'member') {
    refuse(403);
  }
}

function readSettings({ body, installation }: FastifyRequest): TemplateSettings {
  const given = body as Omit<TemplateSettings, 'permission_fill_channel'> & {
    readonly permission_fill_channel: number | string | null;
  };
  // Builds a checker for one kind of record that hands a known id back and ends the request with
  // 400 for an unknown one. The comparison is strict, so with the ids 3 and 5 the number 5 passes,
  // but 7 and the text '5' don't.
  const idIn = (records: readonly { readonly id: number }[]) => (id: number) =>
    records.some((record) => record.id === id) ? id : refuse(400);
  const [personId, channelId] = [idIn(installation.people), idIn(createChannels())];
  const { permission_fill_channel: channel, permission_fill_option: option } = given;
  // Trimming serves the check alone: a title of mere spaces is refused, while an accepted one is
  // stored with its spaces.
  if (!readText(given.title).trim() || !FILL_OPTIONS.includes(option)) {
    refuse(400);
  }
  // The single channel may come as a number or as text, hence Number: '12' is looked up as 12. A
  // null becomes null without a lookup.
  return {
    title: given.title,
    permission_edit_users: readList(given.permission_edit_users).map(personId),
    permission_fill_option: option,
    permission_fill_channel: channel ? channelId(Number(channel)) : null,
    permission_fill_channels_additional: readList(given.permission_fill_channels_additional).map(
      channelId,
    ),
    permission_fill_users: readList(given.permission_fill_users).map(personId),
    is_ability_comment: readFlag(given.is_ability_comment),
  };
}

/**
 * Pages, items and groups get new ids, so that a later change by id can't hit the source. The
 * spread in copy is shallow: a group's members list is the same array in the source and in the
 * copied record.
 */
function duplicate(template: Template, { installation, person }: FastifyRequest): Template {
  const copy = <T extends { readonly id: number }>(record: T) => ({
    ...record,
    id: installation.nextId(),
  });
  const { pages, receiveGroup, reviewGroups, settings } = template;
  // The copy belongs to the asker, not to the source's owner. Cutting at 240 characters leaves
  // room for the suffix of 8, so a title of 300 characters ends up with 248.
  return formsOf(installation).addTemplate(
    person,
    { ...settings, title: `${settings.title.slice(0, 240)} (Kopie)` },
    {
      pages: pages.map((page) => ({ ...copy(page), items: page.items.map(copy) })),
      reviewGroups: reviewGroups.map(copy),
      receiveGroup: receiveGroup && copy(receiveGroup),
    },
  );
}
