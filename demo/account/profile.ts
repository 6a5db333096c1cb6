/*
 * Lets people edit their own profile and their absences. The profile form is checked completely
 * before the first field is written, so a refused form changes nothing. It replaces the whole
 * profile: fields that are left out are cleared, not kept. Absences live in a list on the person
 * that is replaced with each change and kept sorted by start.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { problems, refuse } from '../frame/refuse.ts';
import { now } from '../frame/time.ts';
import { readUpload } from '../frame/uploads.ts';
import type { Absence } from '../people.ts';
import { accountOf } from './account.ts';

const TEXTS = ['slogan', 'phone', 'phone_mobile'] as const;
const OPTIONAL_TEXTS = ['language_automated_translation', 'email', 'birthday'] as const;
const SWITCHES = [
  'notification_push_enabled',
  'notification_email_enabled',
  'is_birthday_shown',
  'is_email_shown',
] as const;

interface AbsenceRoute {
  readonly Params: { readonly id?: string };
  readonly Body: Partial<Omit<Absence, 'message'>> & { readonly message?: string | null };
}

export async function profileRoutes(api: FastifyInstance): Promise<void> {
  api.put('/whoami/', async (request, reply) => {
    const { installation, person } = request;
    const { fields, files } = await readUpload(request);
    if (!['de', 'en', 'fr', 'it'].includes(fields.language ?? '')) {
      return reply.code(400).send(problems({ language: 'invalid_choice' }));
    }
    if (fields.email && !/^\S+@\S+\.\S+$/.test(fields.email)) {
      return reply.code(400).send(problems({ email: 'invalid' }));
    }
    person.language = fields.language as string;
    // These three are stored as empty text when absent, whereas the optional ones below become
    // `null`.
    TEXTS.forEach((name) => (person[name] = fields[name] ?? ''));
    OPTIONAL_TEXTS.forEach((name) => (person[name] = fields[name] || null));
    // Form values are text, so anything but `true`, including an absent field, switches the
    // setting off.
    SWITCHES.forEach((name) => (person[name] = fields[name] === 'true'));
    const picture = files.find(({ field }) => field === 'profile_image');
    // A new picture wins over the wish to remove the old one. With neither, both addresses stay as
    // they are.
    if (picture || fields.profile_image_remove === '1') {
      person.profile_image_url = picture ? installation.keepFile(picture) : '';
      person.detail_profile_image_url = person.profile_image_url;
    }
    person.updated_at = now();
    return accountOf(person);
  });

  api.get('/whoami/absences/', async ({ person }) => person.absences);

  // Creating and changing share one handler; they differ in where the id comes from.
  for (const [method, url] of [
    ['POST', '/whoami/absences/'],
    ['PUT', '/whoami/absences/:id/'],
  ] as const) {
    api.route<AbsenceRoute>({
      method,
      url,
      handler: async (request, reply) => {
        const { body, installation, person } = request;
        const { start, end = null, message } = body;
        // An absence without an end is allowed, but an end equal to the start is refused. Both
        // problems are reported under `start`.
        if (!start || (end && Date.parse(end) <= Date.parse(start))) {
          return reply.code(400).send(problems({ start: start ? 'invalid' : 'required' }));
        }
        // For PUT, an unknown id is refused here, before the list is touched.
        const id = method === 'PUT' ? findAbsence(request).id : installation.nextId();
        const absence = { id, start, end, message: message ?? '' };
        // Filtering by id removes the old version on PUT and nothing on POST. The starts are
        // compared as text, which gives the order in time as long as they share one ISO format.
        person.absences = [...person.absences.filter((other) => other.id !== id), absence].sort(
          (first, second) => first.start.localeCompare(second.start),
        );
        return absence;
      },
    });
  }

  api.delete<AbsenceRoute>('/whoami/absences/:id/', async (request, reply) => {
    const absence = findAbsence(request);
    request.person.absences = request.person.absences.filter((other) => other !== absence);
    return reply.code(204).send();
  });
}

function findAbsence({ params, person }: FastifyRequest<AbsenceRoute>): Absence {
  // An id that isn't a number becomes `NaN`, equals nothing and ends in the 404. The search covers
  // the person's own absences alone.
  return person.absences.find(({ id }) => id === Number(params.id)) ?? refuse(404);
}
