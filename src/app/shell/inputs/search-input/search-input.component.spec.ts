/*
 * Checks the search bar through a host page that feeds it by two subjects and collects its
 * searches. The tests cover when a search is emitted, when the search and reset buttons are
 * offered, and what the form does once the component is destroyed.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { SearchInputComponent } from './search-input.component';

@Component({
  imports: [SearchInputComponent],
  template: `
    <zen-base-search-input
      [setValue]="setValue$"
      [clearValue]="clearValue$"
      (search)="searches.push($event)"
    />
  `,
})
class PageComponent {
  readonly setValue$ = new Subject<unknown>();
  readonly clearValue$ = new Subject<unknown>();
  readonly searches: unknown[] = [];
}

describe('SearchInputComponent', () => {
  // Locators look for their element at each use, so they can be made before the page exists.
  const field = page.getByRole('searchbox');
  const searchButton = page.getByRole('button', { name: 'search' });
  const resetButton = page.getByRole('button', { name: 'Zurücksetzen' });

  async function open(): Promise<PageComponent> {
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(PageComponent);
    await fixture.whenStable();
    return fixture.componentInstance;
  }

  it('loads no page at an Enter while it slides out, when nothing listens any more', async () => {
    const fixture = TestBed.createComponent(PageComponent);
    await fixture.whenStable();
    const form = (fixture.nativeElement as HTMLElement).querySelector('form')!;
    // As the form's target, this frame would take the navigation, so a failure can't replace the
    // test page itself.
    const frame = Object.assign(document.createElement('iframe'), { name: 'next' });
    const navigated = vi.fn();
    // Destroying takes the form out of the document, and a detached form can't submit. It is put
    // back to stand for one that is still sliding out.
    fixture.destroy();
    document.body.append(frame, Object.assign(form, { target: 'next' }));
    onTestFinished(() => [frame, form].forEach((element) => element.remove()));
    frame.contentWindow!.addEventListener('beforeunload', navigated);

    // Unlike `submit()`, this fires the submit event, as Enter does.
    form.requestSubmit();
    // A navigation would not start at once, so its absence means something only after a wait.
    await new Promise((resolve) => setTimeout(resolve, 100));

    expect(navigated).not.toHaveBeenCalled();
  });

  it('searches for the trimmed text, each time that the user asks', async () => {
    const { searches } = await open();
    await userEvent.type(field, '  summer party  ');
    expect(searches).toEqual([]);

    await userEvent.keyboard('{Enter}');
    await userEvent.click(searchButton);

    // The same text searched twice is emitted twice, and the field keeps its blanks.
    expect(searches).toEqual(['summer party', 'summer party']);
    await expect.element(field).toHaveValue('  summer party  ');
  });

  it('offers the way back to the whole list once the text is gone', async () => {
    const { searches } = await open();
    await expect.element(searchButton).not.toBeInTheDocument();
    await userEvent.type(field, 'party{Enter}');
    // The field is empty now, but the last search is still 'party'. That is what brings up the
    // reset button; its click searches for '' and so hides it again.
    await userEvent.clear(field);

    await userEvent.click(resetButton);

    expect(searches).toEqual(['party', '']);
    await expect.element(resetButton).not.toBeInTheDocument();
  });

  it('takes texts from the page, and forgets the last search with them', async () => {
    const { clearValue$, searches, setValue$ } = await open();
    setValue$.next(' party ');
    await expect.element(field).toHaveValue('party');
    await userEvent.click(searchButton);

    // Clearing emits no search of its own, so `searches` keeps its single entry.
    clearValue$.next(true);

    await expect.element(field).toHaveValue('');
    await expect.element(resetButton).not.toBeInTheDocument();
    expect(searches).toEqual(['party']);
  });
});
