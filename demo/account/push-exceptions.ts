/*
 * Manages the chats and channels for which a person has set their push messages apart. All
 * exceptions of an installation share one map from exception to owner, and `ownExceptions` narrows
 * it to the person asking. Changing and deleting go through `findException` and thus reach no one
 * else's. `describe` checks that the person has the chat or channel and records its title, and
 * `refuseSilence` then decides from that record.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { chatStateOf } from '../chat/state.ts';
import { featureState } from '../frame/installation.ts';
import { refuse } from '../frame/refuse.ts';
import { idOf } from '../frame/requests.ts';
import { isReceiver } from '../news/channels.ts';
import { newsOf } from '../news/state.ts';
import type { Person } from '../people.ts';
import { fullName } from '../people.ts';

interface Wish {
  readonly type: string;
  readonly id: number;
  readonly is_message_enabled: boolean;
}

interface PushException {
  readonly id: number;
  readonly category: 'push';
  /**
   * Taken when the exception is created; a chat or channel that is renamed later keeps its old
   * title here.
   */
  readonly object_info: ReturnType<typeof describe>;
  is_message_enabled: boolean;
}

/** All exceptions, each with the person who has made it. */
export const pushExceptionsOf = featureState(() => new Map<PushException, Person>());

export async function pushExceptionRoutes(api: FastifyInstance): Promise<void> {
  api.get('/whoami/push_exceptions/', async (request) => ownExceptions(request));

  api.post<{ Body: readonly Wish[] }>('/whoami/push_exceptions/', async (request) => {
    const { body, installation, person } = request;
    const created = body.map((wish): PushException => ({
      id: installation.nextId(),
      category: 'push',
      object_info: describe(request, wish),
      is_message_enabled: wish.is_message_enabled,
    }));
    // All wishes are checked before the first is stored, so one refused wish leaves the map
    // unchanged.
    created.forEach((exception) => refuseSilence(exception.object_info, exception));
    // The map is keyed by the object itself. Changes must therefore alter the exception in place,
    // as the PUT route does, or the entry would no longer be found.
    created.forEach((exception) => pushExceptionsOf(installation).set(exception, person));
    return created;
  });

  api.put<{ Body: Pick<Wish, 'is_message_enabled'> }>(
    '/whoami/push_exceptions/:id/',
    async (request) => {
      const exception = findException(request);
      // Checked before the assignment, so a refused change leaves the exception as it was.
      refuseSilence(exception.object_info, request.body);
      exception.is_message_enabled = request.body.is_message_enabled;
      return exception;
    },
  );

  api.delete('/whoami/push_exceptions/:id/', async (request, reply) => {
    pushExceptionsOf(request.installation).delete(findException(request));
    return reply.code(204).send();
  });
}

function ownExceptions({ installation, person }: FastifyRequest): PushException[] {
  return [...pushExceptionsOf(installation)].flatMap(([exception, owner]) =>
    owner === person ? exception : [],
  );
}

function findException(request: FastifyRequest): PushException {
  const id = idOf(request);
  // Somebody else's exception gives the same 404 as an id that doesn't exist.
  return ownExceptions(request).find((exception) => exception.id === id) ?? refuse(404);
}

/** The chat or channel of the wish, if the person has it. */
function describe({ installation, person }: FastifyRequest, { type, id }: Wish) {
  if (type === 'chat') {
    const chat =
      chatStateOf(installation)
        .chatsOf(person)
        .find((other) => other.id === id) ?? refuse(400);
    // A chat without a title is named after its other members, so the same chat has a different
    // title for each of them.
    const others = chat.members.filter((member) => member !== person);
    return {
      type,
      id,
      title: chat.title || others.map(fullName).join(', '),
      additional_info: String(chat.category),
    };
  }
  // The 400 rather than 404 fits an id that comes from the body and not from the address.
  const channel =
    newsOf(installation).channels.find((other) => other.id === id && isReceiver(other, person)) ??
    refuse(400);
  return {
    type,
    id,
    title: channel.name,
    additional_info: channel.is_hideable ? 'is_hideable' : '',
  };
}

/** A channel that can't be hidden can't be silenced either. */
function refuseSilence(
  object: PushException['object_info'],
  wish: Pick<Wish, 'is_message_enabled'>,
): void {
  // `describe` leaves `additional_info` empty for a channel that can't be hidden. Such a channel
  // with `is_message_enabled` false is refused; with true it passes, as does any chat.
  if (object.type === 'channel' && !object.additional_info && !wish.is_message_enabled) {
    refuse(400);
  }
}
