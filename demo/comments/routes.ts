/*
 * Adds one set of comment routes to any path whose topic holds a list of comments; the caller's
 * rules find the topic and decide whether it takes comments and who moderates. Adding, editing and
 * deleting end in commentFor, which forms the answer. New and edited comments share one form
 * reader. Deleted comments stay in the list as emptied entries, and lookups by id pass over them.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import type { Installation, StoredFile } from '../frame/installation.ts';
import { escapeText } from '../frame/markup.ts';
import { refuse } from '../frame/refuse.ts';
import { idOf } from '../frame/requests.ts';
import { now } from '../frame/time.ts';
import { extensionOf, readUpload } from '../frame/uploads.ts';
import { commentFor } from '../news/records.ts';
import type { Person } from '../people.ts';
import { translateText } from '../system/translate.ts';
import { type Comment, createComment } from './comments.ts';

/** A post or a filled-in form. */
interface Topic {
  readonly comments: Comment[];
}

interface Rules<T> {
  find(request: FastifyRequest): T;
  takesComments(topic: T): boolean;
  /** May edit and delete the comments of others. */
  isModerator(topic: T, person: Person): boolean;
  /**
   * Optional; called once the new comment is already in the topic's list.
   */
  added?(installation: Installation, topic: T, comment: Comment): void;
}

/** The routes of the comments on what lies at the path. */
export function addCommentRoutes<T extends Topic>(
  api: FastifyInstance,
  path: string,
  rules: Rules<T>,
): void {
  // Shared by editing and deleting. It does not ask takesComments, so existing comments can still
  // be changed where new ones are refused.
  const change = async (
    request: FastifyRequest,
    changesOf: (comment: Comment) => Promise<Partial<Comment>>,
  ) => {
    const { person } = request;
    const topic = rules.find(request);
    const comment = findComment(request, topic);
    if (comment.owner !== person && !rules.isModerator(topic, person)) {
      refuse(403);
    }
    // The changes are awaited before anything is assigned, so a refused form leaves the comment as
    // it was.
    Object.assign(comment, await changesOf(comment), { updated_at: now(), updatedBy: person });
    return commentFor(topic, comment, request);
  };

  api.post(`${path}/comments/`, async (request) => {
    const { installation, person } = request;
    const topic = rules.find(request);
    if (!rules.takesComments(topic)) {
      refuse(403);
    }
    const given = await readComment(request);
    // Answers go one level deep. If comment 7 answers 5, a new comment may name 5 as its parent,
    // but naming 7, a deleted comment or an unknown id gives 400.
    const isAnswerable = topic.comments.some(
      ({ id, ...other }) =>
        id === given.parent_comment && !other.parent_comment && !other.is_deleted,
    );
    if (given.parent_comment && !isAnswerable) {
      refuse(400);
    }
    const comment = createComment(installation.nextId(), person, given.content, given);
    topic.comments.push(comment);
    rules.added?.(installation, topic, comment);
    return commentFor(topic, comment, request);
  });

  api.put(`${path}/comments/:comment/`, (request) =>
    change(request, async (comment) => {
      // The parent is dropped here: a form without that field reads as null and would turn an
      // answer into a comment of its own.
      const { content, image, file } = await readComment(request, comment);
      return { content, image, file };
    }),
  );

  // The entry keeps its id, owner and parent, so answers to it still have something to point to. A
  // second deletion gives 404, as findComment passes over it.
  api.delete(`${path}/comments/:comment/`, (request) =>
    change(request, async () => ({ content: '', image: null, file: null, is_deleted: true })),
  );

  api.post<{ Body: { language: string } }>(
    `${path}/comments/:comment/translate/`,
    async (request) => {
      const { content } = findComment(request, rules.find(request));
      return { content: translateText(escapeText(content), request.body.language) };
    },
  );

  api.get<{ Querystring: { language: string } }>(`${path}/comments/translate/`, async (request) =>
    rules
      .find(request)
      .comments.filter(({ is_deleted }) => !is_deleted)
      .map(({ id, content }) => ({
        id,
        content: translateText(escapeText(content), request.query.language),
      })),
  );
}

export function findComment(request: FastifyRequest, { comments }: Topic): Comment {
  const id = idOf(request, 'comment');
  return comments.find((other) => other.id === id && !other.is_deleted) ?? refuse(404);
}

type CommentForm = Pick<Comment, 'content' | 'image' | 'file' | 'parent_comment'>;

/** Reads the form of a comment. An edited one keeps the files that are neither new nor deleted. */
async function readComment(request: FastifyRequest, previous?: Comment): Promise<CommentForm> {
  const { fields, files } = await readUpload(request);
  const image = files.find(({ field }) => field === 'image');
  const file = files.find(({ field }) => field === 'file');
  const oldImage = fields.delete_image === 'true' ? null : previous?.image;
  const oldFile = fields.delete_file === 'true' ? null : previous?.file;
  // A new upload wins even over a delete flag; without one, the former file stays unless its flag
  // is the text 'true'. A missing, zero or non-numeric parent becomes null.
  const form = {
    content: fields.content?.trim() ?? '',
    image: image ? request.installation.keepFile(image) : (oldImage ?? null),
    file: file ? keepFile(request, file) : (oldFile ?? null),
    parent_comment: Number(fields.parent_comment) || null,
  };
  // Text made of blanks alone counts as empty. In an edit, a former picture or file that stays is
  // enough to pass.
  return form.content || form.image || form.file ? form : refuse(400);
}

function keepFile({ installation }: FastifyRequest, file: StoredFile): Comment['file'] {
  const { name, content } = file;
  return {
    file: installation.keepFile(file),
    name,
    extension: extensionOf(name),
    size: content.length,
  };
}
