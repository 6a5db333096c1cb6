/*
 * Tests FormsService and FormsDialogService against a fake server: each test starts a call,
 * answers the matching request by hand and compares what the subscribers saw. The core is set up
 * anew before each test, so no cache, badge or question carries over. The service tests cover
 * caching, uploads, retries, late translations and logout; the dialog tests tap the buttons of the
 * shown dialog and follow the order of events.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { AuthService } from '@core/account/auth.service';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { Dialog } from '@shell/frame/header/header.model';
import { HeaderService } from '@shell/frame/header/header.service';
import { startCore, storeLogin } from '@testing/core-testing';
import { FILL, FORM } from '@testing/form-records';
import { FormTemplate } from './forms.model';
import { FormsService } from './forms.service';
import { FormsDialogService } from './forms-dialog.service';
import { FormsChannelDataService } from './records/forms-channel-data.service';
import { FormsSearchService } from './records/forms-search.service';

const FAILURE = { status: 500, statusText: 'Server Error' };

let server: HttpTestingController;
let service: FormsService;

/**
 * Fails unless exactly one open request ends this way, so it also proves that nothing was sent
 * twice. A matched request is taken off the list, which lets the same address be expected again
 * later.
 */
const request = (end: string) => server.expectOne(({ url }) => url.endsWith(end));

/**
 * Collects what a subscriber to template 5 gets, in order. The array goes on filling after it was
 * returned.
 */
function followForm(): (FormTemplate | null | 'failed')[] {
  const seen: (FormTemplate | null | 'failed')[] = [];
  service.form$(5).subscribe({ next: (form) => seen.push(form), error: () => seen.push('failed') });
  return seen;
}

beforeEach(() => {
  // The login is stored before the service is created, as badges are only fetched for a logged-in
  // user.
  server = startCore();
  storeLogin();
  service = TestBed.inject(FormsService);
});

describe('FormsService', () => {
  it('asks for a template again after a failure, and then holds it until it is deleted', () => {
    const first = followForm();
    request('/forms/5/').flush({}, FAILURE);
    const second = followForm();
    request('/forms/5/').flush(FORM);
    const third = followForm();
    service.formDelete$(FORM).subscribe();
    // This is the DELETE, at the same address as the GET. Had the third subscriber sent a GET of
    // its own, two requests would match and this line would fail.
    request('/forms/5/').flush(null);

    // Null stands for "not there": before the first reply and again after the deletion. The third
    // subscriber starts with FORM because it was held by then.
    expect([first, second, third]).toEqual([
      [null, 'failed'],
      [null, FORM, null],
      [FORM, null],
    ]);
  });

  it('sends pending files as parts and never in JSON, and leaves the answer as it is', () => {
    const file = new File(['x'], 'a.png');
    // Frozen, so that replacing one of the lists in the caller's answer would throw.
    const answer = {
      item: 3,
      answer_values: Object.freeze({ images_new: [file], images_remove: [7] }),
    };

    service.formFillAnswerBulk$(5, 9, [answer]).subscribe();
    service.formFillAnswerFileValues$(FILL, answer).subscribe();

    // Both lists arrive empty in JSON, the ids to remove as well as the files.
    expect(request('/bulk_answer/').request.body).toEqual([
      { item: 3, answer_values: { images_new: [], images_remove: [] } },
    ]);
    const parts: unknown[] = [];
    (request('/manage_answer_file_values/').request.body as FormData).forEach((value, name) =>
      parts.push([name, value instanceof File ? value.name : value]),
    );
    // Form data carries text, so the id 7 becomes '7'; the item of the answer goes along as
    // fill_answer.
    expect(parts).toEqual([
      ['images_new', 'a.png'],
      ['images_remove', '7'],
      ['fill_answer', '3'],
    ]);
  });

  it('looks first on the next try, when the look after a lost reply took too long', () => {
    vi.useFakeTimers();
    const seen: unknown[] = [];
    const approve = () =>
      service
        .formFillChangeOnce$(
          FILL,
          service.formFillToggleProcessed$(5, 9),
          ({ state }) => state === 'processed',
        )
        .subscribe({ next: ({ state }) => seen.push(state), error: () => seen.push('failed') });
    approve();
    // The connection breaks, so it is open whether the server made the change. That makes the
    // service look at the fill.
    request('/toggle_processed/').error(new ProgressEvent('error'));
    // Expected but left unanswered, so that the ten seconds below run out and the first try ends
    // as failed.
    request(`/fills/${FILL.id}/`);
    vi.advanceTimersByTime(10_000);
    approve();
    // The second try begins with a look. It finds the fill processed, which settles it without
    // another toggle; a second toggle could undo the first.
    request(`/fills/${FILL.id}/`).flush({ form: FORM, fill: { ...FILL, state: 'processed' } });
    vi.useRealTimers();

    expect(seen).toEqual(['failed', 'processed']);
    server.expectNone(({ url }) => url.endsWith('/toggle_processed/'));
  });

  it('drops titles that arrive in a language that is no longer wanted', () => {
    const translation = TestBed.inject(DynamicTranslationService);
    translation.isAutomatedTranslationActive = true;
    translation.automatedTranslationLanguage = 'fr';
    service.updateTranslations('/forms/translate', { form_ids: [5] });
    // The language changes while the request for French titles is still open.
    translation.automatedTranslationLanguage = 'it';

    request('/forms/translate/').flush([{ id: 5, title: 'Congé' }]);

    expect(service.formTranslationTitles$.value).toEqual([]);
  });

  it('leaves nothing of a user behind at a logout', () => {
    const list = TestBed.inject(FormsChannelDataService).channelData('review');
    const search = TestBed.inject(FormsSearchService);
    followForm();
    request('/forms/5/').flush(FORM);
    service.updateBadges();
    request('/badges/').flush({ owned: 2, received: 1, reviewed: 0 });
    list.reset('leave');
    list.load();
    request('/forms/fills/').flush([FILL]);
    search.search('"leave"');
    const searching = request('/forms/search/');
    searching.flush([FORM]);
    // Double quotes in the search text go out as single ones.
    expect(searching.request.params.get('search')).toBe("'leave'");
    // The order is filled, received, review, which the server calls owned, received and reviewed.
    expect(service.formFillBadges$.value.map(({ count }) => count)).toEqual([2, 1, 0]);

    TestBed.inject(AuthService).logout$.next(true);

    // A held template would come at once as FORM. The lone null shows that it is gone and has to
    // be fetched again.
    expect(followForm()).toEqual([null]);
    expect([list.items(), list.search(), search.activeSearch]).toEqual([[], null, null]);
    expect(service.formFillBadges$.value).toEqual([]);
  });
});

