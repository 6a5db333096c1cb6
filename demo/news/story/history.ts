/*
 * Fills the news with made-up posts, with readers, likes and comments, and later adds single new
 * ones. A post grows out of its number: the number decides the draft, the channel, the extras and
 * the reactions, so the same number leads to the same choices. `write` goes from the oldest post
 * to the newest, and for each one the content is built first, then the author is picked, then the
 * post is added and reacted to. Times count back from the present, and ids come from the
 * installation's shared counter.
 */
import { readFileSync } from 'node:fs';

import { createComment } from '../../comments/comments.ts';
import { DELETED_FILE_ID, HOUSE_RULES_ID, TEMPLATES_ID, WAGES_ID } from '../../docs/story.ts';
import type { Installation } from '../../frame/installation.ts';
import { createPdf } from '../../frame/pdf.ts';
import { DAY, HOUR } from '../../frame/time.ts';
import { type Person, pick, scatter } from '../../people.ts';
import { abilitiesOf } from '../access.ts';
import { type Channel, isAuthor } from '../channels.ts';
import { type Links, NO_LINKS } from '../links.ts';
import {
  type Attachment,
  EMPTY_CONTENT,
  keepAttachment,
  NO_SETTINGS,
  type Post,
  type PostContent,
} from '../post.ts';
import type { NewsState } from '../state.ts';
import { composeDraft, composeRemark, composeShareTitle } from './texts.ts';

/** The wages are for few to see. */
const LINKS: Links = {
  documents: [
    { type: 'file', id: HOUSE_RULES_ID },
    { type: 'folder', id: TEMPLATES_ID },
    { type: 'folder', id: WAGES_ID },
    { type: 'file', id: DELETED_FILE_ID },
  ],
  forms: [1, 2],
  polls: [1],
  timeslots: [1],
};

/**
 * Read once, when the module loads, and shared by all installations. A missing video therefore
 * already fails the import.
 */
const VIDEOS = ['ausflug', 'lager', 'werkstatt'].map((name) => ({
  name: `${name}.mp4`,
  type: 'video/mp4',
  content: readFileSync(new URL(`videos/${name}.mp4`, import.meta.url)),
}));

/** Writes posts as the people of the company would; each number gives another one. */
export class History {
  private readonly _news: NewsState;
  private readonly _installation: Installation;
  private readonly _videos: readonly string[];
  /**
   * Continued posts search from 10,001 upwards, far from the small numbers of the past.
   */
  private _lastNumber = 10_000;

  /**
   * `NewsState` passes itself in while it is still being constructed, so nothing of it is used
   * here beyond keeping the reference. Its posts are written by the separate call of `write`.
   */
  constructor(news: NewsState, installation: Installation) {
    this._news = news;
    this._installation = installation;
    this._videos = VIDEOS.map((video) => installation.keepFile(video));
  }

  /** Adds the posts of the past; the newest one has the number 0, however many there are. */
  write(count: number): void {
    const times = pastTimes(count);
    // Times run from new to old, so the last one is the oldest. Without any posts there is none,
    // and the present stands in.
    const start = times.at(-1) ?? Date.now();
    this._addHidden(start - HOUR, { publish_until: isoTime(Date.now() - DAY) });
    let last: Post | null = null;
    for (let number = count - 1; number >= 0; number--) {
      // Every 17th number passes on the post written just before it: number 9 shares number 10,
      // number 26 shares number 27. The very first post has nothing to share, and a post that may
      // not be shared is followed by an ordinary one.
      const isShare: boolean = number % 17 === 9 && !!last && abilitiesOf(last).ability_share;
      last = this._addPost(number, times[number], isShare ? last : null);
      this._react(last, number);
    }
    this._addHidden(Date.now(), { publish_from: isoTime(Date.now() + DAY) });
  }

  /** Adds a new post that everybody gets. */
  continue(): Post {
    // The number found is kept, so the next call searches beyond it and does not repeat this post.
    this._lastNumber = this._findNumber(this._lastNumber + 1, ({ department }) => !department);
    return this._addPost(this._lastNumber);
  }

  /** Adds a post of its own, or one that passes another on. */
  private _addPost(number: number, time = Date.now(), shared: Post | null = null): Post {
    const content = shared ? this._shareOf(shared, number) : this._contentOf(number, time);
    const { channel } = content;
    const authors = this._news.receiversOf(channel).filter((person) => isAuthor(channel, person));
    // Numbers 40, 81, 122 and so on have no owner, like posts of people who are gone.
    const hasLeft = number % 41 === 40;
    const owner = hasLeft ? null : pick(authors, scatter(number, 1));
    return this._news.add(content, owner, { shared, created_at: isoTime(time) });
  }

  /** Gives each of those one signs in as a post that only they can see. */
  private _addHidden(time: number, window: Partial<PostContent>): void {
    for (const owner of this._installation.people.slice(0, 3)) {
      // Each owner's search starts at a different hundred, 200 for id 2, so that their drafts
      // differ.
      const number = this._findNumber(owner.id * 100, ({ authors }) => authors.includes('member'));
      // The window comes last because it has to replace the empty publishing times of the content.
      const content = { ...this._contentOf(number, time), ...window };
      this._news.add(content, owner, { created_at: isoTime(time) });
    }
  }

  /** The next number whose post belongs to such a channel. */
  private _findNumber(number: number, isWanted: (channel: Channel) => boolean): number {
    // Goes on until a draft lands in a wanted channel. Some draft has to do so, or the recursion
    // would not end.
    const isFound = isWanted(this._channelOf(composeDraft(number).channel));
    return isFound ? number : this._findNumber(number + 1, isWanted);
  }

