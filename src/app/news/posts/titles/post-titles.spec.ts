/*
 * Drives the translated titles through `NewsPostService` against a fake server and a fake clock.
 * Each test sets a language, asks for titles, moves the time past the waiting period and then
 * looks at the requests sent or the titles published. The order matters: nothing is requested
 * before the wait is over, and nothing without a language.
 */
import { TestBed } from '@angular/core/testing';

import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { newsPost, newsPosts, NewsServer } from '@testing/news-server';
import { NewsPostService } from '../news-post.service';

const PATH = '/news/posts/translate/';

describe('Translated titles', () => {
  let server: NewsServer;
  let service: NewsPostService;

  beforeEach(() => {
    server = new NewsServer();
    service = TestBed.inject(NewsPostService);
  });

  // The tests move a fake clock, which must not leak into other tests.
  afterEach(() => vi.useRealTimers());

  const translateInto = (language: string | null) =>
    TestBed.inject(DynamicTranslationService).automatedTranslationLanguage$.next(language);

  // The second call, at 100 ms, starts the wait of 150 ms anew: at 249 ms nothing is sent, at 250
  // ms one request goes out. Id 2 was named twice but is sent once, and the later call for 3 adds
  // no request, because 3 was already asked for.
  it('come for the calls of a moment with one request, which names each post once', () => {
    translateInto('en');
    service.getPostTranslationTitles([1, 2]);
    vi.advanceTimersByTime(100);
    service.getPostTranslationTitles([2, 3]);
    vi.advanceTimersByTime(149);
    expect(server.http.match(() => true).map(({ request }) => request.url)).not.toContain(PATH);
    vi.advanceTimersByTime(1);
    server.answer();
    service.getPostTranslationTitles([3]);
    server.pass(1);

    const query = '?language=en&ignore_preferred=1&post_ids=1&post_ids=2&post_ids=3';
    expect(server.asked.filter((path) => path.startsWith(PATH))).toEqual([`${PATH}${query}`]);
  });

  // Ids are remembered while no language is set, so choosing one is enough to load them. Post 8
  // brings along 3, the post it shares.
  it('are asked for when a language is chosen later, also for shared posts', () => {
    server.posts = [newsPost(8, { share_post: newsPost(3) })];
    service.updatePosts();
    server.pass(1);
    expect(server.count(PATH)).toBe(0);

    translateInto('fr');
    server.pass(1);

    expect(server.asked.at(-1)).toContain('language=fr&ignore_preferred=1&post_ids=8&post_ids=3');
  });

  it('are null for the posts that have none, until a request brings them', () => {
    translateInto('en');
    server.replies.set(PATH, 500);
    service.getPostTranslationTitles([1, 2]);
    server.pass(1);
    expect(service.postTranslationTitles$.value).toEqual([
      { id: 1, title: null },
      { id: 2, title: null },
    ]);

    // The failure made both ids open again, so this request asks for 1 as well. The answer leaves
    // 1 out, and its title stays null.
    server.replies.set(PATH, [{ id: 2, title: 'Two' }]);
    service.getPostTranslationTitles([2]);
    server.pass(1);

    expect(service.postTranslationTitles$.value).toEqual([
      { id: 1, title: null },
      { id: 2, title: 'Two' },
    ]);
  });

  it('never mix two languages', () => {
    translateInto('en');
    service.getPostTranslationTitles([1]);
    vi.advanceTimersByTime(150);
    const late = server.http.expectOne(({ url }) => url.endsWith(PATH));

    translateInto('it');

    // Changing the language cancels the running request, so its answer can't arrive among the
    // Italian titles.
    expect(late.cancelled).toBe(true);
    server.replies.set(PATH, [{ id: 1, title: 'Uno' }]);
    server.pass(1);
    expect(service.postTranslationTitles$.value).toEqual([{ id: 1, title: 'Uno' }]);
    translateInto(null);
    expect(service.postTranslationTitles$.value).toEqual([]);
  });

  // An id of three digits takes 13 characters, as in `&post_ids=123`; 450 ids in one address would
  // go far beyond the limit checked here.
  it('are asked for in several requests when one address would be too long', () => {
    translateInto('en');
    service.getPostTranslationTitles(newsPosts(1, 450).map(({ id }) => id));
    server.pass(1);
    expect(server.count(PATH)).toBe(3);
    expect(Math.max(...server.asked.map(({ length }) => length))).toBeLessThan(4000);
    expect(service.postTranslationTitles$.value).toHaveLength(450);
  });
});
