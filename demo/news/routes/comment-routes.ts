import type { FastifyInstance, FastifyRequest } from 'fastify';

import { type Comment, createComment } from '../../comments/comments.ts';
import type { StoredFile } from '../../frame/installation.ts';
import { escapeText } from '../../frame/markup.ts';
import { refuse } from '../../frame/refuse.ts';
import { extensionOf, readUpload } from '../../frame/uploads.ts';
import { notify } from '../../notifications/state.ts';
import { translateText } from '../../system/translate.ts';
import { abilitiesOf } from '../access.ts';
import { permissionsIn } from '../channels.ts';
import { now, type Post, toggleLike } from '../post.ts';
import { commentFor } from '../records.ts';
import { findPost } from './find-post.ts';

export async function commentRoutes(api: FastifyInstance): Promise<void> {
  api.post('/news/posts/:id/comments/', async (request) => {
    const { installation, person } = request;
    const post = findPost(request);
    if (!abilitiesOf(post).ability_comment) {
      refuse(403);
    }
    const { parent_comment, ...content } = await readComment(request);
    const isAnswerable = post.comments.some(
      ({ id, ...other }) => id === parent_comment && !other.parent_comment && !other.is_deleted,
    );
    if (parent_comment && !isAnswerable) {
      refuse(400);
    }
    const given = { ...content, parent_comment };
    const comment = createComment(installation.nextId(), person, content.content, given);
    post.comments.push(comment);
    tellOf(request, post, comment);
    return commentFor(post, comment, person);
  });

  api.put('/news/posts/:id/comments/:comment/', async (request) => {
    const { post, comment } = findEditableComment(request);
    const { content, image, file } = await readComment(request, comment);
    return change(request, post, comment, { content, image, file });
  });

  api.delete('/news/posts/:id/comments/:comment/', async (request) => {
    const { post, comment } = findEditableComment(request);
    return change(request, post, comment, {
      content: '',
      image: null,
      file: null,
      is_deleted: true,
    });
  });

  api.post('/news/posts/:id/comments/:comment/like/', async (request) => {
    const { post, comment } = findComment(request);
    if (!abilitiesOf(post).ability_like) {
      refuse(403);
    }
    toggleLike(comment, request.person);
    return commentFor(post, comment, request.person);
  });

  api.post<{ Body: { language: string } }>(
    '/news/posts/:id/comments/:comment/translate/',
    async (request) => {
      const { comment } = findComment(request);
      return { content: translateText(escapeText(comment.content), request.body.language) };
    },
  );

  api.get<{ Querystring: { language: string } }>(
    '/news/posts/:id/comments/translate/',
    async (request) =>
      findPost(request)
        .comments.filter(({ is_deleted }) => !is_deleted)
        .map(({ id, content }) => ({
          id,
          content: translateText(escapeText(content), request.query.language),
        })),
  );
}

/** Tells the author of the post, or of the comment that was answered. */
function tellOf({ installation }: FastifyRequest, post: Post, comment: Comment): void {
  const answered = post.comments.find(({ id }) => id === comment.parent_comment);
  const { owner } = answered ?? post;
  if (owner && owner !== comment.owner) {
    notify(installation, owner, {
      category: answered ? 'comment_comment' : 'news_comment',
      additional_title: post.content.title,
      routing_obj_type: 'post',
      routing_obj_id: post.id,
    });
  }
}

function findComment(request: FastifyRequest): { post: Post; comment: Comment } {
  const post = findPost(request);
  const id = Number((request.params as { comment: string }).comment);
  const comment = post.comments.find((other) => other.id === id && !other.is_deleted);
  return comment ? { post, comment } : refuse(404);
}

function findEditableComment(request: FastifyRequest): { post: Post; comment: Comment } {
  const { post, comment } = findComment(request);
  const permissions = permissionsIn(post.content.channel, request.person);
  const isAllowed = comment.owner === request.person || permissions.includes('delete_post');
  return isAllowed ? { post, comment } : refuse(403);
}

function change(
  { person }: FastifyRequest,
  post: Post,
  comment: Comment,
  changes: Partial<Comment>,
): object {
  Object.assign(comment, changes, { updated_at: now(), updatedBy: person });
  return commentFor(post, comment, person);
}

type CommentForm = Pick<Comment, 'content' | 'image' | 'file' | 'parent_comment'>;

/** Reads the form of a comment. An edited one keeps the files that are neither new nor deleted. */
async function readComment(request: FastifyRequest, previous?: Comment): Promise<CommentForm> {
  const { fields, files } = await readUpload(request);
  const image = files.find(({ field }) => field === 'image');
  const file = files.find(({ field }) => field === 'file');
  const oldImage = fields.delete_image === 'true' ? null : previous?.image;
  const oldFile = fields.delete_file === 'true' ? null : previous?.file;
  const form = {
    content: fields.content?.trim() ?? '',
    image: image ? request.installation.keepFile(image) : (oldImage ?? null),
    file: file ? keepFile(request, file) : (oldFile ?? null),
    parent_comment: Number(fields.parent_comment) || null,
  };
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
