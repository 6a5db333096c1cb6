import type { FastifyInstance, FastifyReply } from 'fastify';

import { photoOf } from '../news/story/pictures.ts';
import { drawPortrait } from '../people.ts';
import type { Installation, StoredFile } from './installation.ts';

const LOGO = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 80"><path d="M10 56q16-14 32 0t32 0" fill="none" stroke="#2f7d6b" stroke-width="7" stroke-linecap="round"/><path d="M18 42 42 14l24 28" fill="none" stroke="#c8553d" stroke-width="7" stroke-linecap="round" stroke-linejoin="round"/><text x="92" y="53" font-family="system-ui, sans-serif" font-size="40" font-weight="600" fill="#14201d">Seeblick</text></svg>`;

/** What holds no script that could run as the app. In a sandbox, PDFs and videos wouldn't open. */
const HARMLESS =
  /^(application\/pdf|text\/plain|image\/(gif|jpeg|png|webp)|(audio|video)\/[\w.+-]+)$/;

/** Pictures and uploads; like the addresses in the records, they need no login. */
export function mediaRoutes(
  installations: () => readonly Installation[],
): (media: FastifyInstance) => Promise<void> {
  return async (media) => {
    media.get('/logo.svg', (_request, reply) =>
      reply.header('Cache-Control', 'public, max-age=86400').type('image/svg+xml').send(LOGO),
    );

    media.get<{ Params: { file: string } }>('/people/:file', ({ params }, reply) =>
      reply
        .header('Cache-Control', 'max-age=86400')
        .type('image/svg+xml')
        .send(drawPortrait(parseInt(params.file, 10))),
    );

    media.get<{ Params: { scene: string; number: string } }>(
      '/news/:scene-:number.webp',
      ({ params }, reply) => {
        const photo = photoOf(params.scene, Number(params.number));
        return photo
          ? reply.header('Cache-Control', 'max-age=86400').type('image/webp').send(photo)
          : reply.code(404).send();
      },
    );

    // The name is only for people; a star takes it however long it is.
    media.get<{ Params: { id: string } }>('/uploads/:id/*', ({ headers, params }, reply) => {
      const file = installations()
        .map(({ files }) => files.get(params.id))
        .find(Boolean);
      return file ? sendFile(reply, file, headers.range) : reply.code(404).send();
    });
  };
}

/** Sends the file, or the part of it that is asked for: players need parts to move in a video. */
function sendFile(reply: FastifyReply, { content, type }: StoredFile, range = ''): FastifyReply {
  reply.type(type).header('Accept-Ranges', 'bytes');
  if (!HARMLESS.test(type)) {
    reply.header('Content-Security-Policy', 'sandbox');
  }
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(range) ?? [];
  if (!from) {
    return reply.send(content);
  }
  const part = content.subarray(Number(from), to ? Number(to) + 1 : undefined);
  const end = Number(from) + part.length - 1;
  return part.length
    ? reply.code(206).header('Content-Range', `bytes ${from}-${end}/${content.length}`).send(part)
    : reply.code(416).send();
}
