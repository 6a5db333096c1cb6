/*
 * Plays the first login in a browser, with a fake server that answers when a test tells it to.
 * Each test opens the component with an account that has some of the data already, acts as the
 * user would, and checks the step that shows or the request that goes out. A request has to be
 * awaited first and answered afterwards, as the component sends it in its own time.
 */
import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { page, userEvent } from 'vitest/browser';

import { Account } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import { TranslateService } from '@core/i18n/translate.service';
import { API, startCore } from '@testing/core-testing';
import { UserLoginInitialComponent } from './user-login-initial.component';

/**
 * Lacks all that the steps ask for; a test overrides just the fields that should count as given.
 */
const NEWCOMER = {
  id: 4,
  first_name: 'Nino',
  last_name: 'Keller',
  language: 'en',
  email: null,
  profile_image_url: '',
  is_ever_logged_in: false,
} as Account;
const STEPS = {
  password: 'Please create a new personal password.',
  email: 'Please let us know your e-mail address.',
  photo: 'Please create a profile picture.',
  final: "Let's go!",
};

describe('UserLoginInitialComponent', () => {
  let server: HttpTestingController;

  // Tries again until there is exactly one open request for the path, so two of them at once fail
  // the test. The match also takes it off the open ones, and the same path can be awaited again.
  const request = (path: string): Promise<TestRequest> =>
    vi.waitFor(() => server.expectOne(`${API}${path}`));
  const button = (name: string) => page.getByRole('button', { name });
  const next = () => userEvent.click(button('Continue').last());

  async function open(account: Partial<Account> = {}, policies = { status: 200 }): Promise<void> {
    server = startCore();
    TestBed.inject(TranslateService).use('en');
    TestBed.inject(ProfileService).account$.next({ ...NEWCOMER, ...account });
    TestBed.createComponent(UserLoginInitialComponent);
    (await request('/privacy/')).flush([], { ...policies, statusText: 'answered' });
  }

  it.each([
    { status: 500, shown: 1 },
    { status: 412, shown: 0 },
  ])('shows $shown pages when the policies answer with $status', async ({ status, shown }) => {
    await open({}, { status });
    // Outlasts the 250 ms for which the component holds back the answer, so a count of 0 means
    // hidden and not merely late.
    await new Promise((resolve) => setTimeout(resolve, 400));
    expect(page.getByText(STEPS.password).elements()).toHaveLength(shown);
  });

  it.each([
    { has: {}, step: 'email' },
    { has: { email: 'a@b.example' }, step: 'photo' },
    { has: { email: 'a@b.example', profile_image_url: 'data:,' }, step: 'final' },
  ] as const)('goes on to the $step with what the account has: $has', async ({ has, step }) => {
    await open(has);
    // The blanks around the password must be gone from the request below.
    await userEvent.fill(page.getByLabelText('Enter password'), ' New-pass-1 ');
    await userEvent.fill(page.getByLabelText('Confirm password'), 'New-pass-1');
    await next();

    const passwords = await request('/whoami/set_password/');
    expect(passwords.request.body).toEqual({
      password: 'New-pass-1',
      password_confirmation: 'New-pass-1',
    });
    passwords.flush({});

    await expect.element(page.getByText(STEPS[step])).toBeVisible();
  });

  it('asks somebody with an own password for the rest, and takes no address for an answer', async () => {
    await open({ is_ever_logged_in: true });
    await expect.element(page.getByText(STEPS.email)).toBeVisible();
    await next();

    // Shows while the address request is still unanswered, since an empty address is not waited
    // for.
    await expect.element(page.getByText(STEPS.photo)).toBeVisible();
    expect((await request('/whoami/set_email/')).request.body).toEqual({ email: '' });
  });

  it('sends the photo that is shown, once', async () => {
    await open({ is_ever_logged_in: true, email: 'a@b.example' });
    await next();
    (await request('/whoami/set_email/')).flush({});
    await expect.element(page.getByText(STEPS.photo)).toBeVisible();
    const picker = document.querySelector<HTMLInputElement>('input[type=file]')!;
    const pick = (name: string) => userEvent.upload(picker, new File([name], name));

    await pick('good.png');
    (await request('/image_preview/')).flush({ image: 'data:image/png,good', url: '' });
    // A refused preview must leave the good photo in place as the one to send.
    await pick('broken.png');
    (await request('/image_preview/')).flush({}, { status: 400, statusText: 'refused' });
    await expect.element(button('Continue').last()).toHaveAttribute('aria-busy', 'false');
    const element = button('Continue').last().element() as HTMLElement;
    // Both clicks come within one task, with no wait between them, so the second has to be turned
    // away while the first upload is under way.
    element.click();
    element.click();

    const upload = await request('/whoami/set_profile_image_file/');
    const photo = (upload.request.body as FormData).get('image') as File;
    expect(photo.name).toBe('good.png');
    expect(await photo.text()).toBe('good.png');
  });

  it('opens the start page once the account is the new one', async () => {
    await open({ email: 'a@b.example', profile_image_url: 'data:,', is_ever_logged_in: true });
    await next();
    (await request('/whoami/set_email/')).flush({});
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    await userEvent.click(button(STEPS.final));
    // Proves that the click has been taken, so the check below doesn't pass merely by being early.
    await expect.element(button(STEPS.final)).toHaveAttribute('aria-busy', 'true');
    expect(navigate).not.toHaveBeenCalled();

    (await request('/whoami/')).flush({ ...NEWCOMER, is_ever_logged_in: true });

    expect(navigate).toHaveBeenCalledExactlyOnceWith('/', { replaceUrl: true });
  });
});
