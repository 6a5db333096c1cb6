/*
 * Serves the resources, each of which has a timeline that carries its name, colour, owner and
 * rights. The form is therefore read in two halves, one for the timeline and one for the
 * resource's own content. Changes are written into the existing objects after the whole form has
 * been read, so a refused form alters neither. Lists show what the person's visible timelines
 * allow, and changes to a resource need ADMIN on its timeline.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { readUpload, type Upload } from '../../frame/uploads.ts';
import { ADMIN, type Resource } from '../model.ts';
import { showResource } from '../records.ts';
import { forbidden, refuseField } from '../refusals.ts';
import { timelineOf } from '../state.ts';
import { findResource, visibleTimelines } from './find.ts';
import { readImages, readJson } from './form.ts';
import { readTimelineFields, replaceRoles } from './timeline-form.ts';

/**
 * Hours run from 00 to 23 and the seconds may be left out: "08:30" passes, "8:30" and "24:00"
 * don't.
 */
const TIME = /^([01]\d|2[0-3]):[0-5]\d(:[0-5]\d)?$/;

export async function resourceRoutes(api: FastifyInstance): Promise<void> {
  api.get('/resources/', async (request) => {
    const visible = visibleTimelines(request);
    const { resources } = timelineOf(request.installation);
    return resources.filter(({ timeline }) => visible.includes(timeline)).map(showResource);
  });

  api.get('/resources/:id/', async (request) => showResource(findResource(request)));

  api.get(
    '/resources/:id/role_connections_list/',
    async (request) => findResource(request).timeline.roles,
  );

  api.post('/resources/', async (request, reply) => {
    const { installation, person } = request;
    // There is no timeline yet to have a role on, so the person's own role decides.
    if (person.role !== 'admin') {
      forbidden();
    }
    const { timeline, content } = await readForm(request);
    const resource = timelineOf(installation).addResource({ ...timeline, owner: person }, content);
    return reply.code(201).send(showResource(resource));
  });

  api.put('/resources/:id/', async (request) => {
    const resource = findResource(request, ADMIN);
    const { timeline, content } = await readForm(request, resource);
    // The timeline is changed in place, since other code compares timelines by identity, such as
    // the search for a timeline's resource and the filter for visible ones.
    Object.assign(resource.timeline, timeline);
    return showResource(Object.assign(resource, content));
  });

  api.delete('/resources/:id/', async (request, reply) => {
    timelineOf(request.installation).deleteTimeline(findResource(request, ADMIN).timeline);
    return reply.code(204).send();
  });

  api.post('/resources/:id/role_connections/', async (request) =>
    replaceRoles(request, findResource(request, ADMIN).timeline),
  );
}

/**
 * Without a previous resource, as when one is created, there are no earlier pictures to keep.
 */
async function readForm(request: FastifyRequest, previous?: Resource) {
  const upload = await readUpload(request);
  return {
    timeline: readTimelineFields(request, upload.fields, previous?.timeline),
    content: {
      description: upload.fields.description ?? '',
      weekly_availabilities: readWeekly(upload),
      datetime_availabilities: readDated(upload),
      images: readImages(request.installation, upload, previous?.images),
    },
  };
}

function readWeekly(upload: Upload): Resource['weekly_availabilities'] {
  const field = 'weekly_availabilities';
  return readJson<Resource[typeof field]>(upload, field, []).map(({ day, ...times }) => {
    // Seconds are filled in, so "08:30" becomes "08:30:00". A missing time fails the pattern and
    // is refused.
    const [start = '', end = ''] = [times.start, times.end].map((time) =>
      TIME.test(time) ? time.padEnd(8, ':00') : refuseField(field, 'invalid'),
    );
    if (!Number.isInteger(day) || day < 0 || day > 6) {
      refuseField(field, 'invalid');
    }
    // Comparing as text works because both times now have the same eight-character form. Equal
    // times are refused, and so is a range past midnight such as 22:00 to 02:00, which takes two
    // entries on neighbouring days.
    return start < end ? { day, start, end } : refuseField(field, 'start_must_be_before_end');
  });
}

function readDated(upload: Upload): Resource['datetime_availabilities'] {
  const field = 'datetime_availabilities';
  // An unreadable date parses to NaN, which makes the comparison false, so it is refused like a
  // wrong order. The dates are kept as the text that was sent and parsed again at booking.
  return readJson<Resource[typeof field]>(upload, field, []).map(({ start, end }) =>
    Date.parse(start) < Date.parse(end)
      ? { start, end }
      : refuseField(field, 'start_must_be_before_end'),
  );
}