describe('FormsDialogService', () => {
  let dialogs: FormsDialogService;
  let shown: Dialog | null;
  let events: string[];

  // Place 0 is yes and place 1 is no. Without a dialog on screen this throws, so a tap also proves
  // that one is shown.
  function tap(place: number): void {
    TestBed.inject(HeaderService).dialogClicked$.next(shown!.buttons![place]!);
  }

  beforeEach(() => {
    dialogs = TestBed.inject(FormsDialogService);
    events = [];
    TestBed.inject(HeaderService).dialog$.subscribe((dialog) => (shown = dialog));
    dialogs.dialogClosed$.subscribe(() => events.push('closed'));
    dialogs.formDuplicated$.subscribe(({ id }) => events.push(`copy ${id}`));
  });

  it('sends once however often yes is tapped, and confirms with the escaped title of the copy', async () => {
    dialogs.formDuplicate(FORM);
    // The question is still open after the first yes, which is why a second tap is possible at
    // all.
    tap(0);
    tap(0);
    request('/duplicate/').flush({ ...FORM, id: 6, title: '<i>Copy' });

    // One "closed" despite two taps, and it comes before the copy is delivered.
    expect(events).toEqual(['closed', 'copy 6']);
    // Polls, as the text of the confirmation need not be there as soon as the reply is.
    await expect.poll(() => shown?.text).toContain('&lt;i&gt;Copy');
  });

  it('sends nothing on a no, and only the later of two questions on a yes', () => {
    dialogs.formDelete(FORM);
    tap(1);
    expect([shown, events]).toEqual([null, ['closed']]);

    dialogs.formDelete(FORM);
    // Takes the place of the open question about deleting, so the yes belongs to this one.
    dialogs.formUnpublish(FORM);
    tap(0);
    request('/unpublish/').flush({}, FAILURE);

    server.expectNone(({ method }) => method === 'DELETE');
    // The failed request is told in a dialog marked as an error.
    expect(shown?.error).toBe(true);
  });
});
