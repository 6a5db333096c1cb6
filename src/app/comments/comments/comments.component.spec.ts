/*
 * Runs the comment list in a browser together with a real `CommentHost`, and replaces only the
 * server side by subjects and signals. `show` prepares language and account, then draws a small
 * page that holds the comments. What the user sends goes through the host into `sent`, where a
 * test answers it when it likes, and the reply comes back through the `comments` signal. So the
 * tests cover list, composers, `CommentService` and host in one go.
 */
import { Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, Subject } from 'rxjs';
import { page } from 'vitest/browser';

import { Account } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import { TranslateService } from '@core/i18n/translate.service';
import { startCore } from '@testing/core-testing';
import { Comment, CommentDraft, CommentTranslationEntry } from '../comment.model';
import { CommentService } from '../comment.service';
import { CommentCreateEditComponent } from '../comment-create-edit/comment-create-edit.component';
import { Comments } from '../comment-tree';
import { CommentHost } from '../host/comment-host';
import { CommentsComponent } from './comments.component';

/**
 * Owns the comments of `commentOf`. Her id 2 differs from the default account of `show`, id 1, so
 * a test looks at the comments of somebody else unless it passes another account.
 */
const LEA = { id: 2, first_name: 'Lea', last_name: 'Meier' };

/**
 * `given` is spread last and so wins over the defaults, also with null, as in `owner_info: null`.
 */
function commentOf(id: number, given: Partial<Comment> = {}): Comment {
  return {
    id,
    content: `Comment ${id}`,
    owner: LEA.id,
    owner_info: LEA,
    created_at: '2024-03-12T13:20:00Z',
    updated_at: null,
    updated_by_info: null,
    is_deleted: false,
    is_blocked: false,
    parent_comment: null,
    childs: [],
    image: null,
    file: null,
    likes: 0,
    user_liked: false,
    ...given,
  };
}

@Component({
  imports: [CommentsComponent],
  template: `
    <zen-base-comments
      [comments]="comments()"
      [isAbilityEdit]="isAbilityEdit()"
      [isAutomatedTranslationActive]="true"
      [automatedTranslationLanguage]="language()"
      [automatedTranslations]="translations()"
      (requestCreate)="host.create($event)"
    />
  `,
})
class PageComponent {
  readonly comments = signal<Comments>([]);
  readonly isAbilityEdit = signal(false);
  readonly language = signal<string | null>(null);
  readonly translations = signal<readonly CommentTranslationEntry[]>([]);
  /**
   * Keeps each draft with the subject that answers it, in the order of sending, so a test can let
   * replies arrive in another order, or fail.
   */
  readonly sent: { draft: CommentDraft; reply$: Subject<Comment> }[] = [];
  readonly commentService = inject(CommentService);
  /**
   * Built in a field initializer because `CommentHost` calls `inject`, which needs the injection
   * context. It has to stand below `comments`, whose signal is read while this object is made.
   */
  readonly host = new CommentHost({
    comments: this.comments,
    change: (change) => this.comments.update(change),
    // Completes without a list, so after a failed sending the delivery finds no comment that might
    // have arrived all the same.
    load$: () => EMPTY,
    create$: (draft) => {
      const reply$ = new Subject<Comment>();
      this.sent.push({ draft, reply$ });
      return reply$;
    },
    edit$: () => new Subject(),
    delete$: () => new Subject(),
    translate$: () => new Subject(),
  });
}

