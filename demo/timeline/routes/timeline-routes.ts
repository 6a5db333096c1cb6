/*
 * Serves the timelines: listing, showing, adding, changing and deleting them, their roles, and the
 * order in which a person wants to see them. Each route gets its timelines through findTimeline or
 * visibleTimelines, and asks for ADMIN where the timeline itself changes. Forms pass through
 * readForm, whose result is either spread into a new timeline or assigned to the existing one.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { ADMIN, type NotificationSetting, READER, type Timeline } from '../model.ts';
import { showTimeline } from '../records.ts';
import { forbidden, refuseField } from '../refusals.ts';
import { timelineOf } from '../state.ts';
import { findTimeline, visibleTimelines } from './find.ts';
import { readTimelineFields, replaceRoles, type TimelineFields } from './timeline-form.ts';

const SETTINGS: readonly NotificationSetting[] = ['never', 'always', 'user_defined'];

type TimelineBody = TimelineFields & Partial<Pick<Timeline, 'push_setting' | 'mail_setting'>>;

interface OrderSetting {
  readonly item_object_id: number;
  readonly order: number;
  readonly is_hidden: boolean;
}

export async function timelineListRoutes(api: FastifyInstance): Promise<void> {
  api.get('/timelines/', async (request) =>
    visibleTimelines(request).map((timeline) => showTimeline(request, timeline)),
  );

  api.get('/timelines/:id/', async (request) => showTimeline(request, findTimeline(request)));

  api.get('/timelines/:id/role_connections_list/', async (request) => findTimeline(request).roles);

  api.post('/timelines/', async (request, reply) => {
    const { installation, person } = request;
    if (person.role === 'member') {
      forbidden();
    }
    const timeline = timelineOf(installation).addTimeline({ ...readForm(request), owner: person });
    return reply.code(201).send(showTimeline(request, timeline));
  });

  api.put('/timelines/:id/', async (request) => {
    const timeline = findTimeline(request, ADMIN);
    // readForm finishes before anything is assigned, so a refused form changes nothing. The object
    // itself is changed, not replaced, because events, resources and subscriptions refer to it by
    // identity.
    return showTimeline(request, Object.assign(timeline, readForm(request, timeline)));
  });

  api.delete('/timelines/:id/', async (request, reply) => {
    timelineOf(request.installation).deleteTimeline(findTimeline(request, ADMIN));
    return reply.code(204).send();
  });

  api.post('/timelines/:id/role_connections/', async (request) =>
    replaceRoles(request, findTimeline(request, ADMIN)),
  );

  // Fastify's router prefers a fixed path to one with a parameter, so 'order' is not taken for an
  // :id, though that route is registered earlier.
  api.get('/timelines/order/', async (request) => orderOf(request));

  api.post<{ Body: readonly OrderSetting[] }>('/timelines/order/', async (request) => {
    // Every entry is checked and its timeline found before the first is stored, so a bad one
    // leaves the former order whole.
    const settings = request.body.map(({ item_object_id, order, is_hidden }) => {
      if (!Number.isInteger(order) || order < 0 || typeof is_hidden !== 'boolean') {
        refuseField('order', 'invalid');
      }
      return { timeline: findTimeline(request, READER, item_object_id), order, is_hidden };
    });
    // Stored on the timeline under the person's id, so people don't disturb each other's order.
    // Timelines missing from the request keep their setting.
    settings.forEach(({ timeline, ...setting }) => timeline.orders.set(request.person.id, setting));
    return orderOf(request);
  });
}

function readForm(request: FastifyRequest, previous?: Timeline) {
  const body = request.body as TimelineBody;
  const settingOf = (field: 'push_setting' | 'mail_setting') => {
    // An omitted setting becomes user_defined on PUT too; it doesn't keep the timeline's former
    // value.
    const setting = body[field] ?? 'user_defined';
    return SETTINGS.includes(setting) ? setting : refuseField(field, 'invalid_choice');
  };
  return {
    ...readTimelineFields(request, body, previous),
    push_setting: settingOf('push_setting'),
    mail_setting: settingOf('mail_setting'),
  };
}

/** Only the timelines that the person has ever ordered. */
function orderOf(request: FastifyRequest): OrderSetting[] {
  return visibleTimelines(request).flatMap(({ id, orders }) => {
    // A timeline without a setting gives an empty list, which flatMap drops.
    const setting = orders.get(request.person.id);
    return setting ? { item_object_id: id, ...setting } : [];
  });
}
