import type { FastifyInstance, FastifyRequest } from 'fastify';

import type { StoredFile } from '../frame/installation.ts';
import { refuse } from '../frame/refuse.ts';
import { readUpload } from '../frame/uploads.ts';

const PICTURE_TYPES = ['image/gif', 'image/jpeg', 'image/png'];

/** The uploaded picture; anything else is refused. */
export async function readPicture(request: FastifyRequest): Promise<StoredFile> {
  const { files } = await readUpload(request);
  const picture = files.find(({ field }) => field === 'image');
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
}
