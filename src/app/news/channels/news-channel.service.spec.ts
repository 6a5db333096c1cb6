import { TestBed } from '@angular/core/testing';

import { AuthService } from '@core/account/auth.service';
import { idsOf, newsChannel, newsPost, NewsServer } from '@testing/news-server';
import {
  CHANNEL_ALL,
  CHANNEL_IMPORTANT,
  CHANNEL_UNPUBLISHED,
  CHANNEL_UNREAD,
  NewsChannel,
} from '../news.model';
import { NewsPostUnreadService } from '../posts/lists/news-post-unread.service';
import { NewsChannelService } from './news-channel.service';

const PATH = '/news/channels/';
const CHANNELS = [newsChannel(1), newsChannel(2, { is_hidden: true }), newsChannel(3)];

describe('NewsChannelService', () => {
  let server: NewsServer;
  let service: NewsChannelService;

  beforeEach(() => {
    server = new NewsServer();
    server.channels = CHANNELS;
    service = TestBed.inject(NewsChannelService);
  });

  afterEach(() => vi.useRealTimers());

  it('loads the channels for the first reader, hidden ones last, and again after 5 minutes', () => {
    expect(service.channels$.value).toBeNull();
    server.logIn();
    server.answer();
    expect(idsOf(service.channels$.value ?? [])).toEqual([1, 3, 2]);

    service.update();
    vi.advanceTimersByTime(299_999);
    service.update();
    server.answer();
    expect(server.count(PATH)).toBe(1);
    vi.advanceTimersByTime(1);
    service.update();
    server.answer();
    expect(server.count(PATH)).toBe(2);
  });

  it('asks again at once after a failure, and keeps the channels that it has', () => {
    service.update();
    server.answer();
    server.replies.set(PATH, 500);
    service.update(true);
    server.answer();
    service.update();
    server.answer();
    expect(server.count(PATH)).toBe(3);
    expect(service.channels$.value).toHaveLength(3);
  });

  it('saves what is hidden, and tells it once the new list is there', () => {
    service.update();
    server.answer();
    const hidden = vi.fn(() => service.channels$.value?.at(-1)?.id);
    service.updateHidden$.subscribe(hidden);
    const settings = [{ channel: 1, is_hidden: true }];

    service.update(true);
    service.setSettings$(settings).subscribe();
    const request = server.http.expectOne(({ method }) => method === 'PUT');
    expect(request.request.body).toEqual(settings);
    request.flush([newsChannel(1, { is_hidden: true }), newsChannel(2), newsChannel(3)]);
    server.answer();

    vi.advanceTimersByTime(150);
    expect(hidden.mock.results).toEqual([{ type: 'return', value: 1 }]);
  });

  const tab = (id: number) => ({ type: 'channel' as const, channel: { id } as NewsChannel });

  it.each([
    { name: 'all', from: CHANNEL_ALL, previous: null, next: CHANNEL_UNREAD },
    { name: 'unread', from: CHANNEL_UNREAD, previous: CHANNEL_ALL, next: CHANNEL_IMPORTANT },
    { name: 'important', from: CHANNEL_IMPORTANT, previous: CHANNEL_UNREAD, next: tab(1) },
    { name: 'the first channel', from: tab(1), previous: CHANNEL_IMPORTANT, next: tab(3) },
    { name: 'the last channel', from: tab(2), previous: tab(3), next: null },
    { name: 'a lost channel', from: tab(9), previous: null, next: null },
    { name: 'unpublished', from: CHANNEL_UNPUBLISHED, previous: tab(2), next: null },
  ])('walks from $name to its neighbours', ({ from, previous, next }) => {
    service.update();
    server.answer();
    TestBed.inject(NewsPostUnreadService).addPostsUnread([newsPost(1)]);

    service.currentChannel = from;
    service.setPrevChannel();
    expect(service.currentChannel).toMatchObject(previous ?? from);
    service.currentChannel = from;
    service.setNextChannel();
    expect(service.currentChannel).toMatchObject(next ?? from);
  });

  it.each([
    { name: 'all', from: CHANNEL_ALL, previous: CHANNEL_ALL },
    { name: 'important', from: CHANNEL_IMPORTANT, previous: CHANNEL_ALL },
    { name: 'unpublished', from: CHANNEL_UNPUBLISHED, previous: CHANNEL_UNPUBLISHED },
  ])('walks only back from $name without channels', ({ from, previous }) => {
    service.currentChannel = from;
    service.setNextChannel();
    expect(service.currentChannel).toBe(from);
    service.setPrevChannel();
    expect(service.currentChannel).toBe(previous);
  });

  it('gives a property of a channel, also an empty one, or else the default', () => {
    server.channels = [newsChannel(1, { color: null as unknown as string })];
    expect(service.channelPropertyValueById(1, 'name')).toBe('');
    service.update();
    server.answer();
    expect(service.channelPropertyValueById(1, 'name')).toBe('Channel 1');
    expect(service.channelPropertyValueById(1, 'color', 'red')).toBeNull();
    expect(service.channelPropertyValueById(7, 'color', 'red')).toBe('red');
  });

  it('forgets channels and tab at a logout, without moving the page that is left', () => {
    service.update();
    server.answer();
    service.currentChannel = CHANNEL_UNREAD;

    TestBed.inject(AuthService).logout();

    expect(service.channels$.value).toEqual([]);
    expect(service.currentChannel).toBe(CHANNEL_ALL);
    expect(service.getCurrentChannel$.value).toBe(CHANNEL_UNREAD);
    server.logIn();
    server.answer();
    expect(service.channels$.value).toHaveLength(3);
  });
});
