/*
 * Asks the demo's image endpoint over HTTP with the token of a logged-in person, and compares the
 * answers with the stored picture and with the refusal of an unknown one.
 */
import { expect, feedOf, personOf, test } from '../road.ts';

test('the installation gives stored pictures as data, and knows no others', async ({
  demo,
  request,
}) => {
  const { access_token } = demo.installation().logIn(personOf(demo, 'anna'));
  // Without an id this asks for image 0, which the last check expects to be answered with 404.
  const ask = (context: string, image_id = 0) =>
    request.get('/api/image_base64/', {
      params: { image_id, context },
      headers: { Authorization: `Bearer ${access_token}` },
    });
  const [picture] = feedOf(demo, 'anna').flatMap(({ content }) => content.images);
  const stored = await (await request.get(picture?.url ?? '')).body();

  expect(await (await ask('post', picture?.id)).json()).toEqual({
    image: `data:image/webp;base64,${stored.toString('base64')}`,
  });
  expect((await ask('user', personOf(demo, 'anna').id)).status()).toBe(200);
  expect((await ask('post')).status()).toBe(404);
});
