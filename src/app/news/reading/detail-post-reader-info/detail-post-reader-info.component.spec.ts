/*
 * Opens the panel in a page with header and navigation, fed by a stubbed server and one channel,
 * and checks it as an editor would see it. The tests cover the two groups of readers, when a
 * reminder is offered, the message for each kind of reply, and the choices kept between two
 * openings. They share open(), which sets up the server, language and channel before creating the
 * page, and the mock that stands for posting.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, of, throwError } from 'rxjs';
import { page } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { UnansweredError } from '@core/server/unanswered';
import { HeaderComponent } from '@shell/frame/header/header.component';
import { NavigationComponent } from '@shell/frame/navigation/navigation.component';
import { useServer } from '@testing/core-testing';
import { newsChannel, newsPost } from '@testing/news-server';
import { NewsChannelService } from '../../channels/news-channel.service';
import { NewsPost } from '../../news.model';
import { DetailPostReaderInfoComponent } from './detail-post-reader-info.component';

const PUSHING = {
  additional_permissions: {
    create_push_messages: true,
    create_email_messages: false,
    create_important_messages: false,
  },
};
/**
 * Takes over the other permissions and switches off push messages alone, so a case differs in just
 * that point.
 */
const SILENT = {
  additional_permissions: { ...PUSHING.additional_permissions, create_push_messages: false },
};
const POST = newsPost(7, { permission_edit: true });
/**
 * The ids count from 1: Ann is 1, Ben 2 and Cem 3.
 */
const PEOPLE = ['Ann', 'Ben', 'Cem'].map((first_name, index) => ({
  id: index + 1,
  first_name,
  last_name: 'Frei',
}));

/** The header and the navigation draw parts of the panel. */
@Component({
  imports: [DetailPostReaderInfoComponent, HeaderComponent, NavigationComponent],
  template: `
    <zen-base-header />
    <zen-base-detail-post-reader-info [post]="post()" />
    <zen-base-navigation />
  `,
})
class PageComponent {
  readonly post = input.required<NewsPost>();
}

/**
 * Status 0 stands for a request that got no answer and becomes an UnansweredError; other statuses
 * become an ordinary HTTP error.
 */
function failureOf(status: number): HttpErrorResponse {
  return status ? new HttpErrorResponse({ status }) : new UnansweredError({ status });
}

describe('DetailPostReaderInfoComponent', () => {
  // Shared by all the tests, so calls add up until a test clears them.
  const remind = vi.fn<(path: string, body: unknown) => Observable<unknown>>();

  async function open(post: NewsPost = POST, channel: object = PUSHING): Promise<void> {
    // Only the path ending in read_info gets the readers; other GET requests get an empty list.
    // Reader 99 is deliberately absent from the people reached.
    useServer({
      get$: <T>(path: string) =>
        of((path.endsWith('read_info') ? { reached: PEOPLE, read: [2, 99] } : []) as T),
      post$: remind as never,
    });
    TestBed.inject(TranslateService).use('en');
    // The panel finds the post's channel in this list by its id, so the list is filled before the
    // page is created.
    TestBed.inject(NewsChannelService).channels$.next([newsChannel(1, channel)]);
    const fixture = TestBed.createComponent(PageComponent);
    fixture.componentRef.setInput('post', post);
    await fixture.whenStable();
  }
  const button = (name: string) => page.getByRole('button', { name });

  it('counts only those whom the post has reached', async () => {
    await open();
    // Takes the heading and names of each group in page order. Only Ben, id 2, is both reached and
    // a reader, which gives 1/3 and 2/3; reader 99 appears in neither group.
    const groups = [...document.querySelectorAll('.group')].map((group) =>
      [...group.querySelectorAll('.heading, .name')].map((line) => line.textContent.trim()),
    );
    expect(groups).toEqual([
      [expect.stringMatching(/^Read\s*1\/3$/), 'Ben Frei'],
      [expect.stringMatching(/^Unread\s*2\/3$/), 'Ann Frei', 'Cem Frei'],
    ]);
  });

  it.each([
    { of: 'a post of a channel that pushes', isOffered: true },
    { of: 'an unpublished post', post: { published: false }, isOffered: false },
    { of: 'a post of others', post: { permission_edit: false }, isOffered: false },
    { of: 'a silent channel', channel: SILENT, isOffered: false },
    {
      of: 'a channel that always pushes',
      channel: { ...SILENT, is_always_push: true },
      isOffered: true,
    },
  ])('offers to remind of $of: $isOffered', async ({ post, channel, isOffered }) => {
    // The overrides of a case are laid over the shared post. A case without a channel passes
    // undefined, so the default parameter supplies the pushing one.
    await open({ ...POST, ...post }, channel);
    // Waiting for this button first makes sure the panel has rendered; otherwise a missing
    // reminder button could just mean that it was too early.
    await expect.element(button('Back to the post')).toBeVisible();
    expect(button('Send reminder').elements()).toHaveLength(isOffered ? 1 : 0);
  });

  it.each([
    { status: 200, message: 'Your reminder has been sent' },
    { status: 429, message: 'You can only send a reminder every 10 minutes' },
    { status: 403, message: /^You cannot send a reminder/ },
    { status: 500, message: 'Oops, something went wrong.' },
    { status: 0, message: /^No answer came/ },
  ])('says what became of the reminder: $message', async ({ status, message }) => {
    await open();
    // Success answers with a post, as the server does; any other status fails through the
    // observable, which is the path the panel's error handling takes.
    remind.mockReturnValue(status === 200 ? of(POST) : throwError(() => failureOf(status)));
    // The first tap opens the dialog, which has a button of the same name. From then on the last
    // match is the one that sends.
    await button('Send reminder').click();
    await button('Send reminder').last().click();
    await expect.element(page.getByText(message)).toBeVisible();
    // Whatever the reply, the panel itself has to stay open.
    await expect.element(button('Back to the post')).toBeVisible();
  });

  it('opens the reminder with the choices that were made last', async () => {
    await open();
    // Drops the calls of earlier tests, so that the expectation at the end sees only this one's.
    remind.mockClear().mockReturnValue(of(POST));
    const choice = (group: string, name: string) =>
      page.getByRole('group', { name: group }).getByRole('radio', { name });
    await button('Send reminder').click();
    await choice('Reminder to recipient "unread"', 'No').click();
    // With both groups of recipients set to "No" and no new date wanted, the dialog has nothing to
    // send and its button is gone; the one left is that of the panel.
    expect(button('Send reminder').elements()).toHaveLength(1);

    await choice('Update creation date', 'Yes').click();
    await button('Send reminder').last().click();
    await button('Send reminder').click();
    await expect.element(choice('Update creation date', 'Yes')).toBeChecked();
    // Exactly one request is expected: opening the dialog again must not send anything. The body
    // holds the unread choice switched off and the renewal switched on, with the read choice at
    // its default.
    expect(remind.mock.calls).toEqual([
      [
        '/news/posts/7/remind',
        { reminder_read: false, reminder_unread: false, reminder_renew: true },
      ],
    ]);
  });
});
