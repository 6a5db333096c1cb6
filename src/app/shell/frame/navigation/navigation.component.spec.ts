/*
 * Runs the navigation bar against the real service and router, with six items and English labels.
 * Each test starts from a freshly built bar and looks at what it draws: the visible labels, the
 * marked item, the badges, or the content a page puts in its place. Taps go through the label
 * elements, and navigations through the router, so both ways of changing the bar's state are
 * covered.
 */
import { Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { TranslateService } from '@core/i18n/translate.service';
import { NavigationItemConfig } from '@core/navigation/navigation.model';
import { NavigationService } from '@core/navigation/navigation.service';
import { startCore } from '@testing/core-testing';
import { NavigationContentDirective } from '../../page/slots/navigation-content.directive';
import { NavigationComponent } from './navigation.component';

const IDS = ['news', 'chat', 'contacts', 'documents', 'forms', 'settings'];
/**
 * The first item gets the id 'start' and the path '/', because the bar sets that very id when the
 * start page opens. The others use their word as both id and path.
 */
const ITEMS = IDS.map((id, ordering): NavigationItemConfig => ({
  id: id === 'news' ? 'start' : id,
  i18n_key: `item.${id}`,
  routingPath: id === 'news' ? '/' : id,
  icon: null,
  ordering,
  count: null,
}));

@Component({
  imports: [NavigationContentDirective],
  template: '<button *navigationContent type="button">Save</button>',
})
class EditingPageComponent {}

describe('NavigationComponent', () => {
  let bar: HTMLElement;
  let fixture: ComponentFixture<NavigationComponent>;
  let service: NavigationService;

  // The items must have come through before the bar is created, so that its first drawing already
  // has rows. An empty list is passed over, as a `length` of 0 never resolves the promise.
  beforeEach(async () => {
    startCore();
    TestBed.inject(TranslateService).use('en');
    service = TestBed.inject(NavigationService);
    service.addItems(ITEMS);
    await new Promise((resolve) => service.items$.subscribe(({ length }) => length && resolve(0)));
    fixture = TestBed.createComponent(NavigationComponent);
    bar = fixture.nativeElement as HTMLElement;
    await fixture.whenStable();
  });

  // Goes by the computed style, because a label can be in the document and still be hidden.
  const labels = () =>
    [...bar.querySelectorAll<HTMLElement>('.label')]
      .filter((label) => getComputedStyle(label).visibility === 'visible')
      .map((label) => label.textContent);

  const marked = () => bar.querySelector('[aria-current] .label')?.textContent;

  // A text that no label has clicks nothing, so a wrong name shows up only in the expectation that
  // follows.
  async function tap(text: string) {
    const label = [...bar.querySelectorAll<HTMLElement>('.label')].find(
      (other) => other.textContent === text,
    );
    label?.click();
    await fixture.whenStable();
    await new Promise((resolve) => setTimeout(resolve, 300));
  }

  // Six items don't fit a row of five: four stay beside 'More', and two go to the second row. A
  // tap on one of those opens its page and folds the bar again.
  it('unfolds and folds its further rows', async () => {
    const folded = ['Start', 'Chat', 'Contacts', 'Documents', 'More'];
    expect(labels()).toEqual(folded);

    await tap('More');
    await expect.poll(labels).toEqual([...folded.slice(0, 4), 'Less', 'Forms', 'Settings']);

    await tap('Settings');
    await expect.poll(labels).toEqual(folded);
    expect(TestBed.inject(Router).url).toBe('/settings');
    expect(service.extended$.value).toBe(false);
  });

  // Nothing is tapped here, so '/chat/archive' is matched by its first word, 'chat'. The address
  // '/' has no such word; its item is marked through the id 'start'.
  it('marks the item of a page that was opened by its address', async () => {
    await TestBed.inject(Router).navigateByUrl('/chat/archive');
    await fixture.whenStable();
    expect(marked()).toBe('Chat');

    await TestBed.inject(Router).navigateByUrl('/');
    await fixture.whenStable();
    expect(marked()).toBe('Start');
  });

  // Coming to '/' sets the mark only while there is none, so the tapped 'Chat' outlasts it.
  it('marks the item that was tapped, wherever the user goes from there', async () => {
    await TestBed.inject(Router).navigateByUrl('/');
    await fixture.whenStable();
    expect(marked()).toBe('Start');

    await tap('Chat');
    await TestBed.inject(Router).navigateByUrl('/');
    await fixture.whenStable();
    expect(marked()).toBe('Chat');
  });

  // Nobody sets `hidden$` back here. The bar does so itself once the navigation has ended with the
  // value still standing.
  it('gives its place to a page that hides it, until that page is left', async () => {
    const page = TestBed.createComponent(EditingPageComponent);
    service.hidden$.next(true);
    await fixture.whenStable();
    expect(bar.textContent.trim()).toBe('Save');

    await TestBed.inject(Router).navigateByUrl('/next');
    page.destroy();

    await fixture.whenStable();
    expect(service.hidden).toBe(false);
    expect(bar.textContent).toContain('Contacts');
    expect(bar.textContent).not.toContain('Save');
  });

  // In document order: 3 on 'Chat', 2 on 'More' for what is folded away, and 2 on 'Forms' itself,
  // whose badge is found although its row is folded.
  it('shows the numbers of its items, and of those that are folded away', async () => {
    service.addCount('chat', 3);
    service.addCount('forms', 2);
    await fixture.whenStable();
    const badges = [...bar.querySelectorAll('.badge')].map((badge) => badge.textContent);
    expect(badges).toEqual(['3', '2', '2']);
  });
});
