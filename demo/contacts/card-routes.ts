/*
 * Offers the cards that people send each other: listing, opening, sending, and changing or
 * withdrawing one before it is out. Lookups go through findCard, which shows a card to its sender
 * and, once published, to its receivers; findScheduledCard narrows this for changes. Sending and
 * editing share one form reader, which refuses the whole form if a part is unfit, and showCard
 * turns the stored ids of theme and icon into full entries.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../frame/refuse.ts';
import { readUpload } from '../frame/uploads.ts';
import { FORMER_COLLEAGUE } from '../people.ts';
import { type Card, type CardContent, cardsOf, isPublished, isReceived, THEMES } from './cards.ts';
import { byName, readIds, summaryOf } from './contacts.ts';

const MAX_TITLE = 160;
const MAX_MESSAGE = 255;

export async function cardRoutes(api: FastifyInstance): Promise<void> {
  api.get('/appreciations/color_themes/', async () => THEMES);
  api.get('/appreciations/icons/', async ({ installation }) => cardsOf(installation).icons);

  api.get<{ Querystring: { unread?: string; created?: string } }>(
    '/appreciations/',
    async (request) => {
      const { installation, person, query } = request;
      // Created cards include those still scheduled, while received ones appear once published.
      // Any non-empty value turns a filter on, and listing does not mark a card as read.
      return cardsOf(installation)
        .cards.filter((card) => (query.created ? card.owner === person : isReceived(card, person)))
        .filter(({ readBy }) => !query.unread || !readBy.has(person))
        .map((card) => showCard(request, card));
    },
  );

  api.get('/appreciations/:id/', async (request) => {
    const card = findCard(request);
    // Opening a card is what marks it as read, for the sender as well as a receiver; the set
    // ignores repeats.
    card.readBy.add(request.person);
    return showCard(request, card);
  });

  api.post('/appreciations/', async (request) => {
    const content = await readCard(request);
    return showCard(request, cardsOf(request.installation).add(request.person, content));
  });

  api.put('/appreciations/:id/', async (request) => {
    const card = findScheduledCard(request);
    // The former picture is handed on so that a form without a new one can keep it. Readers
    // already noted on the card stay.
    card.content = await readCard(request, card.content.image);
    return showCard(request, card);
  });

  api.delete('/appreciations/:id/', async (request, reply) => {
    const card = findScheduledCard(request);
    const state = cardsOf(request.installation);
    state.cards = state.cards.filter((other) => other !== card);
    return reply.code(204).send();
  });
}

function findCard({ installation, params, person }: FastifyRequest): Card {
  const id = Number((params as { id: string }).id);
  const card = cardsOf(installation).cards.find((other) => other.id === id);
  return card && (card.owner === person || isReceived(card, person)) ? card : refuse(404);
}

/** Only its sender changes a card, and only until it is out. */
function findScheduledCard(request: FastifyRequest): Card {
  // Outsiders, and receivers of a card not yet out, already get 404 from findCard; 403 is left for
  // a published card, to its sender and receivers alike.
  const card = findCard(request);
  return card.owner === request.person && !isPublished(card) ? card : refuse(403);
}

async function readCard(
  request: FastifyRequest,
  formerImage?: string | null,
): Promise<CardContent> {
  const { installation } = request;
  const { fields, files } = await readUpload(request);
  const { title = '', message = '', publish_from } = fields;
  const theme = THEMES.find(({ id }) => id === Number(fields.color_theme));
  const icon = cardsOf(installation).icons.find(({ id }) => id === Number(fields.icon));
  const file = files.find(({ field, type }) => field === 'image' && type.startsWith('image/'));
  // An icon rules out a picture; next comes a new upload, then the former picture.
  const image = icon ? null : file ? installation.keepFile(file) : (formerImage ?? null);
  const ids = readIds(fields.receivers || '[]');
  // Filtering the people, not the ids, drops unknown and repeated ids: [4, 4, 999] gives one
  // receiver if 999 belongs to nobody.
  const receivers = [...installation.people, FORMER_COLLEAGUE].filter(({ id }) => ids.includes(id));
  const areTextsSound =
    title.trim() && title.length <= MAX_TITLE && message.trim() && message.length <= MAX_MESSAGE;
  // An unparsable date gives NaN, and NaN > 0 is false, so it is refused.
  const isTimeSound = !publish_from || Date.parse(publish_from) > 0;
  if (!theme || !(icon ?? image) || !areTextsSound || !isTimeSound || !receivers.length) {
    refuse(400);
  }
  return {
    themeId: theme.id,
    iconId: icon?.id ?? null,
    image,
    title,
    message,
    publish_from: publish_from || null,
    receivers,
  };
}

function showCard({ installation }: FastifyRequest, { id, owner, content }: Card) {
  const { themeId, iconId, receivers, ...rest } = content;
  // The receivers are copied before sorting, which would otherwise reorder the stored list.
  return {
    ...rest,
    id,
    owner_info: summaryOf(owner),
    color_theme: THEMES.find((theme) => theme.id === themeId),
    icon: cardsOf(installation).icons.find((icon) => icon.id === iconId) ?? null,
    receivers: [...receivers].sort(byName).map(summaryOf),
  };
}
