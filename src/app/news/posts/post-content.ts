import { NewsPost } from '../news.model';

/** The post whose texts and pictures are shown: the post itself, or the one that it passes on. */
export function contentOf(post: NewsPost): NewsPost {
  return (post.post_type === 'sharing' && post.share_post) || post;
}
