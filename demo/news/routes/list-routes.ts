/*
 * Answers the app's requests for lists: the tabs, what is newer or older than a post that it
 * holds, posts and counts by id, translated titles and a search. Routes that are given a list of
 * ids go through findPosts, which leaves out what the person may not see; the others pick from a
 * tab of the news. Paging knows no page numbers: the app names a post, and byDate decides what
 * lies on either side of it.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { translateText } from '../../system/translate.ts';
import { byDate, type Post } from '../post.ts';
import { showPosts } from '../records.ts';
import { newsOf, PAGE_SIZE, type TabType } from '../state.ts';
import { findPosts } from './find-post.ts';

/** A parameter that may come several times is a list only when it does. */
type Repeated = string | readonly string[] | undefined;

export async function listRoutes(api: FastifyInstance): Promise<void> {
  api.get('/news/posts/', async (request) =>
    showPosts(request, tab(request, 'all').slice(0, PAGE_SIZE)),
  );

  api.get('/news/posts/:id/newer_posts/', async (request) => {
    const held = heldPost(request);
    // Negative means sorted before the held post, hence newer. The list isn't cut to a page, so no
    // gap opens between the new posts and the held one.
    const posts = tab(request, 'all').filter((post) => byDate(post, held) < 0);
    // The shown posts have the order and length of posts, so the same index leads back to the
    // stored post and its readers.
    return showPosts(request, posts).map((post, index) => ({
      ...post,
      is_unread: !posts[index]?.readBy.has(request.person.id),
    }));
  });

  api.get('/news/posts/:id/older_posts/', async (request) =>
    showPosts(request, olderThan(heldPost(request), tab(request, 'all'))),
  );

  api.get('/news/posts/:id/older_channel_posts/', async (request) => {
    const held = heldPost(request);
    return showPosts(request, olderThan(held, tab(request, 'channel', held.content.channel.id)));
  });

  // Each type gets two routes, such as unread/ with only the ids of posts and channels, and
  // unread_posts/ with the posts themselves.
  for (const type of ['unread', 'important', 'unpublished'] as const) {
    api.get(`/news/posts/${type}/`, async (request) =>
      tab(request, type).map(({ id, content }) => ({ id, channel_id: content.channel.id })),
    );
    api.get(`/news/posts/${type}_posts/`, async (request) =>
      showPosts(request, tab(request, type)),
    );
  }

  api.get<{ Querystring: { id: Repeated } }>('/news/posts/get_posts/', async (request) =>
    showPosts(request, findPosts(request, numbersOf(request.query.id))),
  );

  api.get<{ Querystring: { post_ids: Repeated } }>('/news/posts/comment_counts/', async (request) =>
    findPosts(request, numbersOf(request.query.post_ids)).map(({ id, comments }) => ({
      post_id: id,
      comments_count: comments.length,
    })),
  );

  api.get<{ Querystring: { post_ids: Repeated } }>('/news/posts/like_counts/', async (request) =>
    findPosts(request, numbersOf(request.query.post_ids)).map(({ id, likedBy }) => ({
      post_id: id,
      like_count: likedBy.size,
    })),
  );

  api.get<{ Querystring: { post_ids: Repeated; language: string } }>(
    '/news/posts/translate/',
    async (request) => {
      const posts = findPosts(request, numbersOf(request.query.post_ids));
      // A card shows the title of the post that is passed on, too.
      const shared = posts.flatMap((post) => post.shared ?? []);
      // Shared posts follow as entries with their own ids, so one that was also asked for, or
      // passed on by two of the posts, appears more than once.
      return [...posts, ...shared].map(({ id, content }) => ({
        id,
        title: translateText(content.title, request.query.language, content.language),
      }));
    },
  );

  api.get<{ Querystring: { search?: string; channel?: string; channel_type?: string } }>(
    '/news/posts/search/',
    async (request) => {
      const { search = '', channel, channel_type = '' } = request.query;
      // An empty parameter has to become null here, as Number would turn it into 0.
      const channel_id = channel ? Number(channel) : null;
      const posts = tab(request, channel_type || 'all', channel_id);
      const words = search.toLowerCase().split(/\s+/);
      // Every word has to occur, in any order and even inside a longer word: "menü kantine" finds
      // a post titled "Menü" in the channel Kantine. An empty search gives one empty word, which
      // every text includes, so the whole tab is found.
      const found = posts.filter((post) => words.every((word) => textOf(post).includes(word)));
      return { search_str: search, channel_type, channel_id, posts: showPosts(request, found) };
    },
  );
}

function tab({ installation, person }: FastifyRequest, type: string, channel?: number | null) {
  return newsOf(installation).tab(type as TabType, person, channel);
}

/** The post from which an app asks on; it may have been deleted meanwhile. */
function heldPost({ installation, params }: FastifyRequest): Post {
  return newsOf(installation).find(Number((params as { id: string }).id)) ?? refuse(404);
}

/**
 * Keeps the order of the given posts, so they must come newest first for the page to hold those
 * closest to the held one.
 */
function olderThan(held: Post, posts: readonly Post[]): Post[] {
  return posts.filter((post) => byDate(post, held) > 0).slice(0, PAGE_SIZE);
}

/**
 * One value arrives as "5" and becomes [5]; two arrive as ["5", "7"] and become [5, 7]. Without
 * the parameter the list is empty.
 */
function numbersOf(values: Repeated = []): number[] {
  return [values].flat().map(Number);
}

/** Everything in which a search looks for its words. */
function textOf({ content, owner, shared }: Post): string {
  // A post without an owner can still be searched, since join leaves a missing name empty. The
  // text of a shared post is added, so its words also find the post that passes it on.
  const { channel, title, content_raw } = content;
  const texts = [title, content_raw, channel.name, owner?.first_name, owner?.last_name];
  return texts.join(' ').toLowerCase() + (shared ? ` ${textOf(shared)}` : '');
}
