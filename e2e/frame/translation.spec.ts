/*
 * Asks the demo installation for one German text in two locales by plain HTTP, without a page,
 * first without and then with a token. The reply is compared whole, so the order of the locales
 * and the hash that ties a result to its text count, too.
 */
import { expect, personOf, test } from '../road.ts';

test('the installation translates a text into each language that is asked for', async ({
  request,
  demo,
}) => {
  const { access_token } = demo.installation().logIn(personOf(demo, 'carla'));
  const original = { content: '<b>Kaffee</b> heute für alle', hash: 'a1', type: 'text' };
  const translate = (headers: Record<string, string>) =>
    request.post('/api/translate/translate/translate/', {
      data: ['en', 'fr-CH'].map((locale) => ({ original, locale })),
      headers,
    });

  expect((await translate({})).status()).toBe(401);

  const reply = await translate({ Authorization: `Bearer ${access_token}` });
  expect(await reply.json()).toEqual([
    {
      hash: 'a1',
      content: '<b>[en] Coffee</b> today for all',
      locale: 'en',
      source_language: 'de',
    },
    {
      hash: 'a1',
      content: '<b>[fr] Café</b> aujourd’hui pour tous',
      locale: 'fr-CH',
      source_language: 'de',
    },
  ]);
});
