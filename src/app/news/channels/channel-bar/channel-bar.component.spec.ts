import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { useServer } from '@testing/core-testing';
import { newsChannel } from '@testing/news-server';
import { NewsPostImportantService } from '../../posts/lists/news-post-important.service';
import { NewsPostUnpublishedService } from '../../posts/lists/news-post-unpublished.service';
import { NewsPostUnreadService } from '../../posts/lists/news-post-unread.service';
import { NewsChannelService } from '../news-channel.service';
import { ChannelBarComponent } from './channel-bar.component';

describe('ChannelBarComponent', () => {
  async function open() {
    useServer({ get$: () => NEVER });
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(ChannelBarComponent);
    TestBed.inject(NewsChannelService).channels$.next([
      newsChannel(1, { name: 'Sales' }),
      newsChannel(2, { name: 'Canteen', is_hidden: true }),
    ]);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const tabs = () =>
      [...element.querySelectorAll('button')].map((tab) => tab.textContent.replace(/\s+/g, ' '));
    return { fixture, tabs };
  }

  it('counts on each tab what is new there', async () => {
    const { fixture, tabs } = await open();
    expect(tabs()).toEqual(['All', 'Sales', 'Canteen']);

    TestBed.inject(NewsPostUnreadService).unread$.next([
      { id: 1, channel_id: 1 },
      { id: 2, channel_id: 1 },
    ]);
    TestBed.inject(NewsPostImportantService).important$.next([
      { id: 2, channel_id: 1 },
      { id: 3, channel_id: 2 },
    ]);
    TestBed.inject(NewsPostUnpublishedService).unpublished$.next([{ id: 4, channel_id: 2 }]);
    await fixture.whenStable();
    const news = ['Unread(2)', 'Important(1)', 'Unpublished(1)', 'Sales(2)', 'Canteen'];
    expect(tabs()).toEqual(['All', ...news]);

    TestBed.inject(TranslateService).use('de');
    await fixture.whenStable();
    expect(tabs().slice(0, 2)).toEqual(['Alle', 'Ungelesen(2)']);
  });

  it('selects a tab, and marks the one that is selected elsewhere', async () => {
    const { fixture } = await open();
    const newsChannelService = TestBed.inject(NewsChannelService);

    await userEvent.click(page.getByRole('button', { name: 'Canteen' }));
    expect(newsChannelService.currentChannel.channel?.id).toBe(2);

    newsChannelService.setPrevChannel();
    await fixture.whenStable();
    const sales = page.getByRole('button', { name: 'Sales' });
    await expect.element(sales).toHaveAttribute('aria-current', 'true');
  });
});
