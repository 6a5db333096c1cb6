/*
 * Renders options for an account that may or may not report, and follows a question from the click
 * through its answer to the server's reply. The tests share the server and the dialog last shown,
 * both connected in beforeEach before an option exists.
 */
import { TestBed } from '@angular/core/testing';

import { Account } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import { TranslateService } from '@core/i18n/translate.service';
import { Dialog, DialogButton } from '@shell/frame/header/header.model';
import { HeaderService } from '@shell/frame/header/header.service';
import { startCore } from '@testing/core-testing';
import { ReportOptionComponent } from './report-option.component';

describe('ReportOptionComponent', () => {
  let server: ReturnType<typeof startCore>;
  let dialog: Dialog | null;

  beforeEach(() => {
    server = startCore();
    TestBed.inject(TranslateService).use('en');
    TestBed.inject(HeaderService).dialog$.subscribe((shown) => (dialog = shown));
  });

  async function show(object_id: number, is_report_content_option = true) {
    // Published before the component is created, so that the first render already knows whether
    // reporting is allowed. ReportService reads just this field of the account.
    TestBed.inject(ProfileService).account$.next({ is_report_content_option } as Account);
    const fixture = TestBed.createComponent(ReportOptionComponent);
    fixture.componentRef.setInput('data', { object_id, object_type: 'post', label: '<i>' });
    await fixture.whenStable();
    return { fixture, button: (fixture.nativeElement as HTMLElement).querySelector('button') };
  }

  it('shows and fetches nothing for a user who may not report', async () => {
    expect((await show(1, false)).button).toBeNull();
    server.expectNone(({ url }) => url.includes('/reports'));
  });

  it('keeps its question when another option goes, and tells the result when it is gone itself', async () => {
    // Both options are on the page at once, and their ids 1 and 2 tell later whose request was
    // sent.
    const [first, second] = [await show(1), await show(2)];
    second.button?.click();
    first.fixture.destroy();
    // The label '<i>' has to appear escaped, as text and not as an element.
    expect(dialog?.text).toContain('&lt;i&gt;');

    TestBed.inject(HeaderService).dialogClicked$.next(new DialogButton('yes', ''));
    // Destroyed between the answer and the reply: the request must still go out and its result
    // still be told.
    second.fixture.destroy();
    const request = server.expectOne(({ method }) => method === 'POST');
    expect(request.request.body).toEqual({ id: 2, type: 'post' });
    request.flush({ success: false, report: null });
    await expect.poll(() => dialog?.text).toBe('The message has already been checked');
  });
});
