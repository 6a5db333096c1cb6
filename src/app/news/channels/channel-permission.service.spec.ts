import { TestBed } from '@angular/core/testing';

import { AuthService } from '@core/account/auth.service';
import { NewsServer } from '@testing/news-server';
import { ChannelPermissionService } from './channel-permission.service';

const PATH = '/news/channels/channel_context_permissions/';
const PERMISSIONS = [{ channel_id: 1, permissions: ['add_post'] }];

describe('ChannelPermissionService', () => {
  afterEach(() => vi.useRealTimers());

  it('asks every minute, also after a failure, and forgets everything at a logout', () => {
    const server = new NewsServer();
    server.replies.set(PATH, PERMISSIONS);
    const { permissions$ } = TestBed.inject(ChannelPermissionService);
    server.answer();
    server.replies.set(PATH, 500);
    server.pass(60);
    expect(permissions$.value).toEqual(PERMISSIONS);
    server.replies.set(PATH, []);
    server.pass(60);
    expect(permissions$.value).toEqual([]);
    server.replies.set(PATH, PERMISSIONS);
    server.pass(60);

    TestBed.inject(AuthService).logout();
    server.pass(120);

    expect(permissions$.value).toEqual([]);
    expect(server.count(PATH)).toBe(5);
  });

  it.each([
    { after: 'a failure', go: (server: NewsServer) => server.pass(5) },
    { after: 'a login', go: () => TestBed.inject(AuthService).login$.next(true) },
  ])('does not wait a minute after $after', ({ go }) => {
    const server = new NewsServer();
    server.replies.set(PATH, 500);
    const { permissions$ } = TestBed.inject(ChannelPermissionService);
    server.answer();

    server.replies.set(PATH, PERMISSIONS);
    go(server);
    server.answer();

    expect(permissions$.value).toEqual(PERMISSIONS);
  });
});
