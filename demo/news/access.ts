/*
 * Decides from a post, its channel and a person what is allowed, without changing any of them.
 */
import type { Person } from '../people.ts';
import { type ChannelOption, isAuthor } from './channels.ts';
import { isPublished, type Post } from './post.ts';

/**
 * Besides the owner, an admin or editor may edit if the channel takes posts from that role and the
 * person receives it.
 */
export function canEdit({ content, owner }: Post, person: Person): boolean {
  return owner === person || (person.role !== 'member' && isAuthor(content.channel, person));
}

export function canDelete({ owner }: Post, person: Person): boolean {
  return owner === person || person.role === 'admin';
}

/** What readers can do with the post; channels may decide it for all of theirs. */
export function abilitiesOf(post: Post) {
  const { channel, ...content } = post.content;
  // The channel's 0 or 1 overrules the post, only 2 lets the post's own choice count, and an
  // unpublished post allows nothing.
  const isAble = (option: ChannelOption, choice: boolean) =>
    isPublished(post) && (option === 2 ? choice : option === 1);
  return {
    ability_like: isAble(channel.like_options, content.like_options),
    ability_comment: isAble(channel.comment_options, content.comment_options),
    ability_share: isAble(channel.share_options, content.share_options),
  };
}
