import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { Account } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import { NAVIGATION_ITEM_LOADER } from '@core/navigation/navigation.service';
import { NewsChannel, NewsPost } from '@news/news.model';
import { BaseNavigationItems } from '../app/base-navigation-items';
import { API, startCore, storeLogin } from './core-testing';

const MINUTE = 60_000;
const ACCOUNT = { id: 1 } as Account;
export const NOW = Date.parse('2026-03-10T12:00:00Z');

/** A post of channel 1. The higher its id, the newer it is. */
export function newsPost(id: number, changes: Partial<NewsPost> = {}): NewsPost {
  return {
    id,
    title: `Post ${id}`,
    channel: 1,
    created_at: new Date(NOW + (id - 1000) * MINUTE).toISOString(),
    updated_at: '2026-03-10T12:00:00Z',
    published: true,
    is_important: false,
    is_important_state: 0,
    like_count: 0,
    comments_count: 0,
    user_liked: false,
    post_type: 'post',
    ...changes,
  } as NewsPost;
}

/** The posts with the ids from the first to the last, newest first. */
export function newsPosts(first: number, last: number): readonly NewsPost[] {
  return Array.from({ length: last - first + 1 }, (_, index) => newsPost(last - index));
}

export function newsChannel(id: number, changes: Partial<NewsChannel> = {}): NewsChannel {
  return { id, name: `Channel ${id}`, color: 'red', is_hidden: false, ...changes } as NewsChannel;
}

/** Plays an installation with news for a user who is logged in. */
export class NewsServer {
  /** Newest first. */
  posts: readonly NewsPost[] = [];
  channels: readonly NewsChannel[] = [1, 2, 3].map((id) => newsChannel(id));
  pageSize = 10;
  /** Fixed answers by path; a number refuses with that status. */
  readonly replies = new Map<string, unknown>([['/whoami/', ACCOUNT]]);
  /** What was asked since the start, without the address of the server. */
  readonly asked: string[] = [];

  readonly http: HttpTestingController;

  constructor() {
    vi.useFakeTimers({ now: NOW });
    const navigationItems = {
      provide: NAVIGATION_ITEM_LOADER,
      useValue: BaseNavigationItems,
      multi: true,
    };
    this.http = startCore({}, [navigationItems]);
    storeLogin();
  }

  /** Lets the account arrive at once, as it otherwise does shortly after the start or a login. */
  logIn(): void {
    storeLogin();
    TestBed.inject(ProfileService).account$.next(ACCOUNT);
  }

  /** Answers what was asked, and what the app asks because of the answers. */
  answer(): void {
    for (let open = this.http.match(() => true); open.length; open = this.http.match(() => true)) {
      open.filter(({ cancelled }) => !cancelled).forEach((request) => this._answer(request));
    }
  }

  /** Lets time pass, second by second, and answers meanwhile. */
  pass(seconds: number): void {
    for (let second = 0; second < seconds; second++) {
      vi.advanceTimersByTime(1000);
      this.answer();
    }
  }

  /** How often something was asked whose path begins so. */
  count(path: string): number {
    return this.asked.filter((asked) => asked.startsWith(path)).length;
  }

  private _answer(request: TestRequest): void {
    const path = request.request.url.slice(API.length);
    this.asked.push(request.request.urlWithParams.slice(API.length));
    const reply = this.replies.has(path) ? this.replies.get(path) : this._replyTo(path);
    if (typeof reply === 'number') {
      request.flush(null, { status: reply, statusText: 'refused' });
    } else {
      // The app must not rely on getting the same objects again.
      request.flush(structuredClone(reply) as object);
    }
  }

  private _replyTo(path: string): unknown {
    const [, kind, id, list] = /^\/news\/(posts|channels)\/(\d+)?\/?(\w+)?/.exec(path) ?? [];
    if (kind === 'channels') {
      const posts = this.posts.filter(({ channel }) => channel === Number(id));
      return id ? { posts: posts.slice(0, this.pageSize) } : list ? [] : this.channels;
    }
    if (!kind || (!id && list)) {
      return [];
    }
    return id ? this._replyAbout(Number(id), list) : this._feed.slice(0, this.pageSize);
  }

  private _replyAbout(id: number, list: string | undefined): unknown {
    const post = this.posts.find((other) => other.id === id);
    if (!post || !list) {
      return post ?? 404;
    }
    const posts =
      list === 'older_channel_posts'
        ? this.posts.filter(({ channel }) => channel === post.channel)
        : this._feed;
    const position = posts.indexOf(post);
    return list === 'newer_posts'
      ? posts.slice(0, position)
      : posts.slice(position + 1, position + 1 + this.pageSize);
  }

  private get _feed(): readonly NewsPost[] {
    const hidden = this.channels.filter(({ is_hidden }) => is_hidden).map(({ id }) => id);
    return this.posts.filter(({ channel }) => !hidden.includes(channel));
  }
}

export function idsOf(records: readonly { readonly id: number }[]): readonly number[] {
  return records.map(({ id }) => id);
}
