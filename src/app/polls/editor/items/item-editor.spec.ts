/*
 * Runs the three item editors in a real browser page against a mocked server and checks the
 * requests they send and the marks they show. Each test calls edit to render one editor with a
 * given item, works on the fields, and then calls the returned function to save and get hold of
 * the pending request. Refusals are played by flushing that request with status 400.
 */
import { inputBinding, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { API, startCore } from '@testing/core-testing';
import '../../poll.texts';
import { PollPageCreateEditInformationComponent } from './information/poll-page-create-edit-information.component';
import { PollPageCreateEditMultipleChoiceComponent } from './multiple-choice/poll-page-create-edit-multiple-choice.component';
import { PollPageCreateEditQuestionComponent } from './question/poll-page-create-edit-question.component';

/**
 * A locator searches anew at each use, so one constant serves every test although each renders its
 * own editor.
 */
const save = page.getByRole('button', { name: 'Save' });

/** Gives what taps "Save" and hands over the request. */
async function edit(editor: Type<unknown>, item: object) {
  const server = startCore();
  TestBed.inject(TranslateService).use('en');
  // Stands in for the pages of the poll. With no page to look in, the information editor falls
  // back to its item, and save$ hands the request through untouched.
  const pages = {
    page: () => undefined,
    save$: (_pageId: number, request$: unknown) => request$,
  };
  const inputs = Object.entries({ pages, pageId: 3, item });
  const bindings = inputs.map(([name, value]) => inputBinding(name, () => value));
  await TestBed.createComponent(editor, { bindings }).whenStable();
  return async (type: string) => {
    // Two quick taps must lead to one request, because expectOne fails when it finds two.
    await userEvent.dblClick(save);
    return server.expectOne({ method: 'PUT', url: `${API}/polls/pages/3/update_${type}/` });
  };
}

describe('the editors of items', () => {
  it('take a typed length for the stored one, and send it also while it is hidden', async () => {
    const item = { id: 9, content: 'Why?', is_text_allowed: true, text_answer_max_length: 200 };
    const submit = await edit(PollPageCreateEditQuestionComponent, item);
    const length = page.getByLabelText('Maximum number of characters');
    // 20 differs from the stored 200, so "Save" appears. Typing 200 again makes it disappear,
    // although the field now holds a text and the item a number.
    await userEvent.fill(length, '20');
    await expect.element(save).toBeVisible();
    await userEvent.fill(length, '200');
    await expect.element(save).not.toBeInTheDocument();

    await userEvent.click(page.getByRole('checkbox', { name: 'Text' }));
    // Compared as a string, which also pins the order of the keys and the length being sent as the
    // text "200".
    expect(JSON.stringify((await submit('question')).request.body)).toBe(
      '{"content":"Why?","is_video_allowed":false,"is_photo_allowed":false,"is_text_allowed":false,"is_optional":false,"text_answer_max_length":"200","id":9}',
    );
  });

  it('send no limits once they are off, and keep marks that a refusal says nothing of', async () => {
    // A limit of 5 on each option makes the editor open with limits switched on.
    const options = [1, 2, 3].map((id) => ({ id, content: '', limit: 5, is_available: true }));
    const submit = await edit(PollPageCreateEditMultipleChoiceComponent, { id: 9, options });
    await userEvent.click(page.getByRole('group', { name: /^Limit/ }).getByLabelText('No'));
    const fields = page.getByLabelText('Enter answer option...');
    // Reads the fields afresh on every call, as expect.poll needs while the view is still catching
    // up.
    const marks = () => fields.elements().map((field) => field.ariaInvalid === 'true');
    const refusal = { status: 400, statusText: 'Bad Request' };

    const first = await submit('multiple_choice');
    expect(first.request.body).toMatchObject({
      options: options.map((one) => ({ ...one, limit: null })),
    });
    // The empty object in the middle stands for an option without a problem, so marks appear on
    // the first and third.
    first.flush({ options: [{ content: ['empty'] }, {}, { content: ['empty'] }] }, refusal);
    await expect.poll(marks).toEqual([true, false, true]);
    // This refusal speaks of the first option alone. Its mark goes, while the third keeps the one
    // from the refusal before.
    (await submit('multiple_choice')).flush({ options: [{}] }, refusal);
    await expect.poll(marks).toEqual([false, false, true]);
    // Removing an option clears all marks, since they go by position. Two unmarked fields remain.
    await userEvent.click(page.getByRole('button', { name: 'Remove: 1' }));
    await expect.poll(marks).toEqual([false, false]);
  });

  it.each([
    { typed: ' 12 ', limit: 12 },
    { typed: '', limit: null },
  ])(
    'send the limit "$typed" as $limit, and none that can\'t be read',
    async ({ typed, limit }) => {
      const options = [{ id: 1, content: 'Bus', limit: 5, is_available: true }];
      const submit = await edit(PollPageCreateEditMultipleChoiceComponent, { id: 9, options });
      const field = page.getByLabelText('Limitation');
      const problem = page.getByText('This field must contain a valid integer.');
      // The last one consists of digits but is too large for a safe integer. Each tap on "Save" in
      // this loop must send nothing.
      for (const unreadable of ['12,', '1e', '-3', '99999999999999999999']) {
        await userEvent.fill(field, unreadable);
        await expect.element(problem).toBeVisible();
        await userEvent.click(save);
      }

      await userEvent.fill(field, typed);
      await expect.element(problem).not.toBeInTheDocument();
      // Also the only request.
      const { request } = await submit('multiple_choice');
      // Surrounding spaces are dropped, and an empty field means no limit, sent as null.
      expect(request.body).toMatchObject({ options: [{ ...options[0], limit }] });
    },
  );

  it('name the stored media that were removed', async () => {
    const submit = await edit(PollPageCreateEditInformationComponent, {
      id: 9,
      title: 'Hello',
      content: 'World',
      video: { video: 'film.mp4', thumbnail: 'data:,', is_transcoded: true },
      images: [4, 5].map((id) => ({ id, url: 'data:,' })),
      attachments: [{ id: 6, url: 'data:,', name: 'plan.pdf' }],
    });
    // Nothing has been changed yet, so there is nothing to save.
    await expect.element(save).not.toBeInTheDocument();
    for (const name of ['Video', 'Photo 2', 'plan.pdf']) {
      await userEvent.click(page.getByRole('button', { name: `Remove: ${name}` }));
    }
    const form = (await submit('information')).request.body as FormData;
    const names = ['remove_video', 'remove_images', 'remove_attachments'];
    // The second photo is the one with id 5. Photo 4 was kept and must not be named, and form data
    // carries every value as text.
    expect(names.map((name) => form.getAll(name))).toEqual([['true'], ['5'], ['6']]);
  });
});
