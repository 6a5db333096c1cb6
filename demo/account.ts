/*
 * Answers a person's question about themselves with their record, extended by what their role
 * allows them to create.
 */
import type { FastifyInstance } from 'fastify';

import type { Person } from './people.ts';

/** The person as they see themselves. */
function accountOf(person: Person) {
  const { role } = person;
  const isMember = role === 'member';
  // The keys after the spread override the person's own, so the `undefined` password drops out of
  // the JSON reply.
  return {
    ...person,
    password: undefined,
    is_admin: role === 'admin',
    is_report_content_option: true,
    module_infos: {
      appreciation: { can_create: true },
      poll: { can_create: !isMember },
      forms: { can_create: !isMember },
      timeline: { timeline_can_create: !isMember, resource_can_create: role === 'admin' },
    },
  };
}

export async function accountRoutes(api: FastifyInstance): Promise<void> {
  api.get('/whoami/', ({ person }) => accountOf(person));
}
