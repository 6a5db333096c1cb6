/*
 * Plays a single send with typing all around it, and checks the request body, the draft and the
 * field. The reply is flushed by hand, which fixes where each keystroke falls: before the tap,
 * during the request, between the reply and the next rendering, and after that.
 */
import { TestBed } from '@angular/core/testing';

import { chatOf, messageOf } from '@testing/chat-records';
import { API, startCore } from '@testing/core-testing';
import '../../chat.texts';
import { ChatDraftService } from '../chat-draft.service';
import { ChatMessageInputComponent } from './chat-message-input.component';

describe('ChatMessageInputComponent', () => {
  it('keeps all that is typed after the tap on "Send", and nothing of what was sent', async () => {
    const server = startCore();
    const draft = TestBed.inject(ChatDraftService).draftOf(7);
    const fixture = TestBed.createComponent(ChatMessageInputComponent);
    fixture.componentRef.setInput('chat', chatOf(7));
    fixture.componentRef.setInput('draft', draft);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const field = element.querySelector('textarea')!;
    // `setRangeText` fires no `input` event by itself, so the draft would not hear of the text
    // without the dispatch.
    const type = (text: string) => {
      field.setRangeText(text, field.value.length, field.value.length, 'end');
      field.dispatchEvent(new Event('input', { bubbles: true }));
    };
    type('One');
    await fixture.whenStable();
    element.querySelector<HTMLElement>('zen-base-button button')?.click();
    type(' T');
    await fixture.whenStable();

    const sending = server.expectOne(`${API}/chats/7/messages/`);
    sending.flush(messageOf(5));
    // Before the page is drawn anew.
    type('w');
    await fixture.whenStable();
    type('o');

    expect((sending.request.body as FormData).get('message')).toBe('One');
    // Of 'One', ' T', 'w' and 'o' only the first was sent, so ' Two' must be left in both places.
    expect([draft.content().message, field.value]).toEqual([' Two', ' Two']);
  });
});
