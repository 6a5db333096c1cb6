import { safeColor } from '@core/safety/safe-color';
import { NewsPost } from '../news.model';

/** The post whose texts and pictures are shown: the post itself, or the one that it passes on. */
export function contentOf(post: NewsPost): NewsPost {
  return (post.post_type === 'sharing' && post.share_post) || post;
}

/** Empty for a former colleague, whose names the server has forgotten. */
export function ownerNameOf({ owner_info }: Pick<NewsPost, 'owner_info'>): string {
  return [owner_info?.first_name, owner_info?.last_name].filter(Boolean).join(' ');
}

/** The colour of the post's channel. */
export function colorOf(post: NewsPost | undefined): string | null {
  return safeColor(post?.channel_info?.color);
}
