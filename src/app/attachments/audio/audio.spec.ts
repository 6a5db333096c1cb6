/*
 * Tests the recorder and the player with the browser's real audio; only the microphone is
 * replaced, by a tone. `show` creates a page with one player for each voice and returns the
 * recorder. A test that records then calls `microphone` before it starts, or the browser would be
 * asked for a real device. Sound takes real time, so results are polled.
 */
import { Component, inject, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { startCore } from '@testing/core-testing';
import { sampleVoice } from '@testing/sample-files';
import { AudioPlayerComponent } from './playback/audio-player/audio-player.component';
import { waveformOf } from './playback/waveform';
import { AudioRecorderService } from './recording/audio-recorder.service';
import { AudioRecorderComponent } from './recording/audio-recorder-panel/audio-recorder.component';
import { AudioRecording } from './recording/audio-recording';
import { formatTime } from './timer-display.component';

/**
 * Decoding and recording can take longer than the one second that a poll waits by default.
 */
const PATIENCE = { timeout: 10_000 };

@Component({
  imports: [AudioPlayerComponent, AudioRecorderComponent],
  template: `
    <h1>Voices</h1>
    @for (url of urls(); track url) {
      <zen-base-audio-player [url]="url" />
    }
    @if (recorder.hasTake()) {
      <zen-base-audio-recorder />
    }
  `,
})
class ChatComponent {
  protected readonly recorder = inject(AudioRecorderService);
  readonly urls = input<string[]>([]);
}

const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * In the order of the page, players before the recorder. Without voices the first one belongs to
 * the recorder.
 */
const times = () =>
  [...document.querySelectorAll('zen-base-timer-display')].map((time) => time.textContent);

async function show(...voices: Blob[]) {
  startCore();
  // The buttons are looked up by their English names.
  TestBed.inject(TranslateService).use('en');
  const fixture = TestBed.createComponent(ChatComponent);
  fixture.componentRef.setInput(
    'urls',
    voices.map((voice) => URL.createObjectURL(voice)),
  );
  // Without a tap the browser makes no sound.
  await page.getByRole('heading').click();
  return TestBed.inject(AudioRecorderService);
}

/**
 * The stream's `active` turns false once its tracks are stopped, which is how the tests see that
 * the microphone is free again.
 */
function microphone(): MediaStream {
  const context = new AudioContext();
  const tone = context.createOscillator();
  const output = context.createMediaStreamDestination();
  tone.connect(output);
  tone.start();
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockResolvedValue(output.stream);
  return output.stream;
}

afterEach(() => {
  vi.restoreAllMocks();
  // It is set by plain assignment, which `restoreAllMocks` does not undo.
  delete window.nativeBridge;
});

describe('recording a voice', () => {
  it('gives the whole take, which can be heard and discarded, and frees the microphone', async () => {
    const recorder = await show();
    const capture = microphone();
    const closed = vi.spyOn(AudioContext.prototype, 'close');
    // Two starts at once: the second must yield to the first and say so with false.
    expect(await Promise.all([recorder.startRecording(), recorder.startRecording()])).toEqual([
      true,
      false,
    ]);
    // Lets at least one second be recorded, so that there is something to play.
    await expect.poll(() => times()[0], PATIENCE).toMatch(/00:0[1-9]/);

    recorder.stopRecording();

    // Checked without waiting: the microphone is free as soon as `stopRecording` returns, while
    // the finished recording only comes later and is polled for.
    expect([capture.active, recorder.hasTake(), closed.mock.calls.length]).toEqual([
      false,
      true,
      1,
    ]);
    await expect.poll(recorder.hasRecording, PATIENCE).toBe(true);
    const take = recorder.file();
    // The browser chooses the format, and its type may carry codecs behind "audio/mp4", hence
    // `startsWith`.
    expect(take?.file.name).toBe(
      take?.blob.type.startsWith('audio/mp4') ? 'audio.m4a' : 'audio.webm',
    );
    await expect.poll(() => times()[0], PATIENCE).toMatch(/^00:00\/00:0\d/);
    await button('Play').click();
    // The slider rounds to whole seconds, so it leaves "0" after half a second of sound.
    await expect
      .poll(() => page.getByRole('slider').element().ariaValueNow, PATIENCE)
      .not.toBe('0');
    expect(recorder.recording()?.file.value).toBe(take);
    await button('Discard recording').click();
    expect(recorder.hasTake()).toBe(false);
    // A blob address can't be fetched once it is revoked, so this proves that discarding has
    // released it.
    await expect(fetch(take?.url ?? '')).rejects.toThrow();
  }, 30_000);

  it.each([
    { when: 'waits for the microphone', isRunning: false },
    { when: 'runs', isRunning: true },
  ])('leaves nothing behind when it is cleared while it $when', async ({ isRunning }) => {
    const recorder = await show();
    const capture = microphone();
    const start = recorder.startRecording();
    // Without this wait, `clear` comes before the stream has arrived. The start then gives false,
    // and the late stream must still be stopped.
    if (isRunning) {
      await start;
    }

    recorder.clear();

    expect(await start).toBe(isRunning);
    expect([capture.active, recorder.state(), recorder.hasTake()]).toEqual([false, 'off', false]);
  });

  it('fails with a free microphone when nothing can record, and can be tried again', async () => {
    const recorder = await show();
    const capture = microphone();
    // Only the first call throws; the next one reaches the real `start`.
    vi.spyOn(MediaRecorder.prototype, 'start').mockImplementationOnce(() => {
      throw new Error('busy');
    });

    await expect(recorder.startRecording()).rejects.toThrow('busy');

    expect(capture.active).toBe(false);
    // A stopped track can't be revived, so the second try needs a new stream.
    microphone();
    expect(await recorder.startRecording()).toBe(true);
  });

  it('publishes in the order of the chunks, each at its own address, however the device writes', async () => {
    // The first write takes 30 ms and the second fails at once, so the chunks finish in the wrong
    // order.
    const write = vi
      .fn()
      .mockImplementationOnce((name: string) => new Promise((done) => setTimeout(done, 30, name)))
      .mockRejectedValueOnce(new Error('full'));
    const remove = vi.fn().mockResolvedValue(true);
    window.nativeBridge = { temporaryFiles: { write, remove } };
    const recording = new AudioRecording('m4a');
    const values: [string, number][] = [];
    recording.file.subscribe((file) => file && values.push([file.url, file.blob.size]));

    recording.addData(new Blob(['one']));
    recording.addData(new Blob(['two']));
    await recording.written();

    // Each value holds everything so far: 3 bytes, then 3 + 3 = 6. The failed write falls back to
    // a blob address.
    expect(values).toEqual([
      [expect.stringMatching(/audio\.m4a$/), 3],
      [expect.stringMatching(/^blob:/), 6],
    ]);
    // Only the file that was written, and then replaced, is removed.
    expect(remove).toHaveBeenCalledExactlyOnceWith(values[0]?.[0]);
  });
});

describe('playing a voice', () => {
  it('starts where it was sought, and goes back to the start when another one plays', async () => {
    await show(sampleVoice(61), sampleVoice(50));
    await expect.poll(times, PATIENCE).toEqual(['00:00/01:01', '00:00/00:50']);

    // The click lands in the middle: half of 61 seconds is 30.5, shown as 00:30.
    await userEvent.click(page.getByRole('slider').first());
    await expect.poll(() => times()[0]).toBe('00:30/01:01');
    await button('Play').first().click();
    await expect.poll(() => times()[0], PATIENCE).toMatch(/^00:3[1-9]/);
    // The first player's button says "Pause" by now, so "Play" means the second one.
    await button('Play').click();

    await expect.poll(() => times()[0]).toBe('00:00/01:01');
    expect(button('Pause').elements()).toHaveLength(1);
  }, 30_000);

  it('offers the download of what it cannot play', async () => {
    await show(new Blob(['noise']));

    await expect.element(button('Download recording'), PATIENCE).toBeVisible();
    expect(page.getByRole('slider').query()).toBeNull();
  });

  it('draws no columns beyond the last sample', () => {
    expect(waveformOf(new Float32Array(1000))).toHaveLength(250);
  });

  // Times are cut, not rounded: 59,999 ms stays 00:59. Without an hours field a full hour reads
  // 00:00, and NaN counts as zero.
  it.each([
    [59_999, 'minutes:seconds', '00:59'],
    [3_600_000, 'minutes:seconds', '00:00'],
    [3_600_000, 'hours:minutes:seconds', '1:00:00'],
    [1007.6, 'seconds.milliseconds', '01.007'],
    [NaN, 'minutes:seconds', '00:00'],
  ])('writes %d as "%s": %s', (time, format, text) => {
    expect(formatTime(time, format)).toBe(text);
  });
});
