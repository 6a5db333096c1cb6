import { randomInt } from 'node:crypto';

import type { FastifyInstance, FastifyReply } from 'fastify';

import type { Installation } from '../frame/installation.ts';
import { problems } from '../frame/refuse.ts';
import { PUBLIC } from '../frame/requests.ts';
import type { Person } from '../people.ts';

export interface RecoveryForm {
  readonly email: string;
  /** The company, once somebody who works in several has chosen one. */
  readonly client_id?: number;
}

/** Mails the person what they forgot, or names the problem. */
type Recovery = (installation: Installation, person: Person, email: string) => string | undefined;

const REPEAT_TIME = 10 * 60_000;

const mailedPasswords = new WeakMap<Person, { readonly password: string; readonly at: number }>();

/** What can be asked for, by the last part of the address. */
export const RECOVERIES: Readonly<Record<string, Recovery>> = {
  request_password_reset(installation, person, email) {
    const at = Date.now();
    if (at - (mailedPasswords.get(person)?.at ?? 0) < REPEAT_TIME) {
      return 'repeat_alert';
    }
    const password = String(randomInt(1e7, 1e8));
    mailedPasswords.set(person, { password, at });
    installation.sendMail(email, `Sign in with ${password}, then choose a new password.`);
    return undefined;
  },

  request_username(installation, { username }, email) {
    installation.sendMail(email, `Your user name is ${username}.`);
    return undefined;
  },
};

export function hasEmail({ email }: Person, sought: string): boolean {
  return email?.toLowerCase() === sought.toLowerCase();
}

export function recover(
  recovery: Recovery,
  installation: Installation,
  email: string,
  reply: FastifyReply,
): FastifyReply {
  const person = installation.people.find((other) => hasEmail(other, email));
  const unknown = email.includes('@') ? 'not_found' : 'invalid';
  const problem = person ? recovery(installation, person, email) : unknown;
  return problem ? reply.code(400).send(problems({ email: problem })) : reply.code(204).send();
}

/** The mailed password lets somebody in once more, to choose an own one as at the first login. */
export function acceptMailedPassword(person: Person, password: string): boolean {
  const isRight = mailedPasswords.get(person)?.password === password;
  if (isRight) {
    person.is_ever_logged_in = false;
  }
  return isRight;
}

export function forgetMailedPassword(person: Person): void {
  mailedPasswords.delete(person);
}

export async function recoveryRoutes(api: FastifyInstance): Promise<void> {
  for (const [name, recovery] of Object.entries(RECOVERIES)) {
    api.post<{ Body: RecoveryForm }>(`/whoami/${name}/`, PUBLIC, ({ installation, body }, reply) =>
      recover(recovery, installation, body.email, reply),
    );
  }
}
