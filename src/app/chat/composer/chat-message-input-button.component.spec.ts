import { TestBed } from '@angular/core/testing';

import { startCore } from '@testing/core-testing';
import '../chat.texts';
import { ChatMessageInputButtonComponent } from './chat-message-input-button.component';

describe('ChatMessageInputButtonComponent', () => {
  afterEach(() => vi.useRealTimers());

  it.each([
    { pause: 50, count: 1 },
    { pause: 300, count: 1 },
    { pause: 700, count: 2 },
  ])('acts $count times on two taps $pause ms apart', async ({ pause, count }) => {
    startCore();
    const fixture = TestBed.createComponent(ChatMessageInputButtonComponent);
    const sent = vi.fn();
    fixture.componentRef.setInput('writing', true);
    fixture.componentInstance.sendRequested.subscribe(sent);
    await fixture.whenStable();
    vi.useFakeTimers();

    for (const time of [pause, 1000]) {
      (fixture.nativeElement as HTMLElement).querySelector('button')?.click();
      vi.advanceTimersByTime(time);
      fixture.detectChanges();
    }
    expect(sent).toHaveBeenCalledTimes(count);
  });
});
