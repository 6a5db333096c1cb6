/*
 * Runs the agreement between a real header and navigation, with a test controller in place of the
 * server. The first test answers two open policies and follows the way out to the start page; the
 * second lets the loading fail and tries again. Requests stay unanswered until a test flushes
 * them, which lets it check what happens in between.
 */
import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { page, userEvent } from 'vitest/browser';

import { PrivacyPolicy } from '@core/account/account.model';
import { TranslateService } from '@core/i18n/translate.service';
import { HeaderComponent } from '@shell/frame/header/header.component';
import { NavigationComponent } from '@shell/frame/navigation/navigation.component';
import { API, startCore } from '@testing/core-testing';
import { PrivacyAgreementComponent } from './privacy-agreement.component';

@Component({
  imports: [HeaderComponent, NavigationComponent, PrivacyAgreementComponent],
  template: '<zen-base-header /><zen-base-privacy-agreement /><zen-base-navigation />',
})
class FrameComponent {}

/**
 * Open by default: needed, not replaced and not answered, so a test names just what differs. The
 * text exists in German alone while the tests run in English, which also exercises the fallback to
 * German.
 */
function policy(token: string, changes: Partial<PrivacyPolicy> = {}): PrivacyPolicy {
  return {
    token,
    is_needed: true,
    replacing_policy_token: null,
    created_at: '2024-01-01',
    content: [{ language: 'de', title: `Title <i>${token}</i>`, content: `<p>Text ${token}</p>` }],
    agreement: null,
    ...changes,
  };
}

describe('PrivacyAgreementComponent', () => {
  let server: HttpTestingController;

  // expectOne throws until the request is there, so waitFor repeats it. A request that was found
  // no longer counts as open, which is why the same path can be awaited again after a retry.
  const request = (path: string): Promise<TestRequest> =>
    vi.waitFor(() => server.expectOne(`${API}${path}`));
  const question = page.getByRole('alertdialog');

  async function open(): Promise<void> {
    server = startCore();
    TestBed.inject(TranslateService).use('en');
    TestBed.createComponent(FrameComponent);
  }

  it('asks for each open policy in turn, then waits for the account to open the start page', async () => {
    await open();
    // Mocked, so that the test stays on this component and can tell when the navigation is asked
    // for.
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    const answered = { updated_at: '2024-01-01' };
    // Three of the five are dropped: "agreed" has its consent, "replaced" has a successor and
    // "voluntary" isn't needed. "declined" and "new" remain, in this order.
    (await request('/privacy/')).flush([
      policy('agreed', { agreement: { agreement: true, ...answered } }),
      policy('declined', { agreement: { agreement: false, ...answered } }),
      policy('replaced', { replacing_policy_token: 'new' }),
      policy('voluntary', { is_needed: false }),
      policy('new'),
    ]);

    for (const token of ['declined', 'new']) {
      // What looks like markup in a title is text.
      const title = `Title <i>${token}</i>`;
      await expect.element(page.getByRole('heading', { name: title })).toBeVisible();
      await expect.element(page.getByText(`Text ${token}`)).toBeVisible();
      // This tap just opens the question. The second "Agree" is looked up inside the alertdialog,
      // and that one sends the answer.
      await userEvent.click(page.getByRole('button', { name: 'Agree' }));
      await expect.element(question.getByText(title, { exact: false })).toBeVisible();
      await userEvent.click(question.getByRole('button', { name: 'Agree' }));
      const answer = await request(`/privacy/${token}/agree_or_disagree/`);
      expect(answer.request.body).toEqual({ agreement: true });
      answer.flush({});
    }

    // Unlike expectOne, match accepts several requests and returns an empty list for none, so the
    // expectation inside is what makes waitFor try again.
    const accounts = await vi.waitFor(() => {
      const requests = server.match(`${API}/whoami/`);
      expect(requests).not.toHaveLength(0);
      return requests;
    });
    // The account is still unanswered here. A navigation at this point would open the start page
    // without it.
    expect(navigate).not.toHaveBeenCalled();
    accounts[0]!.flush({ id: 1, language: 'en' });
    await vi.waitFor(() =>
      expect(navigate).toHaveBeenCalledExactlyOnceWith('/', { replaceUrl: true }),
    );
  });

  it('offers another try, and no answers, when the policies do not come', async () => {
    await open();
    (await request('/privacy/')).flush({}, { status: 500, statusText: 'failed' });
    await expect.element(page.getByRole('alert')).toBeVisible();
    // The answers need the status "ready", which a failed load doesn't reach.
    expect(page.getByRole('button', { name: 'Agree' }).query()).toBeNull();

    await userEvent.click(page.getByRole('button', { name: 'Refresh' }));
    (await request('/privacy/')).flush([policy('new')]);

    await expect.element(page.getByRole('button', { name: 'Agree' })).toBeVisible();
    await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  });
});
