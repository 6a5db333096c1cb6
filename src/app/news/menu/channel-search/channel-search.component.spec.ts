/*
 * Runs the search field against a stubbed server and checks what a typed text becomes. A text goes
 * out as a request and locks the field until the reply ends, while blanks alone drop the search in
 * progress. The real search service sits between field and server, so both tests cover the path
 * from key press to request or reset.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, Subject } from 'rxjs';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { useServer } from '@testing/core-testing';
import { CHANNEL_UNREAD } from '../../news.model';
import { NewsSearchService } from '../../posts/lists/news-search.service';
import { ChannelSearchComponent } from './channel-search.component';

describe('ChannelSearchComponent', () => {
  const field = page.getByRole('searchbox');

  it('searches on its tab, and lets the user try again after a failure', async () => {
    const reply$ = new Subject();
    // Only the search path gets a reply that the test controls. Other requests stay open, so none
    // of them can end or fail in between.
    const get$ = vi.fn((path: string) => (path.includes('search') ? reply$ : NEVER));
    useServer({ get$: get$ as never });
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(ChannelSearchComponent);
    fixture.componentRef.setInput('currentChannel', CHANNEL_UNREAD);
    await fixture.whenStable();

    await userEvent.type(field, ' party {Enter}');
    await expect.element(field).toBeDisabled();
    // The blanks around the text are cut for the request: " party " is sent as "party". The unread
    // tab has no channel, hence the empty id.
    expect(get$).toHaveBeenLastCalledWith('/news/posts/search/', {
      search: 'party',
      channel: '',
      channel_type: 'unread',
    });

    reply$.error(new Error('no connection'));
    await expect.element(field).toBeEnabled();
    // The text stays as typed, blanks included, so that Enter is enough for another try.
    await expect.element(field).toHaveValue(' party ');
  });

  it('takes blanks for the wish to see all posts again', async () => {
    useServer({ get$: () => NEVER });
    const newsSearchService = TestBed.inject(NewsSearchService);
    // A finished search must be there first, or the null at the end would prove nothing.
    newsSearchService.activeSearch = {
      search_str: 'party',
      channel_type: 'all',
      channel_id: null,
      posts: [],
    };
    const fixture = TestBed.createComponent(ChannelSearchComponent);
    fixture.componentRef.setInput('currentChannel', CHANNEL_UNREAD);
    await fixture.whenStable();
    await expect.element(field).toHaveValue('');

    await userEvent.type(field, '  {Enter}');

    expect(newsSearchService.activeSearch).toBeNull();
  });
});
