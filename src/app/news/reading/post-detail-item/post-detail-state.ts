/** What of a post is shown: the post itself, or what lies over it. */
export const PostDetailState = {
  read: 'read',
  edit: 'edit',
  clone: 'clone',
  info: 'info',
  share: 'share',
} as const;
export type PostDetailState = (typeof PostDetailState)[keyof typeof PostDetailState];
