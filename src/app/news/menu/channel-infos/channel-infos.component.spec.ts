/*
 * Leads the component through one session: a channel that loads, a channel whose request fails,
 * and a tab that is no channel. Each request for receivers gets a Subject of its own, kept by
 * path, so the test decides when an answer or an error arrives.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, Subject } from 'rxjs';
import { page } from 'vitest/browser';

import { ContactRecord } from '@contacts/contact.model';
import { useServer } from '@testing/core-testing';
import { newsChannel } from '@testing/news-server';
import { NewsChannelService } from '../../channels/news-channel.service';
import { CHANNEL_ALL } from '../../news.model';
import { ChannelInfosComponent } from './channel-infos.component';

const LEA: ContactRecord = { id: 1, first_name: 'Lea', last_name: 'Meier' };

describe('ChannelInfosComponent', () => {
  it('follows the channel, waits only as long as there is something to come, and closes', async () => {
    const replies = new Map<string, Subject<readonly ContactRecord[]>>();
    // Anything but receivers never gets an answer. A repeated request for the same path would put
    // a new Subject in the map.
    const get$ = (path: string) => {
      if (!path.includes('receiver_infos')) {
        return NEVER;
      }
      replies.set(path, new Subject());
      return replies.get(path)!;
    };
    useServer({ get$: get$ as never });
    const newsChannelService = TestBed.inject(NewsChannelService);
    // Wraps the channel in a new object at each call, so a comparison by reference would take a
    // second select(1) for a change.
    const select = (id: number) =>
      (newsChannelService.currentChannel = { type: 'channel', channel: newsChannel(id) });
    select(1);
    const fixture = TestBed.createComponent(ChannelInfosComponent);
    const requestClose = vi.fn();
    fixture.componentInstance.requestClose.subscribe(requestClose);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const isWaiting = () => !!element.querySelector('zen-base-loading-item');

    // A tap on the tab that is open must not ask anew.
    const first$ = replies.get('/news/channels/1/receiver_infos')!;
    select(1);
    // The first request still has its subscriber, so choosing the same channel again has not
    // dropped it.
    expect(first$.observed).toBe(true);
    first$.next([LEA]);
    first$.complete();
    await expect.element(page.getByText('Lea Meier')).toBeVisible();
    expect(isWaiting()).toBe(false);

    select(2);
    await vi.waitFor(() => expect(isWaiting()).toBe(true));
    expect(element.textContent).not.toContain('Lea Meier');
    replies.get('/news/channels/2/receiver_infos')!.error(new Error('no connection'));
    await expect.element(page.getByRole('alert')).toBeVisible();
    await vi.waitFor(() => expect(isWaiting()).toBe(false));

    expect(requestClose).not.toHaveBeenCalled();
    newsChannelService.currentChannel = CHANNEL_ALL;
    // Nothing is awaited here: the request to close must come synchronously with the change of
    // tab.
    expect(requestClose).toHaveBeenCalledOnce();
  });
});
