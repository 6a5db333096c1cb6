import { NewsPost } from '../news.model';

export function createdAt({ created_at }: Pick<NewsPost, 'created_at'>): number {
  return new Date(created_at).getTime();
}

/** The posts, newest first. */
export function sortByCreatedAtDesc(posts: readonly NewsPost[]): readonly NewsPost[] {
  return [...posts].sort((left, right) => createdAt(right) - createdAt(left));
}

/** Whether the post waits for its time, or its time is over. */
export function isOutsidePublication(
  { publish_from, publish_until }: Pick<NewsPost, 'publish_from' | 'publish_until'>,
  now: number,
): boolean {
  return (
    (!!publish_from && Date.parse(publish_from) > now) ||
    (!!publish_until && Date.parse(publish_until) < now)
  );
}

/** The posts that wait for their time, the next one first, and then those whose time is over. */
export function sortByPublication(posts: readonly NewsPost[], now: number): readonly NewsPost[] {
  const timeOf = ({ publish_from }: NewsPost) => {
    const time = Date.parse(publish_from ?? '');
    return time > now ? time : Infinity;
  };
  // `Infinity - Infinity` is NaN: posts whose time is over keep their order.
  return [...posts].sort((left, right) => timeOf(left) - timeOf(right) || 0);
}

export function isImportantAt(post: NewsPost, now: number): boolean {
  const { important_from, important_until } = post;
  if (post.is_important_state !== 2) {
    return post.is_important;
  }
  return (
    (!!important_from || !!important_until) &&
    (!important_from || Date.parse(important_from) < now) &&
    (!important_until || now <= Date.parse(important_until))
  );
}

/** Whether what the server sent shows something else than the post that is held. */
export function isPostChanged(held: NewsPost, received: NewsPost): boolean {
  return (
    held.like_count !== received.like_count ||
    held.comments_count !== received.comments_count ||
    held.updated_at !== received.updated_at ||
    // A reminder may move a post to the top without changing it otherwise.
    createdAt(held) !== createdAt(received) ||
    transcodedVideos(held) !== transcodedVideos(received) ||
    (held.images?.length ?? 0) !== (received.images?.length ?? 0)
  );
}

function transcodedVideos({ videos }: NewsPost): number {
  return videos?.filter((video) => video.is_transcoded).length ?? 0;
}

/** The ids whose titles the cards of the posts show: their own, and those of the posts they share. */
export function titleIds(posts: readonly NewsPost[]): readonly number[] {
  return posts.flatMap(({ id, share_post }) => (share_post ? [id, share_post.id] : [id]));
}
