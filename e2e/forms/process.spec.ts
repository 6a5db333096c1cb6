/*
 * Follows a fill after it has been handed in: review, rejection and a new start, the mark of the
 * receivers, comments, and the export as PDF and CSV. The tests switch between people by opening a
 * window for each, and some change the server state directly to play what a colleague did in the
 * meantime. Where that happens, the order matters: the page must have loaded the old state first,
 * or there is nothing outdated to act on. Results are checked on the page and often in the demo
 * state as well.
 */
import type { Page } from '@playwright/test';

import { submit, toggleProcessed } from '../../demo/forms/fill.ts';
import { formsOf } from '../../demo/forms/state.ts';
import { notificationsOf } from '../../demo/notifications/state.ts';
import { button, chooseTab, expect, look, openAs, personOf, speakEnglish, test } from '../road.ts';
import { close, field, goOn, openMenu, openRow, pathOf, requestIn, rows } from './steps.ts';

/** The steps that a rejected fill never reached are faint on purpose. */
const FAINT = { givenColors: ['.step.dimmed'] };

/**
 * Stops with the review panel open. "Lock" alone then approves, so a caller that wants to reject
 * has to choose this first.
 */
async function openReview(page: Page): Promise<void> {
  await goOn(page, 1, 2);
  await button(page, 'Complete review').click();
}

/** The file that the tap hands to the browser. */
async function fetchFile(page: Page, name: string): Promise<string> {
  // Listening starts before the click and is awaited after it, as the request could otherwise be
  // gone before anyone waits for it. The whole context is watched, so a request from another tab
  // counts too.
  const request = page
    .context()
    .waitForEvent('request', (sent) => sent.url().includes('/uploads/'));
  await button(page, name).click();
  // Asks for the same address again, with the cookies of the page's context, since the body of the
  // browser's own download is not at hand here.
  const reply = await page.request.get((await request).url());
  return reply.text();
}

test.beforeEach(({ demo }) => speakEnglish(demo, 'anna', 'bruno'));

test('one reviewer approves, the next rejects with a reason, and the filler begins again', async ({
  page,
  demo,
  openWindow,
}) => {
  const fill = requestIn(demo, 'draft');
  // Done on the server without the page, so the fill is already waiting when the reviewer opens
  // the list.
  submit(fill);
  await openAs(page, demo, 'bruno', '/forms');
  await chooseTab(page, 'For review (2)');
  await expect(rows(page)).toHaveCount(6);
  await look(page, 'forms-for-review');
  await openRow(page, 'Carla Rossi');
  await openReview(page);
  await expect(field(page, 'Stellvertretung').getByRole('textbox')).toBeDisabled();
  await button(page, 'Lock').click();
  await expect(page.getByText('Step 1: Form has been checked by:')).toBeVisible();
  await close(page);
  // The count falls from 2 to 1, as the fill has moved on to the next reviewer.
  await expect(button(page, 'For review (1)')).toBeVisible();

  const anna = await openWindow('anna', pathOf(fill));
  await openReview(anna);
  await anna.getByText('No, reject').click();
  // The tags must come out as plain characters; the filler's window looks for exactly this text
  // further down.
  await anna.getByLabel('Reason (optional)').fill('Too <b>late</b>');
  await look(anna, 'forms-review');
  demo.addMishap({ path: 'approve_or_reject', status: 500 });
  await button(anna, 'Lock').click();
  await expect(anna.getByRole('alert')).toContainText('something went wrong');
  // Neither the choice nor the reason is entered again: the panel has to keep both after the
  // failed request.
  await button(anna, 'Lock').click();
  await expect(anna.getByText('Step 2: Form has been checked by:')).toBeVisible();

  const carla = await openWindow('carla', pathOf(fill));
  await expect(carla.getByRole('alertdialog')).toContainText('checked and rejected');
  await button(carla, 'To the form').click();
  await expect(carla.getByText('Too <b>late</b>')).toBeVisible();
  await look(carla, 'forms-rejected', FAINT);
  await goOn(carla, 1, 2);
  const { fills } = formsOf(demo.installation());
  // `fills` is the live list, so its length is kept as a number before the click changes it.
  const before = fills.length;
  // Holds the first request open long enough for the second click to fall into it. Together they
  // may add one fill, not two.
  demo.addMishap({ path: '/fills/', method: 'POST', delay: 300 });
  await button(carla, 'Fill out form again').dblclick();
  await expect(carla.getByText('Start: Form is being submitted by:')).toBeVisible();
  await goOn(carla, 1);
  // The new fill starts empty and does not take over the rejected answers.
  await expect(field(carla, 'Arbeitstage').locator('input')).toHaveValue('');
  expect(fills).toHaveLength(before + 1);
});

