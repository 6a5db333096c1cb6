/*
 * Checks with a simulated server that a failed load is repeated, and that a late reply does not
 * wipe out a favourite added meanwhile.
 */
import { TestBed } from '@angular/core/testing';

import { NewsServer } from '@testing/news-server';
import { FavoriteService } from './favorite.service';

const FAVORITE = { id: 1, favorite_obj_type: 'post', favorite_obj_id: 7 };

describe('FavoriteService', () => {
  afterEach(() => vi.useRealTimers());

  it('asks for the favourites until they have come', () => {
    const server = new NewsServer();
    server.replies.set('/favorites/', 500);
    const service = TestBed.inject(FavoriteService);
    server.answer();

    server.replies.set('/favorites/', [FAVORITE]);
    server.pass(60);

    expect(service.favorites$.value).toEqual([FAVORITE]);
    // The failed request and its successful repetition make 2.
    expect(server.count('/favorites/')).toBe(2);
  });

  it('keeps a star that was set while the list was on its way', () => {
    const server = new NewsServer();
    const service = TestBed.inject(FavoriteService);
    const [late] = server.http.match(({ url }) => url.endsWith('/favorites/'));
    service.addFavorite({ favorite_obj_type: 'post', favorite_obj_id: 7 }).subscribe();
    server.http.expectOne(({ method }) => method === 'POST').flush(FAVORITE);
    // Adding makes the service drop its first request, and a cancelled one cannot be flushed. Were
    // it still open, its outdated empty list would arrive here, after the star.
    if (!late?.cancelled) {
      late?.flush([]);
    }
    server.replies.set('/favorites/', [FAVORITE]);
    server.answer();

    expect(service.favorites$.value).toEqual([FAVORITE]);
  });
});
