import { HttpTestingController } from '@angular/common/http/testing';
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { EnvironmentSettings } from '@core/settings/environment.model';
import { OverlayComponent } from '@shell/frame/overlay/overlay.component';
import { OverlayService } from '@shell/frame/overlay/overlay.service';
import { API, startCore } from '@testing/core-testing';
import { RecoveryFormComponent } from './recovery-form.component';

/**
 * Renders the overlay next to the form, since the tests about companies look for the combobox and
 * the Apply button on the page.
 */
@Component({
  imports: [OverlayComponent, RecoveryFormComponent],
  template: '<zen-base-overlay /><zen-base-recovery-form [kind]="kind()" />',
})
class PageComponent {
  readonly kind = signal<'password' | 'account'>('password');
}

/**
 * This has the shape that _takeError reads: the first code below email. It becomes the key
 * user_password_forgot.not_found or user_account_forgot.not_found, and the test expects the same
 * text for both.
 */
const UNKNOWN = { email: [{ code: 'not_found' }] };
const UNKNOWN_TEXT = 'The e-mail address is not known to us.';

describe('RecoveryFormComponent', () => {
  let server: HttpTestingController;

  const email = () => page.getByLabelText('Enter e-mail address');
  const send = () => userEvent.click(page.getByRole('button', { name: 'Send' }));

  async function open(
    kind: 'password' | 'account' = 'password',
    settings?: EnvironmentSettings,
  ): Promise<void> {
    server = startCore(settings);
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(PageComponent);
    // The kind is set before whenStable lets the rendering settle, so the form starts with the
    // kind under test.
    fixture.componentInstance.kind.set(kind);
    await fixture.whenStable();
    await userEvent.fill(email(), 'a@b.example');
  }

  // None of these second failures has a text of its own: two have no body, and new_problem is a
  // code without a translation. The known problem comes first, so that a text left over from it
  // would be noticed.
  it.each([
    { kind: 'password', path: 'request_password_reset', status: 500, body: null },
    { kind: 'account', path: 'request_username', status: 500, body: null },
    {
      kind: 'account',
      path: 'request_username',
      status: 400,
      body: { email: [{ code: 'new_problem' }] },
    },
  ] as const)(
    'says that something went wrong on the $kind page when status $status follows a known problem',
    async ({ kind, path, status, body }) => {
      await open(kind);
      const address = `${API}/whoami/${path}/`;
      await send();
      server.expectOne(address).flush(UNKNOWN, { status: 400, statusText: 'refused' });
      await expect.element(page.getByRole('alert')).toHaveTextContent(UNKNOWN_TEXT);

      await send();
      server.expectOne(address).flush(body, { status, statusText: 'refused' });

      const button = page.getByRole('button', { name: 'Send' });
      // The alert below is read once, without retries, so the test first waits until the second
      // reply has been handled.
      await expect.element(button).toHaveAttribute('aria-busy', 'false');
      expect(page.getByRole('alert').query()?.textContent ?? null).toBe(
        'Oops, something went wrong.',
      );
    },
  );

  it.each([
    { kind: 'password', requests: 0 },
    { kind: 'account', requests: 1 },
  ] as const)(
    'sends $requests requests for the Enter key on the $kind page',
    async ({ kind, requests }) => {
      await open(kind);
      // The key goes to the address field, which open() has just filled. For a password,
      // submitByKey stops there; for an account it sends.
      await userEvent.keyboard('{Enter}');
      expect(server.match(({ method }) => method === 'POST')).toHaveLength(requests);
    },
  );

  it('does not thank when there is no server to ask', async () => {
    // Neither an API nor a hubForgotPasswordUrl is set, so send() gives up before any request. The
    // hubLoginUrl alone doesn't count as a server for this form.
    await open('password', { api: undefined, hubLoginUrl: 'https://hub.example/login' });
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl');

    await send();

    await expect.element(page.getByRole('alert')).toHaveTextContent('Oops, something went wrong.');
    expect(navigate).not.toHaveBeenCalled();
  });

  it('offers the companies again when the hub asks once more at once', async () => {
    const hubForgotPasswordUrl = 'https://hub.example/password/';
    const offer = (id: number, name: string) =>
      server.expectOne(hubForgotPasswordUrl).flush({ client_choice: [{ id, name }] });
    await open('password', { hubLoginUrl: 'https://hub.example/login', hubForgotPasswordUrl });
    await send();
    offer(7, 'Bergwerk');
    await userEvent.selectOptions(page.getByRole('combobox'), 'Bergwerk');

    // The click of the DOM element runs its handler synchronously, so the second offer arrives
    // right after the overlay was told to close. With userEvent, time would pass between the two.
    (page.getByRole('button', { name: 'Apply' }).element() as HTMLElement).click();
    offer(8, 'Seeblick');

    await expect.element(page.getByRole('option', { name: 'Seeblick' })).toBeInTheDocument();
    expect(TestBed.inject(OverlayService).overlay$.value).not.toBeNull();
  });

  it('names the chosen company until the address changes', async () => {
    const hubForgotPasswordUrl = 'https://hub.example/password/';
    await open('password', { hubLoginUrl: 'https://hub.example/login', hubForgotPasswordUrl });
    await send();
    server.expectOne(hubForgotPasswordUrl).flush({ client_choice: [{ id: 7, name: 'Bergwerk' }] });
    await userEvent.selectOptions(page.getByRole('combobox'), 'Bergwerk');
    await userEvent.click(page.getByRole('button', { name: 'Apply' }));

    const second = server.expectOne(hubForgotPasswordUrl);
    expect(second.request.body).toEqual({ email: 'a@b.example', client_id: 7 });
    second.flush(UNKNOWN, { status: 400, statusText: 'refused' });
    await userEvent.fill(email(), 'c@d.example');
    await send();

    const third = server.expectOne(hubForgotPasswordUrl);
    expect(third.request.body).toEqual({ email: 'c@d.example' });
  });
});