test('a form that a colleague has processed meanwhile stays processed by them', async ({
  page,
  demo,
}) => {
  const fill = requestIn(demo, 'approved');
  const bruno = personOf(demo, 'bruno');
  const member = { person: bruno, is_push_enabled: false, is_mail_enabled: false };
  const group = fill.template.receiveGroup!;
  // A copy with one more member, so the old group object stays as it is. The fill and its template
  // are then given the same new group, which makes the colleague a receiver in both places.
  fill.activeGroup = { ...group, members: [...group.members, member] };
  fill.template.receiveGroup = fill.activeGroup;
  await openAs(page, demo, 'anna', pathOf(fill));
  await goOn(page, 1, 2);
  // Comes after the form was opened, so the page still shows it as approved and offers the button.
  toggleProcessed(fill, bruno);
  await button(page, 'Mark as “processed”').click();
  await expect(page.getByText('Step 3: Form was processed by:')).toBeVisible();
  // A blind toggle would have removed the colleague's mark, and a new mark would carry the name of
  // the one who clicked. Neither may happen.
  expect(fill.processed?.person).toBe(bruno);
});

test('a receiver marks a fill as processed, and takes the mark back', async ({ page, demo }) => {
  const fill = requestIn(demo, 'approved');
  await openAs(page, demo, 'anna', '/forms');
  await button(page, 'Receive (1)').click();
  await openRow(page, 'Approved');
  await goOn(page, 1, 2);
  await look(page, 'forms-received');
  await button(page, 'Mark as “processed”').click();
  await expect(page.getByText('Step 3: Form was processed by:')).toBeVisible();
  expect(fill.state).toBe('processed');

  // After marking, the page shows the progress again, so the way to the button has to be gone once
  // more.
  await goOn(page, 1, 2);
  await button(page, 'Mark as “unprocessed”').click();
  await expect(page.getByText('The status “processed” has been removed.')).toBeVisible();
  await button(page, 'Bruno Favre').click();
  await expect(page.getByRole('dialog', { name: 'Bruno Favre' })).toBeVisible();
});

test('a mark that another receiver has set meanwhile stays', async ({ page, demo, openWindow }) => {
  const fill = requestIn(demo, 'approved');
  // Two windows of the same user, both opened while the fill is still approved.
  const windows = [page, await openWindow('anna', pathOf(fill))];
  await openAs(page, demo, 'anna', pathOf(fill));
  for (const receiver of windows) {
    await goOn(receiver, 1, 2);
  }
  // A loop of its own, because both windows must stand at the button before the first one presses
  // it. The second press then acts on an outdated view: toggling twice would lead back to
  // approved, but the state must be processed after both passes.
  for (const receiver of windows) {
    await button(receiver, 'Mark as “processed”').click();
    await expect(receiver.getByText('Step 3: Form was processed by:')).toBeVisible();
    expect(fill.state).toBe('processed');
  }
});

