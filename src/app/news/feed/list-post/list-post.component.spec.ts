/*
 * Renders single cards with given inputs and checks what a reader sees: text, picture, banner,
 * title and star. The element of each component is put into one container that stands in the
 * document, and the tests read from there. Two posts serve most tests, one of which shares the
 * other, so that it shows from which of them a value was taken.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';
import { page } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { useServer } from '@testing/core-testing';
import { newsPost } from '@testing/news-server';
import { Favorite } from '../../favorites/favorite.model';
import { FavoriteService } from '../../favorites/favorite.service';
import { NewsPost, PostTranslationTitle } from '../../news.model';
import { ListPostComponent } from './list-post.component';

/**
 * The title is marked as German, so a translation into 'en' applies to it and one into 'de' does
 * not.
 */
const PARTY = newsPost(7, {
  title: 'Sommerfest',
  languages: { title: 'de' },
  channel_info: { id: 1, name: 'Sicherheit!!', color: 'rgb(1, 2, 3)' },
  owner_info: { id: 1, first_name: 'Sara', last_name: 'Fontana' },
  images: [{ id: 1, url: 'data:image/png,party' }],
  created_at: '2026-03-01T12:00:00Z',
  is_important: true,
  ability_like: true,
  ability_comment: true,
});
/**
 * Sets neither picture nor importance itself, and differs from PARTY in title, channel, author and
 * date.
 */
const SHARE = newsPost(9, {
  title: 'Kommt alle!',
  channel_info: { id: 2, name: 'Freizeit', color: 'rgb(4, 5, 6)' },
  owner_info: { id: 2, first_name: 'Elias', last_name: 'Morel' },
  created_at: '2026-03-05T12:00:00Z',
  post_type: 'sharing',
  share_post: PARTY,
});
const FAVORITE: Favorite = { id: 3, favorite_obj_type: 'post', favorite_obj_id: 9 };

