/*
 * Checks what a client sends about a timeline before it is stored. readTimelineFields returns
 * clean values and changes nothing, while replaceRoles writes the new list to the timeline itself.
 * Both refuse with the field's name and a code, and both hold the roles or the channel to what the
 * permission option demands.
 */
import type { FastifyRequest } from 'fastify';

import { isReceiver } from '../../news/channels.ts';
import { newsOf } from '../../news/state.ts';
import {
  ADMIN,
  type PermissionOption,
  READER,
  type RoleConnection,
  type Timeline,
  WRITER,
} from '../model.ts';
import { refuseField } from '../refusals.ts';

const NAME_LENGTH = 255;
const OPTIONS: readonly unknown[] = ['owner_exclusive', 'channel_related', 'user_related'];

export interface TimelineFields {
  readonly name?: string;
  readonly color?: string;
  readonly permission_option?: string;
  readonly permission_channel?: string | number | null;
}

/** What the forms of a timeline and of a resource have in common. */
export function readTimelineFields(
  request: FastifyRequest,
  fields: TimelineFields,
  previous?: Timeline,
) {
  // Trimmed first, so a name of spaces counts as blank and the length limit applies to what is
  // kept.
  const name = fields.name?.trim() ?? '';
  const { color = '', permission_option = 'owner_exclusive' } = fields;
  if (!name || name.length > NAME_LENGTH) {
    refuseField('name', name ? 'max_length' : 'blank');
  }
  if (!/^#[\da-f]{6}$/i.test(color)) {
    refuseField('color', 'invalid');
  }
  if (!OPTIONS.includes(permission_option)) {
    refuseField('permission_option', 'invalid_permission_option');
  }
  // Null, zero and text that is no number all become null; '7' becomes 7.
  const permission_channel = Number(fields.permission_channel) || null;
  // A channel is required with channel_related and forbidden with the other options.
  const isAllowed =
    permission_option === 'channel_related'
      ? mayShareWith(request, permission_channel, previous)
      : permission_channel === null;
  if (!isAllowed) {
    refuseField('permission_channel', 'invalid');
  }
  return {
    name,
    color,
    permission_channel,
    permission_option: permission_option as PermissionOption,
  };
}

/** Takes the request's list in the place of all former roles. */
export function replaceRoles(
  request: FastifyRequest,
  timeline: Timeline,
): readonly RoleConnection[] {
  const { body, installation } = request;
  if (!Array.isArray(body)) {
    refuseField('non_field_errors', 'not_a_list');
  }
  // The whole list is checked before the timeline is touched, so one bad entry leaves the former
  // roles in place. Just user and role are copied from the body.
  const roles = (body as RoleConnection[]).map(({ user, role }) => {
    if (
      ![READER, WRITER, ADMIN].includes(role) ||
      !installation.people.some(({ id }) => id === user)
    ) {
      refuseField('role_connections', 'invalid');
    }
    return { user, role };
  });
  if (!roles.length && timeline.permission_option === 'user_related') {
    refuseField('role_connections', 'missing_role_connections');
  }
  timeline.roles = roles;
  return roles;
}

function mayShareWith(
  { installation, person }: FastifyRequest,
  channelId: number | null,
  previous?: Timeline,
): boolean {
  const channel = newsOf(installation).channels.find(({ id }) => id === channelId);
  // The channel already set stays allowed for a person who doesn't receive it, as long as it
  // exists; otherwise they couldn't save other changes to the timeline.
  return !!channel && (isReceiver(channel, person) || channelId === previous?.permission_channel);
}
