/*
 * Serves a single person by id, looked up in the installation's people and turned into the fields
 * that colleagues get; an unknown or non-numeric id gives 404 with an empty object.
 */
import type { FastifyInstance } from 'fastify';

import { DEPARTMENTS, LOCATIONS, type Person } from './people.ts';

/** The person as colleagues see them. */
export function contactOf(person: Person) {
  const { id, updated_at, first_name, last_name, shortcut, position, slogan } = person;
  // Departments and locations are numbered from 1, so department 1 reads DEPARTMENTS[0]. Absence,
  // hiding and deletion are fixed values here, not taken from the person.
  return {
    id,
    updated_at,
    first_name,
    last_name,
    shortcut,
    position,
    slogan,
    department: DEPARTMENTS[person.department - 1],
    location: LOCATIONS[person.location - 1],
    language: person.language,
    is_absent: false,
    absence_messages: [],
    is_hidden: false,
    is_deleted: false,
    profile_image_url: person.profile_image_url,
    detail_profile_image_url: person.detail_profile_image_url,
    phone: person.phone,
    phone_mobile: person.phone_mobile,
    email: person.is_email_shown ? person.email : '',
    birthday: person.birthday,
    is_birthday_shown: person.is_birthday_shown,
  };
}

export async function contactRoutes(api: FastifyInstance): Promise<void> {
  api.get<{ Params: { id: string } }>('/users/contacts/:id/', ({ installation, params }, reply) => {
    const person = installation.people.find(({ id }) => id === Number(params.id));
    return person ? contactOf(person) : reply.code(404).send({});
  });
}
