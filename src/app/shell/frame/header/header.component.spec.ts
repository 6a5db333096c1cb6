/*
 * Mounts the header inside a small host component and drives it through `HeaderService`, as a page
 * would. `show` has to run first in each test: it fills the shared `headerService`, `fixture` and
 * `header`. The tests then push titles, dialogs or page content through the service, let the
 * fixture settle, and read the result from the DOM or from the service's own streams.
 */
import { Component, viewChild } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { Account } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import { TranslateService } from '@core/i18n/translate.service';
import { startCore } from '@testing/core-testing';
import { HeaderLeftContentDirective } from '../../page/slots/header-content.directives';
import { HeaderComponent } from './header.component';
import { Dialog, DialogButton, HeaderBackClickEvent, HeaderData } from './header.model';
import { HeaderService } from './header.service';

/**
 * `show` lays its partial argument over this base. First and last name together give the label
 * "Anna Berger" by which the tests find the picture.
 */
const ACCOUNT = { id: 1, first_name: 'Anna', last_name: 'Berger', shortcut: 'AB' } as Account;

/**
 * Stands for a page that brings its own left content. The star turns the button into a template,
 * which the header draws in its own place.
 */
@Component({
  imports: [HeaderLeftContentDirective],
  template: '<button *headerLeftContent type="button">Cancel</button>',
})
class EditingPageComponent {}

@Component({
  imports: [HeaderComponent],
  template: '<zen-base-header />',
})
class FrameComponent {
  readonly header = viewChild.required(HeaderComponent);
}