  private _channelOf(wanted: string): Channel {
    // The cast holds only as long as each channel name used in the drafts and in `_shareOf` exists
    // among the channels.
    return this._news.channels.find(({ name }) => name === wanted) as Channel;
  }

  private _contentOf(number: number, time: number): PostContent {
    // These three are taken out because the post keeps them under other names or only uses them
    // for its pictures.
    const { isMarkdown, scene, text, ...draft } = composeDraft(number);
    const channel = this._channelOf(draft.channel);
    // Number 12 with two pictures gets 120 and 121. With at most five pictures, a post never runs
    // into the numbers of the next one.
    const pictures = Array.from(
      { length: pick([1, 0, 1, 2, 1, 5], scatter(number, 2)) },
      (_, index) => `/media/news/${scene}-${number * 10 + index}.webp`,
    );
    // The extras follow remainders, so they fall on fixed numbers: videos on 6 and 25, attachments
    // on 5 and 16, links on 3 and 16. Number 16 thus has both an attachment and links.
    const video = number % 19 === 6 ? pick(this._videos, number) : null;
    return {
      ...NO_SETTINGS,
      ...draft,
      channel,
      content_raw: text,
      is_markdown_enabled: isMarkdown,
      comment_options: number % 10 !== 4,
      share_options: true,
      is_important_state: channel.is_always_push ? 2 : 0,
      important_until: channel.is_always_push ? isoTime(time + 7 * DAY) : null,
      images: pictures.map((url) => ({ id: this._installation.nextId(), url })),
      videos: video ? [this._videoOf(video, scene, time)] : [],
      attachements: number % 11 === 5 ? [this._attachmentOf(draft.title)] : [],
      links: number % 13 === 3 ? LINKS : NO_LINKS,
    };
  }

  private _videoOf(video: string, scene: string, time: number) {
    const id = this._installation.nextId();
    return { id, video, thumbnail: `/media/news/${scene}-${id}.webp`, readyAt: isoTime(time) };
  }

  private _attachmentOf(title: string): Attachment {
    const content = createPdf([title, 'Seeblick AG']);
    const file = { name: 'Merkblatt.pdf', type: 'application/pdf', content };
    return keepAttachment(this._installation, file);
  }

  private _shareOf({ content }: Post, number: number): PostContent {
    // A share goes to a different channel than its original: from 'Aktuell' to 'Freizeit', from
    // anywhere else to 'Aktuell'.
    const isPublic = content.channel.name === 'Aktuell';
    const channel = this._channelOf(isPublic ? 'Freizeit' : 'Aktuell');
    const { language } = content;
    return { ...EMPTY_CONTENT, channel, language, title: composeShareTitle(language, number) };
  }

  /** Lets people read, like and discuss a post of the past. */
  private _react(post: Post, number: number): void {
    const { ability_comment, ability_like } = abilitiesOf(post);
    // Everybody has read all but the newest posts, some more of them and some fewer.
    const readers = this._news
      .receiversOf(post.content.channel)
      .filter((person) => person.is_ever_logged_in && number > 3 + (scatter(person.id, 1) % 18));
    // The threshold lies between 3 and 20: nobody here reads the posts 0 to 3, and from 21 on
    // everybody who ever logged in does. Only readers can like, roughly one in 3 to one in 11,
    // depending on the number.
    for (const { id } of readers) {
      post.readBy.add(id);
      if (ability_like && scatter(number, id) % (3 + (number % 9)) === 0) {
        post.likedBy.add(id);
      }
    }
    // Without readers there is nobody to pick as the author of a comment.
    if (ability_comment && readers.length) {
      this._discuss(post, number, readers);
    }
  }

  private _discuss(post: Post, number: number, people: readonly Person[]): void {
    const count = pick([0, 2, 0, 1, 4, 0, 9], number);
    for (let index = 0; index < count; index++) {
      // The third, sixth and ninth remarks answer the one before them, which is never an answer
      // itself, so answers stay one level deep. This needs the comments to be pushed in order,
      // onto a post that has none yet.
      const isAnswer = index % 3 === 2;
      const text = composeRemark(post.content.language, number + index, isAnswer);
      // Comments follow 24 minutes apart, the third one 72 minutes after the post. For recent
      // posts the time is capped at the present.
      const time = Date.parse(post.created_at) + (index + 1) * 0.4 * HOUR;
      post.comments.push(
        createComment(this._installation.nextId(), pick(people, scatter(number, index)), text, {
          created_at: isoTime(Math.min(time, Date.now())),
          parent_comment: isAnswer ? (post.comments[index - 1]?.id ?? null) : null,
        }),
      );
    }
  }
}

/** Times of posts, from now back into the past; at night nobody posts. */
function pastTimes(count: number): number[] {
  let time = Date.now();
  return Array.from({ length: count }, (_, index) => {
    // Each post is 4 to 233 minutes older than the one before. A time before six in the morning
    // moves back nine more hours, so 03:00 becomes 18:00 of the previous day. The shift stays in
    // `time`, which keeps the list in falling order.
    time -= (4 + (scatter(index, 1) % 230)) * 60_000;
    time -= new Date(time).getHours() < 6 ? 9 * HOUR : 0;
    return time;
  });
}

function isoTime(time: number): string {
  return new Date(time).toISOString();
}
