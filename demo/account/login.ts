/*
 * Checks user name and password against one company's people and signs the person in. `checkLogin`
 * returns either the person or a refusal, which callers tell apart by the `error` key; the hub
 * uses it too.
 */
import type { FastifyInstance } from 'fastify';

import type { Installation } from '../frame/installation.ts';
import type { Person } from '../people.ts';
import { acceptMailedPassword } from './recovery.ts';

export interface LoginForm {
  readonly username: string;
  readonly password: string;
  readonly client_id?: string;
}

interface Refusal {
  readonly error: 'invalid_grant' | 'expired_password';
}

/** The person, when name and password are right and still hold. */
export function checkLogin(installation: Installation, form: LoginForm): Person | Refusal {
  const person = installation.people.find(({ username }) => username === form.username);
  // The mailed password is tried first, so it works even when the person's own one has expired.
  if (person && acceptMailedPassword(person, form.password)) {
    return person;
  }
  // An unknown name leaves `person` undefined and ends here as well, with the same error as a
  // wrong password.
  if (person?.password !== form.password) {
    return { error: 'invalid_grant' };
  }
  return person.isPasswordExpired ? { error: 'expired_password' } : person;
}

export function readForms(server: FastifyInstance): void {
  // Fastify has no parser of its own for this content type. A field that is sent twice keeps its
  // last value.
  server.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string' },
    (_request, body, done) => done(null, Object.fromEntries(new URLSearchParams(String(body)))),
  );
}

export async function loginRoutes(server: FastifyInstance): Promise<void> {
  readForms(server);
  server.post<{ Body: LoginForm }>('/oauth/token/', ({ installation, body }, reply) => {
    const person = checkLogin(installation, body);
    return 'error' in person ? reply.code(400).send(person) : installation.logIn(person);
  });
}