describe('HeaderComponent', () => {
  let fixture: ComponentFixture<unknown>;
  let header: HTMLElement;
  let headerService: HeaderService;

  // The account has to be there before the component is created, because the header reads
  // `account$` with `requireSync`. English is chosen because the tests look for the label "Back".
  async function show(account: Partial<Account> = {}) {
    startCore();
    TestBed.inject(TranslateService).use('en');
    TestBed.inject(ProfileService).account$.next({ ...ACCOUNT, ...account });
    headerService = TestBed.inject(HeaderService);
    fixture = TestBed.createComponent(FrameComponent);
    header = fixture.nativeElement as HTMLElement;
    await fixture.whenStable();
  }

  const find = (label: string) => header.querySelector<HTMLElement>(`[aria-label="${label}"]`);
  // Gives undefined, not null, when there is no heading, so a missing title is compared with
  // undefined.
  const title = () => header.querySelector('h1')?.textContent;
  const dialogText = () => header.querySelector('zen-base-dialog p')?.textContent;

  it('shows the own picture until a page has a title', async () => {
    await show();
    expect(find('Anna Berger')).not.toBeNull();

    headerService.headerData = { text: 'Privacy' };
    await fixture.whenStable();

    expect(find('Anna Berger')).toBeNull();
    expect(title()).toBe('Privacy');
  });

  // The first row leaves `stayTillChange` out and relies on the setter, which fills in false.
  it.each<{ data: HeaderData; stays: boolean }>([
    { data: { text: 'Privacy' }, stays: false },
    { data: { text: 'Privacy', stayTillChange: true }, stays: true },
  ])('keeps the title $data on the next page: $stays', async ({ data, stays }) => {
    await show();
    headerService.headerData = data;
    // Has no buttons and no `fadeOut`, so neither a tap nor its own timer can close it here. It
    // has to go with the page in both rows, even when the title stays.
    headerService.dialog$.next(new Dialog('Saved', []));

    await TestBed.inject(Router).navigateByUrl('/next');
    await fixture.whenStable();

    expect(title()).toBe(stays ? 'Privacy' : undefined);
    expect(dialogText()).toBeUndefined();
  });

  // Only an undefined `backText` is replaced by the translated word. An empty text and null stay
  // as they are and hide the link, and the second row shows that a `backLink` doesn't bring it
  // back.
  it.each<{ given: string; data: HeaderData; label: string | null }>([
    { given: 'no text', data: { text: 'A' }, label: 'Back' },
    {
      given: 'an empty text',
      data: { text: 'A', backText: '', backLink: 'settings' },
      label: null,
    },
    { given: 'null', data: { text: 'A', backText: null }, label: null },
  ])('shows the way back with $given: $label', async ({ data, label }) => {
    await show();
    headerService.headerData = data;
    await fixture.whenStable();
    expect(!!find('Back')).toBe(!!label);
  });

  it('reports a tap on the way back once, and follows its link', async () => {
    await show();
    const events: HeaderBackClickEvent[] = [];
    headerService.backClickEvent$.subscribe((event) => events.push(event));
    headerService.headerData = { text: 'Privacy', backLink: 'settings' };
    await fixture.whenStable();

    // The tap lands on the icon inside the labelled element and has to bubble up. Comparing the
    // whole list also catches a tap that is reported twice.
    find('Back')?.querySelector<HTMLElement>('zen-base-state-icon')?.click();
    await fixture.whenStable();

    expect(events.map(({ headerData }) => headerData?.text)).toEqual(['Privacy']);
    expect(TestBed.inject(Router).url).toBe('/settings');
  });

  it("gives a page's own content the place of the way back", async () => {
    await show();
    headerService.headerData = { text: 'Edit' };
    // Creating the page is enough for its content to reach the header; its own fixture is not part
    // of the header's DOM.
    TestBed.createComponent(EditingPageComponent);
    await fixture.whenStable();
    expect(find('Back')).toBeNull();
    expect(header.textContent).toContain('Cancel');

    headerService.clearHeaderLeftContent();
    await fixture.whenStable();
    expect(find('Back')).not.toBeNull();
  });

  it('closes a message by itself, but not the question that took its place', async () => {
    // Timers that are not listed, and promises, stay real, so that `whenStable` can still settle.
    vi.useFakeTimers({
      toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'],
    });
    try {
      await show();
      headerService.dialog$.next(new Dialog('Saved', [], true));
      // One millisecond before the message would close. The question then takes its place, and the
      // 9000 ms that follow would reveal an old timer that is still running.
      vi.advanceTimersByTime(2999);
      const question = new Dialog('Delete?', [new DialogButton('yes', 'Yes')]);
      headerService.dialog$.next(question);
      vi.advanceTimersByTime(9000);
      await fixture.whenStable();
      expect(dialogText()).toBe('Delete?');

      headerService.dialog$.next(new Dialog('Failed', null, true, true));
      // `dialog$` is a plain subject and doesn't repeat "Failed" to a late subscriber. Undefined
      // therefore means that nothing has come since, and null that the dialog was closed, here
      // after 4999 + 1 ms.
      let last: Dialog | null | undefined;
      headerService.dialog$.subscribe((dialog) => (last = dialog));
      vi.advanceTimersByTime(4999);
      expect(last).toBeUndefined();
      vi.advanceTimersByTime(1);
      expect(last).toBeNull();
    } finally {
      // Runs after a failed expectation too, so that the fake clock doesn't reach the next test.
      vi.useRealTimers();
    }
  });

  it('closes a dialog before the page hears of its "close"', async () => {
    await show();
    // Subscribers of a subject are called in the order in which they subscribed. `HeaderService`
    // listens to `dialogClicked$` from its constructor on, so "closed" comes before the key
    // "close" that this test records.
    const order: string[] = [];
    headerService.dialog$.subscribe((dialog) => order.push(dialog ? 'open' : 'closed'));
    headerService.dialogClicked$.subscribe(({ key }) => order.push(key));
    headerService.dialog$.next(new Dialog('Delete?', [new DialogButton('close', 'No')]));
    await fixture.whenStable();

    header.querySelector<HTMLElement>('zen-base-buttons button')?.click();

    expect(order).toEqual(['open', 'closed', 'close']);
  });
});