describe('ListPostComponent', () => {
  const card = document.createElement('div');

  // Sets the inputs before the rendering is awaited. The element moves into the attached container
  // because innerText and real clicks depend on layout; replaceChildren removes the card of the
  // test before.
  async function show(inputs: Readonly<Record<string, unknown>>): Promise<void> {
    const fixture = TestBed.createComponent(ListPostComponent);
    Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    card.replaceChildren(fixture.nativeElement as HTMLElement);
    await fixture.whenStable();
  }

  // The line breaks of innerText depend on the layout, so each run of white space becomes one
  // space before texts are compared.
  const text = () => card.innerText.replace(/\s+/g, ' ').trim();

  // The container is shared by all tests; appending it again merely moves it. The language is
  // fixed because the expected labels are English.
  beforeEach(() => {
    document.body.append(card);
    useServer({});
    TestBed.inject(TranslateService).use('en');
  });

  it('takes picture and importance of a shared post, and all else from the one that shares', async () => {
    await show({ basePost: SHARE });

    // Author, date, channel and title are those of SHARE; had they come from PARTY, this would
    // read Sara Fontana and 01.03.2026. Only the importance stems from PARTY.
    expect(text()).toBe('Shared post Elias Morel 05.03.2026 Freizeit Important Kommt alle!');
    expect(card.querySelector('img')!.src).toBe('data:image/png,party');
  });

  it('names the channel where there is no picture, as far as there is room', async () => {
    await show({ basePost: { ...PARTY, images: [] }, likeCount: 2, hideComments: true });

    // The channel is named twice: in place of the picture it is cut to the ten letters of
    // 'Sicherheit' and three dots, further on it stands in full. The 2 at the end is the count of
    // likes, as comments are hidden.
    expect(text()).toBe(
      'Sicherheit... Sara Fontana 01.03.2026 Sicherheit!! Important Sommerfest 2',
    );
  });

  // The times bear no zone and so count as local time, which is why the banner expects 08:30 and
  // 18:05 unshifted. The last row has both dates, and either would bring a banner if the post were
  // unpublished.
  it.each<{ when: string; changes: Partial<NewsPost>; banner: string | undefined }>([
    {
      when: 'waits for its time',
      changes: { published: false, publish_from: '2126-03-02T08:30:00' },
      banner: 'Release from\n02.03.2126 at 08:30',
    },
    {
      when: 'had its time',
      changes: { published: false, publish_until: '2026-03-02T18:05:00' },
      banner: 'Unpublished since\n02.03.2026 at 18:05',
    },
    {
      when: 'is published, whatever its dates',
      changes: { publish_from: '2126-03-02T08:30:00', publish_until: '2026-03-02T18:05:00' },
      banner: undefined,
    },
  ])('tells that a post $when', async ({ changes, banner }) => {
    await show({ basePost: { ...PARTY, ...changes } });

    expect(card.querySelector<HTMLElement>('.unpublished')?.innerText.trim()).toBe(banner);
  });

  // A translation of null has not arrived yet and leaves the title empty, whereas an object with
  // the title null is an answer, and the original comes back. For SHARE the language of the shared
  // post decides: 'de' differs from 'en', so the translation is shown.
  it.each<{
    title: string;
    post?: NewsPost;
    language: string | null;
    translation: PostTranslationTitle | null;
    shown: string;
    isMarked: boolean;
  }>([
    {
      title: 'the translation',
      language: 'en',
      translation: { id: 7, title: 'Summer party' },
      shown: 'Summer party',
      isMarked: true,
    },
    {
      title: 'nothing while the translation is on its way',
      language: 'en',
      translation: null,
      shown: '',
      isMarked: true,
    },
    {
      title: 'the original when there is no translation to be had',
      language: 'en',
      translation: { id: 7, title: null },
      shown: 'Sommerfest',
      isMarked: false,
    },
    {
      title: 'the original in the language of the user',
      language: 'de',
      translation: { id: 7, title: 'Sommerfest!' },
      shown: 'Sommerfest',
      isMarked: false,
    },
    {
      title: 'the translated title of a shared post',
      post: SHARE,
      language: 'en',
      translation: { id: 7, title: 'Summer party' },
      shown: 'Summer party',
      isMarked: true,
    },
  ])('has for a title $title', async ({ post, language, translation, shown, isMarked }) => {
    await show({
      basePost: post ?? PARTY,
      postTranslationLanguage: language,
      postTranslationTitle: translation,
    });

    expect(card.querySelector<HTMLElement>('.title')!.innerText).toBe(shown);
    expect(text().includes('Machine translated content')).toBe(isMarked);
  });

  it('shows the tags of a title as text, and resolves its character references', async () => {
    await show({
      basePost: { ...PARTY, title: 'Q&amp;A <b>now</b><img src=x onerror="alert()">' },
    });

    // If the title were parsed as markup, the tags would be missing from textContent; if its
    // references were not resolved, '&amp;' would still be there.
    expect(card.querySelector('.title')!.textContent.trim()).toBe(
      'Q&A <b>now</b><img src=x onerror="alert()">',
    );
  });

  it('names an author who left, as far as one is known', async () => {
    const owner_info = { id: 0, first_name: '', last_name: '', is_deleted: true };
    await show({ basePost: { ...PARTY, owner_info } });

    await expect.element(page.getByText('Former user')).toHaveClass('deleted');
  });

  it.each([
    { button: 'Add to favorites', favorite: null, added: 1, removed: 0 },
    { button: 'Remove from favorites', favorite: FAVORITE, added: 0, removed: 1 },
  ])('answers a tap on the star, which opens no post: $button', async (given) => {
    const service = TestBed.inject(FavoriteService);
    // EMPTY completes at once, so the component's subscription ends without a value. The spy on
    // removeFavorite replaces nothing: the real method runs, too.
    const addFavorite = vi.spyOn(service, 'addFavorite').mockReturnValue(EMPTY);
    const removeFavorite = vi.spyOn(service, 'removeFavorite');
    const open = vi.fn();
    // Stands in for whoever places the card and opens the post on a click. It would be called if
    // the click on the star bubbled up to the container.
    card.addEventListener('click', open);
    await show({ basePost: SHARE, favoritePostItem: given.favorite });

    await page.getByRole('button', { name: given.button }).click();

    const post = { favorite_obj_type: 'post', favorite_obj_id: SHARE.id };
    // The whole list of calls is compared, so a second call or one to the wrong method fails as
    // well. A new favourite is given by type and post id, a removal by the favourite itself.
    expect(addFavorite.mock.calls).toEqual(given.added ? [[post]] : []);
    expect(removeFavorite.mock.calls).toEqual(given.removed ? [[FAVORITE]] : []);
    expect(open).not.toHaveBeenCalled();
  });
});
