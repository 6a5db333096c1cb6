/*
 * Checks which posts lie beside the shown one, for each kind of tab. Every case fills the same
 * lists, picks a tab, builds the finder and then asks it for both directions. The order matters,
 * because the finder copies some of the lists when it is built.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';

import { useServer } from '@testing/core-testing';
import { newsChannel, newsPost } from '@testing/news-server';
import { NewsChannelService } from '../../channels/news-channel.service';
import {
  CHANNEL_ALL,
  CHANNEL_IMPORTANT,
  CHANNEL_UNREAD,
  CurrentChannel,
  NewsPost,
} from '../../news.model';
import { NewsPostUnreadService } from '../../posts/lists/news-post-unread.service';
import { NewsPostService } from '../../posts/news-post.service';
import { PostNeighbours } from './post-neighbours';

const CHANNEL: CurrentChannel = { type: 'channel', channel: newsChannel(1) };

describe('PostNeighbours', () => {
  // In the feed 9, 8, 7, "next" is one place up and "prev" one place down. A post that isn't in a
  // list has index -1, so "prev" gives the first entry: 9 for post 2 in the feed, 8 among the
  // unread.
  it.each<[string, CurrentChannel, Partial<NewsPost>, unknown]>([
    ['inside the feed', CHANNEL_ALL, { id: 8 }, { next: 9, prev: 7 }],
    ['of the newest post', CHANNEL_ALL, { id: 9 }, { next: null, prev: 8 }],
    ['below the loaded feed', CHANNEL_ALL, { id: 7 }, { next: 8, prev: 'older' }],
    ['of a post beside the feed', CHANNEL_ALL, { id: 2 }, { next: 9, prev: 9 }],
    ['among the unread posts', CHANNEL_UNREAD, { id: 5 }, { next: 8, prev: 3 }],
    ['of a post that was read already', CHANNEL_UNREAD, { id: 2 }, { next: null, prev: 8 }],
    ['where there is no other', CHANNEL_IMPORTANT, { id: 8 }, { next: null, prev: null }],
    [
      'in a channel as the server names them',
      CHANNEL,
      { id: 8, next_post_id: null, prev_post_id: 4 },
      { next: null, prev: 4 },
    ],
    ['in a channel before the server has named them', CHANNEL, { id: 8 }, { next: 9, prev: 7 }],
  ])('finds the neighbours %s', (_, tab, post, expected) => {
    useServer({ get$: () => EMPTY });
    const newsPostService = TestBed.inject(NewsPostService);
    newsPostService.setReceivedPosts([9, 8, 7].map((id) => newsPost(id)));
    newsPostService.setReceivedChannelPosts(1, []);
    newsPostService.posts$.next([9, 8, 7].map((id) => newsPost(id)));
    const { unread$, unreadPosts$ } = TestBed.inject(NewsPostUnreadService);
    unreadPosts$.next([8, 5].map((id) => newsPost(id)));
    // Joined behind 8, 5 and freed of duplicates, these give 8, 5, 3, so post 5 lies between 8 and
    // 3.
    unread$.next([5, 3, 8].map((id) => ({ id, channel_id: 1 })));
    TestBed.inject(NewsChannelService).currentChannel = tab;

    // Its fields call inject, which works only inside an injection context. The lists emptied
    // afterwards must not change the result.
    const neighbours = TestBed.runInInjectionContext(() => new PostNeighbours());
    // Reading a post takes it out of the list.
    unreadPosts$.next([]);
    unread$.next([]);

    const shown = newsPost(post.id!, post);
    expect({
      next: neighbours.find(shown, 'next'),
      prev: neighbours.find(shown, 'prev'),
    }).toEqual(expected);
  });
});
