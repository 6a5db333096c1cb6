/*
 * Checks which tab and which permissions together bring up the button, and in which colour. Each
 * row sets the current channel and the permissions on the injected services, waits for the
 * rendering and reads the background of the button. A row whose colour is undefined expects no
 * button at all.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';

import { useServer } from '@testing/core-testing';
import { newsChannel } from '@testing/news-server';
import { ChannelPermissionService } from '../../channels/channel-permission.service';
import { NewsChannelService } from '../../channels/news-channel.service';
import {
  CHANNEL_ALL,
  CHANNEL_IMPORTANT,
  CHANNEL_UNPUBLISHED,
  CHANNEL_UNREAD,
  CurrentChannel,
} from '../../news.model';
import { CreatePostButtonComponent } from './create-post-button.component';

/**
 * Channel 1 is listed without any right, so being listed must not be enough to get the button.
 */
const READ_ONLY = { channel_id: 1, permissions: [] };
const WRITE = { channel_id: 2, permissions: ['add_post'] };

function channel(id: number): CurrentChannel {
  return { type: 'channel', channel: newsChannel(id, { color: 'rgb(1, 2, 3)' }) };
}

describe('CreatePostButtonComponent', () => {
  it.each([
    { tab: CHANNEL_ALL, permissions: [], color: undefined },
    { tab: CHANNEL_ALL, permissions: [READ_ONLY], color: undefined },
    { tab: CHANNEL_ALL, permissions: [READ_ONLY, WRITE], color: '' },
    { tab: channel(1), permissions: [READ_ONLY, WRITE], color: undefined },
    { tab: channel(2), permissions: [READ_ONLY, WRITE], color: 'rgb(1, 2, 3)' },
    { tab: CHANNEL_UNREAD, permissions: [WRITE], color: undefined },
    { tab: CHANNEL_IMPORTANT, permissions: [WRITE], color: undefined },
    { tab: CHANNEL_UNPUBLISHED, permissions: [WRITE], color: undefined },
  ])('stands where the user may write: $tab.type, $color', async ({ tab, permissions, color }) => {
    // This get$ never emits, so no answer from it can replace the values set below.
    useServer({ get$: () => NEVER });
    const fixture = TestBed.createComponent(CreatePostButtonComponent);
    TestBed.inject(NewsChannelService).currentChannel = tab;
    TestBed.inject(ChannelPermissionService).permissions$.next(permissions);
    await fixture.whenStable();

    const button = (fixture.nativeElement as HTMLElement).querySelector('button');
    // Without a button the optional chain gives undefined, while a button that has no background
    // of its own gives an empty string. That tells the second row from the third.
    expect(button?.style.backgroundColor).toBe(color);
  });
});
