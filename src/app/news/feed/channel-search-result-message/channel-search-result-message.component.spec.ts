/*
 * Checks the sentence that the message renders for a search. Reading textContent compares what the
 * user sees, so markup in the search has to turn up as plain characters.
 */
import { TestBed } from '@angular/core/testing';

import { TranslateService } from '@core/i18n/translate.service';
import { newsPosts } from '@testing/news-server';
import { ChannelSearchResultMessageComponent } from './channel-search-result-message.component';

describe('ChannelSearchResultMessageComponent', () => {
  // 71 letters are one too many and become 70 and three dots. 70 ampersands stay whole, which
  // holds because the length is measured before escaping.
  it.each([
    { search: '<i>party</i>', shown: '<I>PARTY</I>' },
    { search: 'a'.repeat(71), shown: `${'A'.repeat(70)}...` },
    { search: '&'.repeat(70), shown: '&'.repeat(70) },
  ])('says what was searched for: $shown', async ({ search, shown }) => {
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(ChannelSearchResultMessageComponent);
    fixture.componentRef.setInput('searchResult', { search_str: search, posts: newsPosts(1, 3) });
    await fixture.whenStable();

    const text = (fixture.nativeElement as HTMLElement).querySelector('p')?.textContent;
    expect(text).toBe(`Your search for "${shown}" returned 3 results`);
  });
});
