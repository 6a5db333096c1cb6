/*
 * Runs the page component in a real browser in answer mode, with a text question and a choice that
 * share an id. The helper show binds a draft signal to the page in both directions and returns a
 * function that reads the answers from it. Each test calls show first, acts through labels and
 * roles as a user would, and then checks the draft or the DOM.
 */
import { inputBinding, signal, twoWayBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { startCore } from '@testing/core-testing';
import { SAMPLE_POLL } from '@testing/sample-poll';
import { PollPage, PollPageItem, PollQuestion } from '../poll.model';
import { PollEditPageComponent } from './poll-edit-page.component';

/**
 * Has the same id as CHOICE, so matching by id alone would write an answer into both items.
 */
const QUESTION: PollPageItem = {
  type: 'question',
  id: 1,
  item: { id: 1, content: 'Why?', is_text_allowed: true, is_photo_allowed: true } as PollQuestion,
};
/**
 * Bus is already chosen though no longer available, and Train is free. The onerror attribute in
 * the text is what the last test searches for.
 */
const CHOICE: PollPageItem = {
  type: 'multiple_choice',
  id: 1,
  item: {
    id: 1,
    content: 'Which?<img src="data:," onerror="alert(1)">',
    is_multi_selectable: true,
    is_optional: false,
    options: [
      { id: 5, content: 'Bus', limit: 2, is_available: false },
      { id: 6, content: 'Train', limit: null, is_available: true },
    ],
    answer: [5],
  },
};

async function show(poll = SAMPLE_POLL) {
  startCore();
  TestBed.inject(TranslateService).use('en');
  const draft = signal<PollPage>({ id: 1, is_empty: false, items: [QUESTION, CHOICE] });
  const fixture = TestBed.createComponent(PollEditPageComponent, {
    bindings: [
      twoWayBinding('page', draft),
      inputBinding('poll', () => poll),
      inputBinding('answerMode', () => true),
    ],
  });
  await fixture.whenStable();
  // A function and not a snapshot, so each call sees the draft after the latest input. An
  // information item would yield false.
  return () => draft().items.map((entry) => entry.type !== 'information' && entry.item.answer);
}

describe('PollEditPageComponent', () => {
  it('keeps the answers of two items with the same id apart', async () => {
    const answers = await show();
    await userEvent.fill(page.getByLabelText('Your answer'), 'Because');
    await userEvent.click(page.getByRole('checkbox', { name: 'Train' }));
    // The loose match ignores the other fields of the text answer, such as its empty lists. The 5
    // was there from the start, and the click adds 6.
    expect(answers()).toMatchObject([{ content: 'Because' }, [5, 6]]);
  });

  it('lets the user give up an option that has run out, and not take it again', async () => {
    const answers = await show();
    await expect.element(page.getByRole('alert')).toBeVisible();
    // Giving up Bus empties the answer, and as it is unavailable and no longer chosen, it becomes
    // disabled.
    await userEvent.click(page.getByRole('checkbox', { name: 'Bus' }));
    await expect.element(page.getByRole('checkbox', { name: 'Bus' })).toBeDisabled();
    expect(answers()[1]).toEqual([]);
  });

  it('shows a completed poll without fields, with its limits, and cleans its markup', async () => {
    await show({ ...SAMPLE_POLL, is_completed: true });
    await expect.element(page.getByRole('checkbox', { name: /Bus.*limit: 2/ })).toBeChecked();
    // The checkbox found above by its role is therefore no input element. The query covers the
    // whole document, so a field left anywhere would fail it.
    expect(document.querySelectorAll('textarea, input, [role="alert"], [onerror]')).toHaveLength(0);
  });
});
