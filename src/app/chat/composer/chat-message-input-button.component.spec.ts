/*
 * Checks how the button treats taps that follow each other too closely, with clicks on the
 * rendered element and a clock under the test's control. One table covers two taps in a row, the
 * other a tap soon after `sending` has turned false. Fake timers are switched on only once the
 * component has settled, so that `whenStable` is awaited with the real ones.
 */
import { TestBed } from '@angular/core/testing';

import { AudioRecorderService } from '@attachments/audio/recording/audio-recorder.service';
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

    // At 300 ms the second click falls into the 500 ms lock and is dropped; at 700 ms the lock has
    // run out and both count.
    for (const time of [pause, 1000]) {
      (fixture.nativeElement as HTMLElement).querySelector('button')?.click();
      vi.advanceTimersByTime(time);
      fixture.detectChanges();
    }
    expect(sent).toHaveBeenCalledTimes(count);
  });

  it.each([
    { pause: 200, count: 0 },
    { pause: 700, count: 1 },
  ])('starts $count recordings by a tap $pause ms after a message has gone', async (given) => {
    startCore();
    const start = vi.spyOn(TestBed.inject(AudioRecorderService), 'startRecording');
    start.mockResolvedValue(true);
    const fixture = TestBed.createComponent(ChatMessageInputButtonComponent);
    fixture.componentRef.setInput('sending', true);
    await fixture.whenStable();
    fixture.componentRef.setInput('sending', false);
    await fixture.whenStable();
    // The faked clock starts ahead by the pause, so no real waiting is needed.
    vi.useFakeTimers({ now: Date.now() + given.pause });

    (fixture.nativeElement as HTMLElement).querySelector('button')?.click();
    expect(start).toHaveBeenCalledTimes(given.count);
  });
});
