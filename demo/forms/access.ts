/*
 * Decides who may edit, fill and read forms, and finds the template, page or fill that a route
 * names. findPage and findFill go through findTemplate, so an unknown or barred template ends the
 * request before its parts are looked at. An unknown id gives 404, a missing right 403. The right
 * to a fill is checked apart from the right to its template.
 */
import type { FastifyRequest } from 'fastify';

import type { Installation } from '../frame/installation.ts';
import { refuse } from '../frame/refuse.ts';
import { idOf } from '../frame/requests.ts';
import { createChannels, isReceiver } from '../news/channels.ts';
import type { Person } from '../people.ts';
import { type Fill, placesOf } from './fill.ts';
import { formsOf } from './state.ts';
import type { Page, Template } from './template.ts';

export function canEdit({ owner, settings }: Template, person: Person): boolean {
  return (
    owner === person ||
    person.role === 'admin' ||
    settings.permission_edit_users.includes(person.id)
  );
}

/**
 * An unpublished template can be filled by nobody, not even its owner. The tests are functions so
 * that only the one for the chosen option runs, and the channels are built only when they matter.
 */
export function canFill({ is_published, settings }: Template, person: Person): boolean {
  const named = [settings.permission_fill_channel, ...settings.permission_fill_channels_additional];
  const isAmong = {
    all: () => true,
    users: () => settings.permission_fill_users.includes(person.id),
    channels: () =>
      createChannels().some((channel) => named.includes(channel.id) && isReceiver(channel, person)),
  };
  return is_published && isAmong[settings.permission_fill_option]();
}

export function canList(template: Template, person: Person): boolean {
  return canEdit(template, person) || canFill(template, person);
}

export function canRead(fill: Fill, person: Person): boolean {
  return fill.owner === person || placesOf(fill, person).length > 0;
}

/** The template of `:form`, for those who find it in their list or have to do with a fill of it. */
export function findTemplate(request: FastifyRequest): Template {
  const { installation, person } = request;
  const id = idOf(request, 'form');
  const template = formsOf(installation).templates.find((other) => other.id === id) ?? refuse(404);
  // Whoever has to do with a fill still gets the template after losing the right to fill it, for
  // example once it is no longer published. The fills are searched only if canList says no.
  return canList(template, person) || hasFill(installation, template, person)
    ? template
    : refuse(403);
}

/** The page of `:page`. */
export function findPage(request: FastifyRequest): Page {
  // Only the pages of this template are searched, so the id of another template's page gives 404.
  return findTemplate(request).pages.find(({ id }) => id === idOf(request, 'page')) ?? refuse(404);
}

/** The fill of `:fill`. */
export function findFill(request: FastifyRequest): Fill {
  // Reaching the template isn't enough: a person who may fill it still gets 403 for a fill that
  // canRead denies them.
  const fills = formsOf(request.installation).fillsOf(findTemplate(request));
  const fill = fills.find(({ id }) => id === idOf(request, 'fill')) ?? refuse(404);
  return canRead(fill, request.person) ? fill : refuse(403);
}

function hasFill(installation: Installation, template: Template, person: Person): boolean {
  return formsOf(installation)
    .fillsOf(template)
    .some((fill) => canRead(fill, person));
}
