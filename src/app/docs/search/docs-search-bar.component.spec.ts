/*
 * Types into the search bar, submits its form and clears it from outside after a chosen time. The
 * matched requests then tell whether the search was still waiting, was cancelled on its way or was
 * never made. A faked clock makes the waiting exact.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';

import { startCore } from '@testing/core-testing';
import { DocsSearchBarComponent } from './docs-search-bar.component';

describe('DocsSearchBarComponent', () => {
  afterEach(() => vi.useRealTimers());

  it.each([
    { text: 'a', clearedAfter: 749, requests: [] },
    { text: 'a', clearedAfter: 750, requests: ['cancelled'] },
    { text: ' ', clearedAfter: 750, requests: [] },
  ])(
    'leaves $requests of "$text" when it is cleared after $clearedAfter ms',
    async ({ text, clearedAfter, requests }) => {
      const server = startCore();
      const clear$ = new Subject<boolean>();
      const fixture = TestBed.createComponent(DocsSearchBarComponent);
      fixture.componentRef.setInput('clearInput', clear$);
      await fixture.whenStable();
      const field = (fixture.nativeElement as HTMLElement).querySelector(
        'input',
      ) as HTMLInputElement;
      // Faked only once the fixture is stable in real time.
      vi.useFakeTimers();

      field.value = text;
      field.dispatchEvent(new Event('input'));
      field.form?.requestSubmit();
      vi.advanceTimersByTime(clearedAfter);
      clear$.next(true);
      // Runs past the delay once more, so that a search which outlived the clearing would be sent
      // and counted.
      vi.advanceTimersByTime(1000);

      const sent = server.match(({ url }) => url.includes('/docs/search'));
      expect(sent.map(({ cancelled }) => (cancelled ? 'cancelled' : 'running'))).toEqual(requests);
      fixture.detectChanges();
      expect(field.disabled).toBe(false);
    },
  );
});
