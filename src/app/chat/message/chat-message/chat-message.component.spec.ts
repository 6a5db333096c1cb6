/*
 * Renders real bubbles in a group chat and checks the resulting elements: how markup in texts,
 * names and quotes is treated, which document addresses become links, and that missing fields do
 * not break the drawing. The colour function is checked apart from that, with fixed times and ids,
 * as it needs no component.
 */
import { TestBed } from '@angular/core/testing';

import { BRUNO, chatOf, messageOf } from '@testing/chat-records';
import { startCore } from '@testing/core-testing';
import { ChatMessageRecord } from '../../chat.model';
import { authorColor } from '../author-color';
import { ChatMessageComponent } from './chat-message.component';

/**
 * The extra inputs are spread last, so a test can also replace the message or the chat. The
 * required inputs are set before the first wait, because reading them unset throws.
 */
async function show(given: Partial<ChatMessageRecord>, inputs: object = {}): Promise<HTMLElement> {
  startCore();
  const fixture = TestBed.createComponent(ChatMessageComponent);
  const all = { msg: messageOf(1, given), chat: chatOf(7, { category: 'group' }), ...inputs };
  Object.entries(all).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  await fixture.whenStable();
  return fixture.nativeElement as HTMLElement;
}

describe('ChatMessageComponent', () => {
  it('cleans the markup of the text, and takes the name as text', async () => {
    const bubble = await show({
      message: 'a\n<b onclick="steal()">b</b><script>steal()</script>',
      owner_info: { ...BRUNO, first_name: '<i>Bruno</i>' },
    });
    // The line feed has become a line break element, and the bold element has survived without its
    // click handler. The script is gone together with its content.
    expect(bubble.querySelector('.text')?.innerHTML).toBe('a<br><b>b</b>');
    expect(bubble.querySelector('.author')?.textContent).toContain('<i>Bruno</i> Favre');
  });

  it('cuts a quote as text, so that what was typed never becomes markup', async () => {
    const bubble = await show(
      { message: `<b>&lt;u&gt;</b>${'x'.repeat(100)}` },
      { isAnswerMode: true },
    );
    // As text the message has 103 characters: three for the typed tag and 100 times x. The cut at
    // 80 leaves the tag and 77 times x, followed by the dots.
    expect(bubble.querySelector('.text')?.textContent).toBe(`<u>${'x'.repeat(77)}...`);
  });

  it.each([
    { file: 'https://files.example/plan.pdf', links: 1 },
    { file: 'javascript:steal()', links: 0 },
  ])('has $links links for a document at $file', async ({ file, links }) => {
    const item = { id: 1, name: 'Plan', file };
    const bubble = await show({
      documents: [{ type: 'file', item, has_permission: true, is_existing: true }],
    });
    // The name is expected in both cases, so a refused address costs the link but not the entry.
    expect(bubble.textContent).toContain('Plan');
    expect(bubble.querySelectorAll('a')).toHaveLength(links);
  });

  it('is drawn when the server leaves out all it may', async () => {
    const bubble = await show({ message: null, owner: null, owner_info: null, images: null });
    // Only the minutes are fixed here; any hour of two digits passes.
    expect(bubble.querySelector('.time')?.textContent).toMatch(/\d\d:01/);
  });
});

describe('authorColor', () => {
  // For time 116 and id 3 the base is 116 * 3 * 8 = 2784. Times 1, 5 and 10, modulo 255, it gives
  // 234, 150 and 45; darkened by a fifth these are 187, 120 and 36, or bb, 78 and 24. Time 128 is
  // 0 modulo 128 and so gives black. Time 1 with id 1 covers the doubled digit: 8 becomes 136,
  // then 109, or 6d.
  it.each([
    { time: 116, id: 3, color: '#bb7824' },
    { time: 128, id: 3, color: '#000000' },
    { time: 1, id: 1, color: '#6d2040' },
    { time: 116, id: undefined, color: '#ccc' },
  ])('is $color for person $id in a chat of time $time', ({ time, id, color }) => {
    // The ISO string keeps the milliseconds, on which these small times depend.
    expect(authorColor(new Date(time).toISOString(), id)).toBe(color);
  });
});