describe('CommentsComponent', () => {
  async function show(comments: Comments, account: Partial<Account> = { id: 1 }) {
    startCore();
    TestBed.inject(TranslateService).use('en');
    // Set before the page is created, so the first drawing already knows whose menus to show.
    TestBed.inject(ProfileService).account$.next(account as Account);
    const fixture = TestBed.createComponent(PageComponent);
    fixture.componentInstance.comments.set(comments);
    await fixture.whenStable();
    return {
      fixture,
      host: fixture.componentInstance,
      element: fixture.nativeElement as HTMLElement,
    };
  }

  // Each row meets one condition of `canEdit`, or none: Lea has the owner's id 2, the colleague
  // has id 1 and no rights, the last two have id 1 but `is_admin` or `isAbilityEdit`.
  it.each([
    { who: 'its author', account: { id: 2 }, isAbilityEdit: false, menus: 1 },
    { who: 'a colleague', account: { id: 1 }, isAbilityEdit: false, menus: 0 },
    { who: 'an administrator', account: { id: 1, is_admin: true }, isAbilityEdit: false, menus: 1 },
    { who: 'who looks after the channel', account: { id: 1 }, isAbilityEdit: true, menus: 1 },
  ])('lets $who edit a comment: $menus', async ({ account, isAbilityEdit, menus }) => {
    const { fixture, host, element } = await show([commentOf(1)], account);
    // Comes after the first drawing, so the menu also has to appear when the right is granted
    // later.
    host.isAbilityEdit.set(isAbilityEdit);
    await fixture.whenStable();
    expect(element.querySelectorAll('zen-base-top-menu-icon')).toHaveLength(menus);
  });

  // The first two rows mark the limit: 100 characters stay whole, 101 are cut to 80 and three
  // dots. Markup typed by a user has to appear as plain characters. The file name is cut at its
  // first dot, and 1048577 bytes, one more than 1024 × 1024, read as 1.00 MB.
  it.each<{ given: Partial<Comment>; shown: string; hidden: string }>([
    { given: { content: 'a'.repeat(100) }, shown: 'a'.repeat(100), hidden: 'Read more' },
    {
      given: { content: 'a'.repeat(101), content_linked: 'link' },
      shown: `${'a'.repeat(80)}...`,
      hidden: 'link',
    },
    { given: { content: 'if a<b <img src=x>' }, shown: 'if a<b <img src=x>', hidden: 'Read more' },
    { given: { is_blocked: true }, shown: 'is hidden', hidden: 'Comment 1' },
    { given: { owner_info: null }, shown: 'Comment 1', hidden: 'null' },
    {
      given: { is_deleted: true, childs: [commentOf(2, { parent_comment: 1 })] },
      shown: 'and its replies were deleted',
      hidden: 'Comment 2',
    },
    {
      given: { file: { file: '/a', name: 'plan.v2.pdf', extension: 'pdf', size: 1048577 } },
      shown: 'plan (pdf 1.00 MB)',
      hidden: 'v2',
    },
  ])('shows "$shown" and not "$hidden"', async ({ given, shown, hidden }) => {
    const { element } = await show([commentOf(1, given)]);
    expect(element.innerText).toContain(shown);
    expect(element.innerText).not.toContain(hidden);
  });

  it('sends a comment and an answer side by side, and keeps the one that fails', async () => {
    const { host } = await show([commentOf(1)]);
    const [main, answer] = [
      page.getByPlaceholder('Create comment'),
      page.getByPlaceholder('Answer'),
    ];
    await answer.fill('Me too');
    await main.fill('Hello');
    await page.getByRole('button', { name: 'Send' }).first().click();
    await page.getByRole('button', { name: 'Send' }).last().click();
    expect(host.sent.map(({ draft }) => [draft.content, draft.parent_comment])).toEqual([
      ['Hello', null],
      ['Me too', 1],
    ]);

    // The replies come in reverse order. The failure belongs to parent 1 and the success to parent
    // null, and each may touch only the composer of its own parent.
    host.sent[1]?.reply$.error(new Error());
    host.sent[0]?.reply$.next(commentOf(5));

    await expect.element(main).toHaveValue('');
    // The new comment 5 stands first and brings an answer field of its own, so the field of
    // comment 1 is now the last.
    await expect.element(answer.last()).toHaveValue('Me too');
    expect(host.comments().map(({ id }) => id)).toEqual([5, 1]);
    expect(host.commentService.hasUnsentDraft()).toBe(true);
  });

  it('keeps what is being saved of one comment when another one has been sent', async () => {
    const { fixture, host } = await show([commentOf(1)]);
    await page.getByPlaceholder('Create comment').fill('Hello');
    await page.getByRole('button', { name: 'Send' }).first().click();
    // The editor stands outside the page, yet shares its `CommentService`. Comment 1 has no
    // parent, and null is also the value with which the host closes the main composer, so the two
    // could be mixed up.
    const editor = TestBed.createComponent(CommentCreateEditComponent);
    editor.componentRef.setInput('comment', commentOf(1));
    await editor.whenStable();
    const field = page.getByPlaceholder('Create comment').last();
    await field.fill('Changed');
    await page.getByRole('button', { name: 'Save' }).click();

    host.sent[0]?.reply$.next(commentOf(5));
    await fixture.whenStable();
    await editor.whenStable();

    await expect.element(field).toHaveValue('Changed');
  });

  it('draws many comments little by little, and keeps an answer that was begun at their end', async () => {
    const comments = Array.from({ length: 25 }, (_, id) => commentOf(id + 1));
    const { fixture, host, element } = await show(comments);
    host.language.set('fr');
    // Covers all 25 comments while only 10 are drawn. The later ones must have their translation
    // kept until they appear.
    host.translations.set(comments.map(({ id }) => ({ id, content: `Traduction ${id}` })));
    const texts = () => [...element.querySelectorAll('zen-base-comment-body')];
    await expect.poll(() => texts().length).toBe(10);
    const answers = page.getByPlaceholder('Answer');
    await answers.nth(9).fill('Me too');

    // The undrawn count stays at 15 while the total grows to 26, so 11 are drawn and the begun
    // answer moves from index 9 to 10. Counting from the front would have dropped its comment.
    host.comments.update((others) => [commentOf(99), ...others]);
    await fixture.whenStable();
    await expect.element(answers.nth(10)).toHaveValue('Me too');

    // Each round scrolls to the last drawn comment and waits for more, as the undrawn count falls
    // from 15 to 5 to 0. Waiting for growth keeps the loop from scrolling again too early.
    while (texts().length < 26) {
      const { length } = texts();
      texts().at(-1)!.scrollIntoView();
      await expect.poll(() => texts().length).toBeGreaterThan(length);
    }
    expect(texts().at(-1)!.textContent).toContain('Traduction 25');
  });

  it('keeps a begun answer when its comment changes', async () => {
    const { fixture, host } = await show([commentOf(1)]);
    await page.getByPlaceholder('Answer').fill('Me too');
    // A new record with the same id, as a like produces it; the begun text has to outlive the
    // exchange.
    host.comments.set([commentOf(1, { likes: 1 })]);
    await fixture.whenStable();
    await expect.element(page.getByPlaceholder('Answer')).toHaveValue('Me too');
  });

  it('shows only translations that came after their language, cleaned', async () => {
    const { fixture, host, element } = await show([commentOf(1)]);
    // Dropped, because the language is still null. Setting it afterwards doesn't bring them back,
    // since the effect in `CommentsComponent` reads the language untracked.
    host.translations.set([{ id: 1, content: 'Too early' }]);
    await fixture.whenStable();
    host.language.set('fr');
    await fixture.whenStable();
    expect(element.innerText).toContain('Comment 1');

    // A new array runs the effect again, now with a language. The `b` element may stay, but its
    // `onclick` has to go.
    host.translations.set([{ id: 1, content: '<b onclick="alert(1)">Salut</b>' }]);

    await expect.element(page.getByText('Machine translated (FR)')).toBeVisible();
    expect(element.querySelector('b')?.outerHTML).toBe('<b>Salut</b>');
  });
});
