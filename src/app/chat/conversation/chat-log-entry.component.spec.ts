/*
 * Renders one log entry for each row and compares the text of the first `span`. The angle brackets
 * in `<Lea>` must come out as plain characters, not as an element. Rows without a person cover the
 * wording for a missing one.
 */
import { TestBed } from '@angular/core/testing';

import { TranslateService } from '@core/i18n/translate.service';
import { BRUNO, timeOf } from '@testing/chat-records';
import { startCore } from '@testing/core-testing';
import '../chat.texts';
import { ChatLogEntryComponent } from './chat-log-entry.component';

describe('ChatLogEntryComponent', () => {
  it.each([
    { action: 'participant_left', by: BRUNO, text: '<Lea> has left the group.' },
    {
      action: 'participant_remove',
      by: BRUNO,
      text: 'Bruno Favre has removed <Lea> from the group.',
    },
    { action: 'participant_add', by: null, text: 'Former user has added <Lea> to the group.' },
    { action: 'message_deleted', by: null, text: 'Message was subsequently deleted' },
    { action: 'unheard_of', by: BRUNO, text: undefined },
  ])('tells of "$action"', async ({ action, by, text }) => {
    startCore();
    // The expected sentences are English, so the language is set before the component renders.
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(ChatLogEntryComponent);
    fixture.componentRef.setInput('entry', {
      id: 1,
      created_at: timeOf(1),
      action,
      value: '<Lea>',
      responsibility_info: by,
    });
    await fixture.whenStable();
    // The unknown action draws no `span`, and the optional chain then gives the undefined of the
    // last row.
    expect((fixture.nativeElement as HTMLElement).querySelector('span')?.textContent).toBe(text);
  });
});
