/*
 * Turns stored posts and comments into the objects that replies carry, as the asking person sees
 * them. Lists, single replies and the whole page share postFor, which works out counts, rights and
 * links at the moment of the request. Only the whole page adds the comments, as a tree, and the
 * ids of the neighbours in the channel. No function here filters posts by reader, so callers have
 * to choose them beforehand.
 */
import type { FastifyRequest } from 'fastify';

import type { Comment } from '../comments/comments.ts';
import { isBlocked } from '../contacts/blocks.ts';
import { summaryOf } from '../contacts/contacts.ts';
import type { Installation } from '../frame/installation.ts';
import { escapeText, linkText, renderMarkdown } from '../frame/markup.ts';
import { now } from '../frame/time.ts';
import type { Person } from '../people.ts';
import { abilitiesOf, canDelete, canEdit } from './access.ts';
import { showLinks } from './links.ts';
import { byDate, dateOf, isImportant, isPublished, type Post } from './post.ts';
import { newsOf } from './state.ts';

/** Stands for every author who no longer works here. */
const FORMER_COLLEAGUE = { id: 0, first_name: '', last_name: '', is_deleted: true };

/** The posts as lists show them to the person who asks. */
export function showPosts({ installation, person }: FastifyRequest, posts: readonly Post[]) {
  return posts.map((post) => postFor(installation, post, person));
}

/** The post as the replies to its changes have it. */
export function showPost({ installation, person }: FastifyRequest, post: Post): object {
  return postFor(installation, post, person);
}

/** The post with its comments and neighbours, for a page of its own. */
export function showWholePost(request: FastifyRequest, post: Post): object {
  const { installation, person } = request;
  const news = newsOf(installation);
  // The two searches below need this tab sorted newest first: findLast then takes the closest
  // newer post and find the closest older one. With posts 9, 7 and 4 in that order, the page of 7
  // gets 9 as next and 4 as previous. At either end of the channel the missing neighbour is null.
  const neighbours = news.tab('channel', person, post.content.channel.id);
  return {
    ...postFor(installation, post, person),
    comments: commentsFor(post, request),
    next_post_id: neighbours.findLast((other) => byDate(other, post) < 0)?.id ?? null,
    prev_post_id: neighbours.find((other) => byDate(other, post) > 0)?.id ?? null,
  };
}

/**
 * A post that passes another one on carries it whole under share_post, built by a further call for
 * the same person. The created_at that goes out is the time by which posts are ordered, so a
 * scheduled post shows when it came out.
 */
function postFor(installation: Installation, post: Post, person: Person): object {
  const news = newsOf(installation);
  // These four are taken out because the reply has them in another shape; the rest of the content
  // goes out under its own names.
  const { channel, language, links, videos, ...content } = post.content;
  const { id, name, color } = channel;
  return {
    ...content,
    ...showLinks(installation, person, links),
    id: post.id,
    content: contentOf(post),
    languages: { title: language, content: language },
    channel: id,
    channel_info: { id, name, color },
    owner_info: post.owner ? summaryOf(post.owner) : FORMER_COLLEAGUE,
    created_at: dateOf(post),
    updated_at: post.updated_at,
    published: isPublished(post),
    is_important: isImportant(post),
    ...abilitiesOf(post),
    permission_edit: canEdit(post, person),
    permission_delete: canDelete(post, person),
    like_count: post.likedBy.size,
    user_liked: post.likedBy.has(person.id),
    comments_count: post.comments.length,
    share_count: news.sharesOf(post).length,
    read_count: post.readBy.size,
    post_reach: news.receiversOf(channel).length,
    post_type: post.shared ? 'sharing' : 'post',
    share_post: post.shared && postFor(installation, post.shared, person),
    videos: videos.map(({ readyAt, ...video }) => ({ ...video, is_transcoded: readyAt <= now() })),
  };
}

/** The text of the post as markup. */
export function contentOf({ content }: Post): string {
  // Both ways give markup, so plain text has to be escaped or its angle brackets would be read as
  // tags.
  const { content_raw, is_markdown_enabled } = content;
  return is_markdown_enabled ? renderMarkdown(content_raw) : escapeText(content_raw);
}

/** The comments as the person sees them: the newest first, each with its answers in turn. */
function commentsFor(post: Post, request: FastifyRequest): object[] {
  // Only the top level is reversed; answers stay in the order of post.comments. The reversal works
  // on the new array from map, so the stored list keeps its order.
  return post.comments
    .filter(({ parent_comment }) => parent_comment === null)
    .map((comment) => commentFor(post, comment, request))
    .reverse();
}

/**
 * Finds the answers by looking through all comments for those whose parent is this one, and shows
 * each by calling itself, so answers to answers are nested too. A blocked comment still shows its
 * answers.
 */
export function commentFor(
  post: Pick<Post, 'comments'>,
  comment: Comment,
  request: FastifyRequest,
): object {
  const { installation, person } = request;
  const is_blocked = isBlocked(installation, person, comment.owner);
  // The emptied fields go into a copy, so the stored comment keeps its text and files for
  // everybody else.
  const { likedBy, owner, updatedBy, ...record } = is_blocked
    ? { ...comment, content: '', image: null, file: null }
    : comment;
  return {
    ...record,
    content_linked: linkText(record.content),
    owner: owner.id,
    owner_info: summaryOf(owner),
    updated_by_info: updatedBy && summaryOf(updatedBy),
    is_blocked,
    likes: likedBy.size,
    user_liked: likedBy.has(person.id),
    childs: post.comments
      .filter(({ parent_comment }) => parent_comment === comment.id)
      .map((answer) => commentFor(post, answer, request)),
  };
}
