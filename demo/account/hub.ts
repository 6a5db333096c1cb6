/*
 * Finds the companies that a user name or email address belongs to, then hands login or recovery
 * over to the right one. `companiesWith` does the search for all routes and yields ids with names.
 * When several companies fit and none was chosen, the reply lists them, and the client asks again
 * with a `client_id`. The actual password check and the mailing are shared with the companies' own
 * routes through `checkLogin` and `recover`.
 */
import type { FastifyInstance } from 'fastify';

import type { Installation } from '../frame/installation.ts';
import type { Person } from '../people.ts';
import { checkLogin, type LoginForm, readForms } from './login.ts';
import { hasEmail, RECOVERIES, recover, type RecoveryForm } from './recovery.ts';

/** The central login, which knows in which companies a user name or address exists. */
export function hubRoutes(
  names: readonly string[],
  installations: () => readonly Installation[],
): (server: FastifyInstance) => Promise<void> {
  // Everybody of the cast works in both companies, the others only in the first.
  const companiesWith = (isMeant: (person: Person) => boolean) =>
    names
      .map((name, index) => ({ id: index + 1, name }))
      .filter(({ id }) => {
        // Company ids start at 1 and list positions at 0, so company 2 reads entry 1. There, a
        // person with id 5 counts and one with id 6 doesn't. A name without an installation simply
        // has no people.
        const people = installations()[id - 1]?.people ?? [];
        return people.some((person) => isMeant(person) && (id === 1 || person.id <= 5));
      });
  const companiesOf = (username: string) => companiesWith((person) => person.username === username);

  return async (server) => {
    readForms(server);

    server.get<{ Querystring: { username: string } }>(
      '/hub/check_username/',
      ({ query }, reply) => {
        const companies = companiesOf(query.username);
        if (!companies.length) {
          return reply.code(404).send({});
        }
        const is_choose_required = companies.length > 1;
        return { is_choose_required, client_choice: is_choose_required ? companies : null };
      },
    );

    server.post<{ Body: LoginForm }>('/hub/login/', ({ body, host, protocol }, reply) => {
      const companies = companiesOf(body.username);
      // Form fields arrive as text, hence the comparison as strings; the recovery routes below
      // take JSON and compare numbers.
      const chosen = body.client_id
        ? companies.filter(({ id }) => String(id) === body.client_id)
        : companies;
      if (chosen.length > 1) {
        return reply.code(206).send({ client_choice: chosen });
      }
      // With no company left, `installation` stays undefined, and an unknown user name gets the
      // same error as a wrong password.
      const [company] = chosen;
      const installation = company && installations()[company.id - 1];
      if (!installation) {
        return reply.code(400).send({ error: 'invalid_grant' });
      }
      const person = checkLogin(installation, body);
      return 'error' in person
        ? reply.code(400).send(person)
        : {
            token: installation.logIn(person),
            client_host: `${protocol}://${host}/companies/${company.id}/api`,
            client_id: company.id,
          };
    });

    for (const [name, recovery] of Object.entries(RECOVERIES)) {
      server.post<{ Body: RecoveryForm }>(`/hub/${name}/`, ({ body }, reply) => {
        const { client_id, email } = body;
        const companies = companiesWith((person) => hasEmail(person, email));
        // Anything in `others` means that the address fits several companies and the client has
        // yet to choose, so no mail is sent.
        const [company, ...others] = client_id
          ? companies.filter(({ id }) => id === client_id)
          : companies;
        // An address that nobody knows is refused by any company.
        const installation = installations()[(company?.id ?? 1) - 1] as Installation;
        return others.length
          ? { client_choice: companies }
          : recover(recovery, installation, email, reply);
      });
    }
  };
}
