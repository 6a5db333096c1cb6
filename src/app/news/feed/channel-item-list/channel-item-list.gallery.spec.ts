/*
 * Takes pictures of the list of posts in five states: filled, loading, loading newer or older
 * posts, and showing a search result. A small host component gives the list the height of the
 * window and, once it is drawn, performs the action of the case. The simulated server answers only
 * the first load, so the states of loading last until the picture is taken.
 */
import { afterNextRender, Component, ElementRef, inject, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER, Observable, of } from 'rxjs';

import { useServer } from '@testing/core-testing';
import { itLooksRight } from '@testing/gallery';
import { newsPosts } from '@testing/news-server';
import { samplePicture } from '@testing/sample-pictures';
import { CHANNEL_ALL } from '../../news.model';
import { NewsSearchService } from '../../posts/lists/news-search.service';
import { ChannelItemListComponent } from './channel-item-list.component';

/**
 * The ids vary the cards: the remainder by 3 picks the title, and posts 4, 8, 12, 16 and 20 have
 * no picture.
 */
const POSTS = newsPosts(1, 20).map((post) => ({
  ...post,
  title: ['Sommerfest am See', 'Neues aus der Kantine', 'Wer hat den Schlüssel?'][post.id % 3]!,
  channel_info: { id: 1, name: 'Aktuell', color: '#2f7d6b' },
  owner_info: { id: 1, first_name: 'Sara', last_name: 'Fontana' },
  images: post.id % 4 ? [{ id: 1, url: samplePicture(post.id * 40) }] : [],
  ability_like: true,
  ability_comment: true,
}));

/**
 * Moves a finger down by 200 pixels and never lifts it.
 */
function dragDown(element: Element): void {
  for (const [type, clientY] of [
    ['touchstart', 100],
    ['touchmove', 300],
  ] as const) {
    const touches = [new Touch({ identifier: 1, target: element, clientY })];
    element.dispatchEvent(new TouchEvent(type, { touches }));
  }
}

const ACTIONS = {
  filled: () => undefined,
  end: (list: Element) => list.scrollTo(0, list.scrollHeight),
  pulled: dragDown,
  // Type and channel must match those of the tab, or the list would ignore the result.
  found: () =>
    (TestBed.inject(NewsSearchService).activeSearch = {
      search_str: '',
      channel_type: 'all',
      channel_id: null,
      posts: POSTS.slice(0, 3),
    }),
};

@Component({
  selector: 'zen-channel-item-list-gallery',
  imports: [ChannelItemListComponent],
  template: '<zen-base-channel-item-list [myCurrentChannel]="TAB" />',
  styles: ':host { display: block; height: 100vh; background: #ededed }',
})
class ChannelItemListGalleryComponent {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly action = input<keyof typeof ACTIONS>('filled');

  protected readonly TAB = CHANNEL_ALL;

  constructor() {
    // Scrolling and pulling need posts that are laid out, so the action waits another 100
    // milliseconds after the first drawing.
    afterNextRender(() =>
      setTimeout(() => ACTIONS[this.action()](this._element.firstElementChild!), 100),
    );
  }
}

describe.each<{
  readonly name: string;
  readonly posts: Observable<unknown>;
  readonly action?: keyof typeof ACTIONS;
}>([
  { name: 'filled', posts: of(POSTS) },
  { name: 'loading', posts: NEVER },
  { name: 'loading-newer', posts: of(POSTS), action: 'pulled' },
  { name: 'loading-older', posts: of(POSTS), action: 'end' },
  { name: 'found', posts: of(POSTS), action: 'found' },
])('the posts of a tab: $name', ({ name, posts, action = 'filled' }) => {
  beforeEach(() => {
    // Requests for newer or older posts go to other paths and get no reply, which keeps their
    // spinners in the picture.
    const get$ = (path: string) => (path === '/news/posts' ? posts : NEVER);
    useServer({ get$: get$ as <T>() => Observable<T> });
  });

  itLooksRight(`posts-${name}`, ChannelItemListGalleryComponent, { action });
});
