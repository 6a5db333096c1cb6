/*
 * Serves the channels that a person receives: the list, a single one with its first page of posts,
 * its receivers, the rights in each, and the choice of which to hide. Every route starts from
 * channelsOf, so a channel that the person doesn't receive is treated as if it didn't exist. Only
 * the hiding route changes anything, namely the hiddenFor sets.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { summaryOf } from '../../contacts/contacts.ts';
import { refuse } from '../../frame/refuse.ts';
import { idOf } from '../../frame/requests.ts';
import { type Channel, channelFor, isReceiver, permissionsIn } from '../channels.ts';
import { showPosts } from '../records.ts';
import { newsOf, PAGE_SIZE } from '../state.ts';

interface HiddenChoice {
  readonly channel: number;
  readonly is_hidden: boolean;
}

/**
 * Has Fastify check the body before the handler runs, which calls map on it.
 */
const A_LIST = { schema: { body: { type: 'array' } } };

export async function channelRoutes(api: FastifyInstance): Promise<void> {
  const showChannels = (request: FastifyRequest) =>
    channelsOf(request).map((channel) => channelFor(channel, request.person));

  api.get('/news/channels/', async (request) => showChannels(request));

  api.get('/news/channels/:id/', async (request) => {
    const { installation, person } = request;
    const channel = findChannel(request);
    const posts = newsOf(installation).tab('channel', person, channel.id).slice(0, PAGE_SIZE);
    return { ...channelFor(channel, person), posts: showPosts(request, posts) };
  });

  // People without a last name come first, as they are sorted by an empty text.
  api.get('/news/channels/:id/receiver_infos/', async (request) =>
    newsOf(request.installation)
      .receiversOf(findChannel(request))
      .toSorted((left, right) => (left.last_name ?? '').localeCompare(right.last_name ?? ''))
      .map(summaryOf),
  );

  // Fastify prefers a fixed path to one with a parameter, so this isn't taken for a channel id,
  // whatever the order of registration.
  api.get('/news/channels/channel_context_permissions/', async (request) =>
    channelsOf(request).map((channel) => ({
      channel_id: channel.id,
      permissions: permissionsIn(channel, request.person),
    })),
  );

  api.put<{ Body: HiddenChoice[] }>('/news/channels/update_hide/', A_LIST, async (request) => {
    const channels = channelsOf(request).filter(({ is_hideable }) => is_hideable);
    // All choices are looked up before the first one is applied, so a single channel that is
    // unknown or can't be hidden refuses the request with 400 and leaves everything as it was.
    const choices = request.body.map(({ channel, is_hidden }) => ({
      hiddenFor: channels.find(({ id }) => id === channel)?.hiddenFor ?? refuse(400),
      is_hidden,
    }));
    for (const { hiddenFor, is_hidden } of choices) {
      hiddenFor[is_hidden ? 'add' : 'delete'](request.person.id);
    }
    return showChannels(request);
  });
}

function channelsOf({ installation, person }: FastifyRequest): Channel[] {
  return newsOf(installation).channels.filter((channel) => isReceiver(channel, person));
}

function findChannel(request: FastifyRequest): Channel {
  const id = idOf(request);
  return channelsOf(request).find((channel) => channel.id === id) ?? refuse(404);
}