test('a reviewer comments, answers, edits and deletes, and the filler is told', async ({
  page,
  demo,
}) => {
  const fill = requestIn(demo, 'review');
  // Finds a comment by a part of its text and picks an entry from its menu. The name of the entry
  // is matched loosely, hence the first hit.
  const choose = async (text: string, option: string) => {
    const comment = page.locator('zen-base-comment', { hasText: text });
    await button(comment, 'More').click();
    await comment.getByRole('button', { name: option }).first().click();
  };
  await openAs(page, demo, 'bruno', pathOf(fill));
  await expect(page.getByRole('heading', { name: '2 Comments' })).toBeVisible();
  await look(page, 'forms-progress');
  await page.getByPlaceholder('Create comment').fill('Fine by me');
  await button(page, 'Continue').click();
  await button(page, 'No').click();
  // Several "Send" buttons are on the page: the first belongs to the new comment, the last to the
  // answer field at the bottom.
  await button(page, 'Send').first().click();
  await expect(page.getByRole('heading', { name: '3 Comments' })).toBeVisible();
  await page.getByPlaceholder('Answer').last().fill('I knew');
  await button(page, 'Send').last().click();
  // The new comment stands at the top, while the answer comes after the comment it belongs to, at
  // the very end.
  await expect(page.locator('zen-base-comment')).toHaveText([/Fine/, /Team/, /danke/, /I knew/]);
  await look(page, 'forms-comments');
  expect(notificationsOf(demo.installation()).get(fill.owner.id)?.[0]?.additional_data).toEqual({
    form_id: 1,
    fill_id: fill.id,
  });

  await choose('Fine by me', 'Edit');
  await page.locator('zen-base-header').getByRole('textbox').fill('Very fine');
  await button(page, 'Save').click();
  await expect(page.locator('zen-base-comment').first()).toContainText('Very fine');
  await choose('I knew', 'Delete');
  await button(page, 'Yes').click();
  await expect(page.getByText(/^This reply was deleted on/)).toBeVisible();
  // Two comments at the start, one added and one answer make 4. The deleted answer leaves its
  // notice behind and still counts.
  await expect(page.getByRole('heading', { name: '4 Comments' })).toBeVisible();
});

test('the PDF is ready after a while, and it and the CSV hold the answers', async ({
  page,
  demo,
}) => {
  // Has to come before the page opens, so that the timers of the page run on the clock that the
  // test moves.
  await page.clock.install();
  await openAs(page, demo, 'anna', pathOf(requestIn(demo, 'approved')));
  await expect(page.getByText('Start: Form was submitted by:')).toBeVisible();
  await openMenu(page);
  // One failed question about the export must not end the waiting; the page has to ask again.
  demo.addMishap({ path: 'export_info', status: 500 });
  await button(page, 'Generate PDF').click();
  await expect(button(page, 'PDF is being generated')).toBeVisible();
  await expect(async () => {
    // Moves the page's clock by two seconds per try, then waits a short real time for the button.
    // This repeats until the file is ready, without waiting in full.
    await page.clock.fastForward(2000);
    await expect(button(page, 'Download PDF')).toBeVisible({ timeout: 200 });
  }).toPass();
  await expect(button(page, 'PDF is being generated')).toBeHidden();
  await look(page, 'forms-fill-menu');
  expect(await fetchFile(page, 'Download PDF')).toContain('Stellvertretung: Lea Meier');

  await button(page, 'Export forms').click();
  const panel = page.getByRole('dialog', { name: 'Export forms' });
  await panel.getByLabel('From').fill('2020-01-01');
  // With only one of the two dates there is nothing to press yet.
  await expect(panel.getByRole('button')).toHaveCount(0);
  // Matched exactly, as "To" would otherwise also be found inside longer labels.
  await panel.getByLabel('To', { exact: true }).fill('2999-12-31');
  await look(page, 'forms-export');
  await panel.getByRole('button', { name: 'Continue' }).click();
  const csv = await fetchFile(page, 'Download');
  // Trimming drops the last line break, which would otherwise count as an empty seventh line.
  expect(csv.trim().split('\r\n')).toHaveLength(6);
  // The year and the second column are left open, since they depend on the demo data. The period
  // from 7-3 to 7-9 and the 5 days are fixed, and fields are quoted and parted by semicolons.
  expect(csv).toMatch(/"Carla Rossi";"[^"]+";"rejected";"\d{4}-7-3 bis \d{4}-7-9";"5";"Lea Meier"/);
});
