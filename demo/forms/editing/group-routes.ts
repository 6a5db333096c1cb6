/*
 * Adds, replaces and deletes the process groups of a template that may still change. Review groups
 * form an ordered list, while there is at most one receive group, kept in a field of its own.
 * readGroup turns the body into a full group and swaps user ids for people; the template is
 * changed only after that has worked. Replacing and deleting share replaceGroup, with null for a
 * deletion.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { idOf } from '../../frame/requests.ts';
import { groupRecord } from '../records.ts';
import { type Group, groupsOf, type Member, type Template } from '../template.ts';
import { findEditableTemplate, readFlag, readList, readText } from './checks.ts';

/**
 * A member comes with the id of a user in place of the person. The group's own id is left out, as
 * the server sets it.
 */
interface GivenGroup extends Omit<Group, 'id' | 'members'> {
  readonly process_users: readonly (Omit<Member, 'person'> & { readonly user: number })[];
}

const NOBODY = { non_field_errors: ['no_process_user'] };

/** The review steps of a template, and those who receive its fills. */
export async function groupRoutes(api: FastifyInstance): Promise<void> {
  api.post('/forms/:form/process_groups/', async (request, reply) => {
    const template = findEditableTemplate(request);
    const group = readGroup(request, request.installation.nextId());
    if (isEmpty(group)) {
      return reply.code(400).send(NOBODY);
    }
    if (group.group_type === 'review') {
      template.reviewGroups.push(group);
    } else {
      // A second receive group is refused rather than put in place of the first, which has to be
      // changed or deleted by its own id.
      template.receiveGroup = template.receiveGroup ? refuse(400) : group;
    }
    return groupRecord(group);
  });

  api.put('/forms/:form/process_groups/:group/', async (request, reply) => {
    const template = findEditableTemplate(request);
    const former = findGroup(template, request);
    // The new group takes over the id, so the same address still finds it afterwards.
    const group = readGroup(request, former.id);
    // The two types are kept in different places, and replaceGroup puts the new group where the
    // former one was. A changed type would leave a review group in the receive field, or the other
    // way round.
    if (group.group_type !== former.group_type) {
      refuse(400);
    }
    if (isEmpty(group)) {
      return reply.code(400).send(NOBODY);
    }
    replaceGroup(template, former, group);
    return groupRecord(group);
  });

  api.delete('/forms/:form/process_groups/:group/', async (request, reply) => {
    const template = findEditableTemplate(request);
    replaceGroup(template, findGroup(template, request), null);
    return reply.code(204).send();
  });
}

function findGroup(template: Template, request: FastifyRequest): Group {
  return groupsOf(template).find(({ id }) => id === idOf(request, 'group')) ?? refuse(404);
}

/**
 * Compares objects, not ids, so the former group must come from the template itself, as findGroup
 * gives it.
 */
function replaceGroup(template: Template, former: Group, group: Group | null): void {
  if (former === template.receiveGroup) {
    template.receiveGroup = group;
  } else {
    // flatMap swaps or drops in one pass and keeps the order of the steps: from A, B, C, replacing
    // B with D gives A, D, C, and null gives A, C, since an empty array adds nothing.
    template.reviewGroups = template.reviewGroups.flatMap((other) =>
      other === former ? (group ?? []) : other,
    );
  }
}

/**
 * A group without members is still fine if custom_user_choose_option is 1 or 2.
 */
function isEmpty({ members, custom_user_choose_option }: Group): boolean {
  return !members.length && !custom_user_choose_option;
}

function readGroup({ body, installation }: FastifyRequest, id: number): Group {
  // The cast checks nothing. The fields are tested one by one below, and the first bad one ends
  // the request.
  const given = body as GivenGroup;
  const { custom_user_choose_option, group_type } = given;
  if (
    ![0, 1, 2].includes(custom_user_choose_option) ||
    !['review', 'receive'].includes(group_type)
  ) {
    refuse(400);
  }
  // Members keep the order in which they were sent. One unknown user refuses the whole group.
  return {
    id,
    title: readText(given.title),
    group_type,
    custom_user_choose_option,
    is_custom_user_choose_push_enabled: readFlag(given.is_custom_user_choose_push_enabled),
    is_custom_user_choose_mail_enabled: readFlag(given.is_custom_user_choose_mail_enabled),
    members: readList(given.process_users).map((member) => ({
      person: installation.people.find((person) => person.id === member.user) ?? refuse(400),
      is_push_enabled: readFlag(member.is_push_enabled),
      is_mail_enabled: readFlag(member.is_mail_enabled),
    })),
  };
}
