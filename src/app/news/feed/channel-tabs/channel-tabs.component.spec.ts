/*
 * Runs the tabs with the real channel service, while the server gives no answer, so that channels
 * and important posts are those that a test pushes in. The tests cover when a list is built and
 * kept, the way back from an empty unread tab, and how swipes move the selection. For swipes the
 * clock is faked after the component has settled, because the pause between two swipes decides
 * whether the second one counts.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';

import { ScrollService } from '@shell/touch/scroll.service';
import { SwipeEvent } from '@shell/touch/swipe.directive';
import { useServer } from '@testing/core-testing';
import { newsChannel } from '@testing/news-server';
import { NewsChannelService } from '../../channels/news-channel.service';
import { CHANNEL_UNREAD } from '../../news.model';
import { NewsPostImportantService } from '../../posts/lists/news-post-important.service';
import { ChannelTabsComponent } from './channel-tabs.component';

/**
 * An empty object will do, as the component takes the direction from the subject that emits and
 * doesn't read the event.
 */
const SWIPE = {} as SwipeEvent;
const LIST = 'zen-base-channel-item-list';

describe('ChannelTabsComponent', () => {
  async function open() {
    useServer({ get$: () => NEVER });
    const newsChannelService = TestBed.inject(NewsChannelService);
    newsChannelService.channels$.next([newsChannel(1), newsChannel(2), newsChannel(3)]);
    const fixture = TestBed.createComponent(ChannelTabsComponent);
    fixture.componentRef.setInput('isCovered', false);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    // The fixed width and the position give the tabs a place that can be measured against the left
    // edge of this element.
    element.style.cssText = 'position: relative; width: 300px; height: 300px';
    return { element, fixture, newsChannelService };
  }

  it('builds the list of a tab when somebody looks at it, and keeps it in its place', async () => {
    const { element, fixture, newsChannelService } = await open();
    const lists = () => [...element.querySelectorAll(LIST)];
    // The feed counts as seen from the start; the three channels have no list yet.
    expect(lists()).toHaveLength(1);

    newsChannelService.currentChannel = { type: 'channel', channel: newsChannel(2) };
    // The list is built after an animation frame and a further task, so the test polls for it. The
    // place is polled too, as the tab may still be moving.
    await vi.waitFor(() => expect(lists()).toHaveLength(2));
    const list = lists()[1]!;
    const left = element.getBoundingClientRect().left;
    await vi.waitFor(() => expect(list.getBoundingClientRect().left).toBe(left));

    // A tab comes before it, and the channels change.
    TestBed.inject(NewsPostImportantService).important$.next([{ id: 1, channel_id: 1 }]);
    // Channel 2 comes as a new object with another name, and channel 3 goes.
    newsChannelService.channels$.next([newsChannel(1), newsChannel(2, { name: 'Another name' })]);
    await fixture.whenStable();

    // The same DOM element, not an equal one: a list built anew would lose its scroll position.
    expect(lists()[1]).toBe(list);
    expect(list.getBoundingClientRect().left).toBe(left);
    expect(list.checkVisibility({ visibilityProperty: true })).toBe(true);
  });

  it('shows all posts when there are no unread ones', async () => {
    const { newsChannelService } = await open();
    newsChannelService.currentChannel = CHANNEL_UNREAD;
    // Holds at once, since the component switches back while the new channel is being announced.
    expect(newsChannelService.currentChannel.type).toBe('all');
  });

  it('leads from all posts to the first channel while no post is important, and back', async () => {
    const { newsChannelService } = await open();
    const { swipeLeft$, swipeRight$ } = TestBed.inject(ScrollService);
    vi.useFakeTimers();
    // The first turn reaches "important", which has no tab, so the same swipe turns once more and
    // arrives at channel 1.
    swipeLeft$.next(SWIPE);
    expect(newsChannelService.currentChannel.channel?.id).toBe(1);
    // Longer than the 500 ms for which further swipes are dropped; otherwise the way back would be
    // ignored.
    vi.advanceTimersByTime(600);
    swipeRight$.next(SWIPE);
    expect(newsChannelService.currentChannel.type).toBe('all');
    vi.useRealTimers();
  });

  // Each case starts at channel 1. After 200 ms the second swipe is dropped, whatever its
  // direction, which leaves channel 2. After 600 ms it counts: on to 3, or back to 1. Under a post
  // neither swipe counts.
  it.each([
    { title: 'two at once', pause: 200, isBack: false, isCovered: false, channel: 2 },
    { title: 'there and back at once', pause: 200, isBack: true, isCovered: false, channel: 2 },
    { title: 'one after the other', pause: 600, isBack: false, isCovered: false, channel: 3 },
    { title: 'there and back', pause: 600, isBack: true, isCovered: false, channel: 1 },
    { title: 'over a post', pause: 600, isBack: false, isCovered: true, channel: 1 },
  ])('follows swipes: $title', async ({ pause, isBack, isCovered, channel }) => {
    const { fixture, newsChannelService } = await open();
    const { swipeLeft$, swipeRight$ } = TestBed.inject(ScrollService);
    newsChannelService.currentChannel = { type: 'channel', channel: newsChannel(1) };
    fixture.componentRef.setInput('isCovered', isCovered);
    vi.useFakeTimers();

    swipeLeft$.next(SWIPE);
    vi.advanceTimersByTime(pause);
    (isBack ? swipeRight$ : swipeLeft$).next(SWIPE);

    expect(newsChannelService.currentChannel.channel?.id).toBe(channel);
    vi.useRealTimers();
  });
});
