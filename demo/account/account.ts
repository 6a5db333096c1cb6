/*
 * Serves the signed-in person's own account: reading it and changing password, email address and
 * picture. The handlers change the shared `person` object in place, so a later request sees the
 * new values at once. `checkPasswords` judges the whole form before the password route writes
 * anything. `is_ever_logged_in` links this to recovery: it decides whether the current password is
 * asked for and whether sessions end.
 */
import type { FastifyInstance } from 'fastify';

import { readPicture } from '../attachments/images.ts';
import { problems } from '../frame/refuse.ts';
import type { Person } from '../people.ts';
import { forgetMailedPassword, hasEmail } from './recovery.ts';

interface PasswordForm {
  readonly password?: string;
  readonly password_confirmation?: string;
  /** Left out at the first login. */
  readonly password_current?: string;
}

/**
 * The order matters, because the first broken rule is the one reported: `abc` passes the first and
 * fails the second, giving `password_no_upper`. The `u` flag is needed for the `\p` classes, which
 * also cover letters such as ä.
 */
const PASSWORD_RULES: readonly (readonly [RegExp, string])[] = [
  [/\p{Ll}/u, 'password_no_lower'],
  [/\p{Lu}/u, 'password_no_upper'],
  [/\d/, 'password_no_number'],
  [/[^\p{L}\d\s]/u, 'password_no_symbol'],
];

/** The person as they see themselves. */
export function accountOf(person: Person) {
  const { role } = person;
  const isMember = role === 'member';
  // The spread must come first: the two `undefined` keys after it keep password and absences out
  // of the JSON reply.
  return {
    ...person,
    password: undefined,
    absences: undefined,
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

/** What is wrong with the form, by its fields. */
function checkPasswords(person: Person, form: PasswordForm): Readonly<Record<string, string>> {
  const fields = ['password', 'password_confirmation'] as const;
  // Somebody who signed in with a mailed password counts as never logged in, since
  // `acceptMailedPassword` resets the flag, and so isn't asked for the password they forgot.
  const needed = person.is_ever_logged_in ? ([...fields, 'password_current'] as const) : fields;
  const missing = needed.filter((field) => !form[field]);
  if (missing.length) {
    return Object.fromEntries(
      missing.map((field) => [field, form[field] === undefined ? 'required' : 'blank']),
    );
  }
  if (person.is_ever_logged_in && form.password_current !== person.password) {
    return { password_current: 'password_mismatch' };
  }
  if (form.password !== form.password_confirmation) {
    return { non_field_errors: 'password_mismatch' };
  }
  if (form.password === person.password) {
    return { password: 'duplicate' };
  }
  // One code is returned at most; an empty object means that the form is fine.
  const broken = PASSWORD_RULES.find(([rule]) => !rule.test(form.password ?? ''));
  return broken ? { password: broken[1] } : {};
}

export async function accountRoutes(api: FastifyInstance): Promise<void> {
  api.get('/whoami/', { config: { isOpenBeforeAgreement: true } }, ({ person }) =>
    accountOf(person),
  );

  api.put<{ Body: PasswordForm }>('/whoami/set_password/', (request, reply) => {
    const { body, installation, person } = request;
    const codes = checkPasswords(person, body);
    if (Object.keys(codes).length) {
      return reply.code(400).send(problems(codes));
    }
    // The check above has refused an empty or absent password, so the fallback merely satisfies
    // the type.
    person.password = body.password ?? '';
    person.isPasswordExpired = false;
    forgetMailedPassword(person);
    // This has to be read before the flag is set below; otherwise choosing the first password
    // would end the sessions too.
    if (person.is_ever_logged_in) {
      installation.endSessions(person);
    }
    // What the first login asks for after the password may be left out.
    person.is_ever_logged_in = true;
    return {};
  });

  api.put<{ Body: { readonly email: string } }>('/whoami/set_email/', (request, reply) => {
    const { body, installation, person } = request;
    const email = body.email.trim();
    // The person is left out of the search, so that they can send their own address again
    // unchanged.
    const isTaken = installation.people.some((other) => other !== person && hasEmail(other, email));
    if (email && (isTaken || !/^\S+@\S+\.\S+$/.test(email))) {
      return reply.code(400).send(problems({ email: isTaken ? 'unique' : 'invalid' }));
    }
    // An empty address passes the check above and is stored as `null`, which `hasEmail` never
    // matches.
    person.email = email || null;
    return {};
  });

  api.put('/whoami/set_profile_image_file/', async (request) => {
    const { installation, person } = request;
    const address = installation.keepFile(await readPicture(request));
    person.profile_image_url = address;
    person.detail_profile_image_url = address;
    return accountOf(person);
  });
}
