/*
 * Lays out sample cards in a grid, split into two sets, and hands each set to itLooksRight under
 * its own name. The posts come from one helper with common defaults, and each card changes only
 * what makes it special. The gallery component turns the short description of a card into the
 * inputs of the real one. Only the second set runs with automated translation switched on.
 */
import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { useServer } from '@testing/core-testing';
import { itLooksRight } from '@testing/gallery';
import { newsPost } from '@testing/news-server';
import { samplePicture } from '@testing/sample-pictures';
import { NewsPost } from '../../news.model';
import { ListPostComponent } from './list-post.component';

const HOUR = 3_600_000;
/**
 * Counts from now, so that a card stays in the future or in the past on whatever day the tests
 * run: later(20) lies 20 hours ahead, later(-20) 20 hours back.
 */
const later = (hours: number) => new Date(Date.now() + hours * HOUR).toISOString();
const channel = (name: string, color: string) => ({ id: 1, name, color });
const person = (first_name: string, last_name: string) => ({ id: 1, first_name, last_name });

/**
 * A hue of null makes a post without a picture. The changes are spread last and replace whole
 * fields: a channel_info given there is not merged with the default one.
 */
function post(title: string, hue: number | null, changes: Partial<NewsPost> = {}): NewsPost {
  return newsPost(1, {
    title,
    images: hue === null ? [] : [{ id: 1, url: samplePicture(hue) }],
    channel_info: channel('Aktuell', '#2f7d6b'),
    owner_info: person('Sara', 'Fontana'),
    ability_like: true,
    ability_comment: true,
    ...changes,
  });
}

const PARTY = post('Sommerfest am See', 200);
/**
 * Leaves out is_transcoded, which the cards add: true leads to the class 'video', false to
 * 'video-transcoding'. The thumbnail takes the place of the picture.
 */
const VIDEO = { id: 1, video: '', thumbnail: samplePicture(30) };
const FREIZEIT = channel('Freizeit', '#1f7f93');

@Component({
  selector: 'zen-list-post-gallery',
  imports: [ListPostComponent],
  template: `
    @for (card of cards(); track $index) {
      <zen-base-list-post
        [basePost]="card.post"
        [commentCount]="card.comments ?? 4"
        [favoritePostItem]="card.isFavorite ? FAVORITE : null"
        [hideComments]="!!card.hideComments"
        [isRead]="!!card.isRead"
        [likeCount]="card.likes ?? 12"
        [postTranslationLanguage]="card.translation ? 'en' : null"
        [postTranslationTitle]="card.translation === 'waiting' ? null : (card.translation ?? null)"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      max-width: 1280px;
      padding: 10px;
      background: #ededed;
      gap: 10px;
      grid-template-columns: repeat(auto-fill, minmax(min(300px, 40vw), 1fr));
    }
  `,
})
class ListPostGalleryComponent {
  readonly cards = input<readonly Card[]>([]);

  /**
   * One favourite does for every marked card, because the helper gives all posts the id 1 and the
   * card asks only whether there is a favourite.
   */
  protected readonly FAVORITE = { id: 1, favorite_obj_type: 'post', favorite_obj_id: 1 };
}

/**
 * What a card leaves out is filled in by the template: 4 comments, 12 likes, unread, no favourite.
 * The counts use ??, so that a 0 stays 0 and does not become the default.
 */
interface Card {
  readonly post: NewsPost;
  readonly comments?: number;
  readonly likes?: number;
  readonly hideComments?: boolean;
  readonly isFavorite?: boolean;
  readonly isRead?: boolean;
  /**
   * With 'waiting' the card gets the language 'en' but null for the title, as while a translation
   * is on its way. When this is left out, both inputs are null.
   */
  readonly translation?: { readonly id: number; readonly title: string } | 'waiting';
}

/**
 * The order matters, as the list is cut after the eighth card: those up to 'Schaut mal' form the
 * first set, and the six from 'Neue Öffnungszeiten' on the translated one. A card inserted before
 * the cut pushes another into the second set.
 */
const CARDS: readonly Card[] = [
  { post: PARTY, isFavorite: true },
  {
    post: post('Achtung: Brandschutzübung am Donnerstag um 10 Uhr in allen Gebäuden', 10, {
      is_important: true,
      channel_info: channel('Sicherheit und Gesundheit am Arbeitsplatz', '#b8432f'),
      owner_info: person('Maximiliane-Josephine', 'von Hohenstein'),
    }),
    likes: 1234,
    comments: 567,
  },
  { post: post('Wer spielt mit?', null, { channel_info: FREIZEIT }), likes: 0, comments: 0 },
  {
    post: post('Kurz notiert', null, { channel_info: channel('Geschäftsleitung', '#546e7a') }),
    hideComments: true,
    isRead: true,
  },
  { post: post('So war der Ausflug', null, { videos: [{ ...VIDEO, is_transcoded: true }] }) },
  { post: post('Rundgang im Lager', null, { videos: [{ ...VIDEO, is_transcoded: false }] }) },
  {
    post: post('Kommt alle!', null, {
      post_type: 'sharing',
      channel_info: FREIZEIT,
      share_post: { ...PARTY, is_important: true },
    }),
  },
  {
    post: post('Schaut mal', null, {
      post_type: 'sharing',
      channel_info: FREIZEIT,
      share_post: post('Ohne Bild', null),
    }),
  },
  { post: post('Neue Öffnungszeiten', 90, { published: false, publish_from: later(20) }) },
  { post: post('Alte Öffnungszeiten', null, { published: false, publish_until: later(-20) }) },
  {
    post: post('Lebt wohl und danke für alles', 300, {
      owner_info: { ...person('', ''), is_deleted: true },
      ability_comment: false,
    }),
  },
  {
    post: post('Neue Kantine', 260),
    translation: { id: 1, title: 'The new canteen opens on Monday' },
  },
  { post: post('Neue Kantine', 260), translation: 'waiting' },
  { post: post('Sicherheitsdatenblattverwaltungsrichtlinie & <b>neu</b>', 150) },
];

describe.each([
  { name: 'post-cards', cards: CARDS.slice(0, 8), isTranslated: false },
  { name: 'post-cards-translated', cards: CARDS.slice(8), isTranslated: true },
])('every kind of card: $name', ({ name, cards, isTranslated }) => {
  // The language is the same for both sets and matches the 'en' that the template gives to
  // translated cards; only the switch differs.
  beforeEach(() => {
    useServer({});
    const translationService = TestBed.inject(DynamicTranslationService);
    translationService.isAutomatedTranslationActive = isTranslated;
    translationService.automatedTranslationLanguage = 'en';
  });

  itLooksRight(name, ListPostGalleryComponent, { cards });
});
