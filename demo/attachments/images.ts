/*
 * Takes in uploaded pictures and gives stored ones back as data URLs. `readPicture` is the shared
 * entry for uploads and also serves the profile picture. For stored pictures, the `context` in the
 * query picks a lookup that turns an id into an address, and the picture is then fetched from that
 * address through the server itself.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import type { StoredFile } from '../frame/installation.ts';
import { refuse } from '../frame/refuse.ts';
import { readUpload } from '../frame/uploads.ts';
import { findPosts } from '../news/routes/find-post.ts';
import { newsOf } from '../news/state.ts';
import { findImage } from '../timeline/routes/find.ts';

const PICTURE_TYPES = ['image/gif', 'image/jpeg', 'image/png'];

/** Gives the address of a stored picture, if it exists and the person may see it. */
type ImageLookup = (request: FastifyRequest, id: number) => string | undefined;

/** By the context that the app names; each feature with pictures that can be cropped has one. */
const STORED_IMAGES: Readonly<Partial<Record<string, ImageLookup>>> = {
  attachment: (request, id) => findImage(request, id)?.path,
  post: (request, id) => {
    const post = newsOf(request.installation).findByImage(id);
    // Without a post the list of ids is empty. The address is then read from what `findPosts`
    // returns for this request, not from `post`, so a post it holds back yields nothing.
    const [visible] = findPosts(request, post ? [post.id] : []);
    return visible?.content.images.find((image) => image.id === id)?.url;
  },
  user: ({ installation }, id) =>
    installation.people.find((person) => person.id === id)?.detail_profile_image_url,
};

/** The uploaded picture; anything else is refused. */
export async function readPicture(request: FastifyRequest): Promise<StoredFile> {
  const { files } = await readUpload(request);
  const picture = files.find(({ field }) => field === 'image');
  // The type is the one stated in the upload; the content isn't examined.
  return picture && PICTURE_TYPES.includes(picture.type) ? picture : refuse(400);
}

export async function imageRoutes(api: FastifyInstance): Promise<void> {
  api.post('/image_preview/', async (request) => {
    const picture = await readPicture(request);
    return {
      image: `data:${picture.type};base64,${picture.content.toString('base64')}`,
      url: request.installation.keepFile(picture),
    };
  });

  api.get<{ Querystring: { image_id?: string; context?: string } }>(
    '/image_base64/',
    async (request) => {
      const { image_id, context = '' } = request.query;
      // `||` also catches the empty address that a removed profile picture leaves behind, so it
      // ends in a 404 like an unknown context or id.
      const address = STORED_IMAGES[context]?.(request, Number(image_id)) || refuse(404);
      // `inject` runs the request inside the process, without the network, and the reply's header
      // supplies the content type.
      const { headers, rawPayload } = await api.inject(address);
      return { image: `data:${headers['content-type']};base64,${rawPayload.toString('base64')}` };
    },
  );
}
