import { isBlocked } from '../contacts/blocks.ts';
import { featureState, type Installation } from '../frame/installation.ts';
import { now } from '../frame/time.ts';
import type { Person } from '../people.ts';
import { type Channel, createChannels, isReceiver } from './channels.ts';
import { byDate, isImportant, isPublished, type Post, type PostContent } from './post.ts';
import { History } from './story/history.ts';

/** The app takes a page of fewer than 5 posts for the last one. */
export const PAGE_SIZE = 20;

export type TabType = 'all' | 'unread' | 'important' | 'unpublished' | 'channel';

/** The news of one company. Every list begins with the newest post. */
export class NewsState {
  readonly channels = createChannels();
  /** Milliseconds until a video that somebody sends can be watched. */
  videoConversion = 15_000;

  private readonly _history: History;
  private readonly _installation: Installation;
  // Deleted ones stay: somebody's app may still ask for what is older than they are.
  private readonly _posts: Post[] = [];

  constructor(installation: Installation) {
    this._installation = installation;
    this._history = new History(this, installation);
    this._history.write(installation.postCount);
  }

  get posts(): Post[] {
    return this._posts.filter((post) => !post.isDeleted);
  }

  add(content: PostContent, owner: Person | null, given: Partial<Post> = {}): Post {
    // A post with videos comes out as soon as they can be watched.
    const ready = content.videos.map(({ readyAt }) => readyAt);
    const created_at = given.created_at ?? [now(), ...ready].sort().at(-1) ?? now();
    const post: Post = {
      id: this._installation.nextId(),
      owner,
      shared: null,
      content,
      created_at,
      updated_at: created_at,
      remindedAt: '',
      isDeleted: false,
      likedBy: new Set(),
      readBy: new Set(owner && [owner.id]),
      comments: [],
      ...given,
    };
    this._posts.push(post);
    return post;
  }

  /** A colleague posts something for everybody. */
  addColleaguePost(): Post {
    return this._history.continue();
  }

  /** Takes the post away, and with it every post that passes it on. */
  delete(post: Post): void {
    for (const other of this._posts) {
      other.isDeleted ||= other === post || other.shared === post;
    }
  }

  find(id: number): Post | undefined {
    return this._posts.find((post) => post.id === id);
  }

  /** The post that has this picture. */
  findByImage(imageId: number): Post | undefined {
    return this._posts.find(({ content }) => content.images.some(({ id }) => id === imageId));
  }

  /** The posts that pass this one on. */
  sharesOf(post: Post): Post[] {
    return this._posts.filter(({ shared, isDeleted }) => shared === post && !isDeleted);
  }

  /** What the person finds on a tab; the one of a channel needs the channel's id. */
  tab(type: TabType, person: Person, channelId?: number | null): Post[] {
    const posts = this.posts.sort(byDate);
    if (type === 'unpublished') {
      return posts.filter((post) => post.owner === person && !isPublished(post));
    }
    const received = posts.filter(
      (post) =>
        isPublished(post) &&
        isReceiver(post.content.channel, person) &&
        !isBlocked(this._installation, person, post.owner),
    );
    if (type === 'channel') {
      return received.filter(({ content }) => content.channel.id === channelId);
    }
    const feed = received.filter(({ content }) => !content.channel.hiddenFor.has(person.id));
    if (type === 'unread') {
      return feed.filter(({ readBy }) => !readBy.has(person.id));
    }
    return type === 'important' ? feed.filter(isImportant) : feed;
  }

  receiversOf(channel: Channel): Person[] {
    return this._installation.people.filter((person) => isReceiver(channel, person));
  }
}

export const newsOf = featureState((installation) => new NewsState(installation));
