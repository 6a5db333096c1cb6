/*
 * Checks the video component in three respects: which elements it shows before and after the
 * conversion, how it extends the address of the file, and what it lets through of the markup in
 * its message. Each test sets the inputs on a bare fixture and reads the DOM once it is stable.
 */
import { TestBed } from '@angular/core/testing';

import { VideoComponent } from './video.component';

const VIDEO = { video: '/media/party.mp4', thumbnail: '', is_transcoded: false };

describe('VideoComponent', () => {
  // By default player and message stand together. `hideTillTranscoded` puts a DIV in the player's
  // place, and without the message that DIV is all.
  it.each([
    { inputs: {}, parts: ['VIDEO', 'P'] },
    { inputs: { hideTillTranscoded: true }, parts: ['DIV', 'P'] },
    { inputs: { hideTillTranscoded: true, showTranscodingMessage: false }, parts: ['DIV'] },
  ])('shows $parts with $inputs until the video is ready', async ({ inputs, parts }) => {
    const fixture = TestBed.createComponent(VideoComponent);
    const element = fixture.nativeElement as HTMLElement;
    fixture.componentRef.setInput('video', VIDEO);
    for (const [name, value] of Object.entries(inputs)) {
      fixture.componentRef.setInput(name, value);
    }
    await fixture.whenStable();
    expect([...element.children].map(({ tagName }) => tagName)).toEqual(parts);
    // Null in the two cases that hide the player; in the first it is the player from before the
    // conversion.
    const player = element.querySelector('video');

    fixture.componentRef.setInput('video', { ...VIDEO, is_transcoded: true });
    await fixture.whenStable();
    expect([...element.children].map(({ tagName }) => tagName)).toEqual(['VIDEO']);
    // The converted video must get a new element, as a media element that has chosen its source
    // doesn't load again just because its `source` child is changed.
    expect(element.querySelector('video')).not.toBe(player);
  });

  // The parameter is joined with `?`, or with `&` where the address already has a query. `src`
  // gives the absolute address, so the patterns are tied to its end only.
  it.each([
    { video: '/media/party.mp4', address: /party\.mp4\?[\w-]+=true$/ },
    { video: '/media/party.mp4?size=2', address: /party\.mp4\?size=2&[\w-]+=true$/ },
  ])('plays $video past the cache', async ({ video, address }) => {
    const fixture = TestBed.createComponent(VideoComponent);
    fixture.componentRef.setInput('video', { ...VIDEO, video });
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    expect(element.querySelector('source')!.src).toMatch(address);
  });

  it('cleans the markup of its message', async () => {
    // Angular warns on the console in development when it strips markup; the mock keeps that out
    // of the test output.
    vi.spyOn(console, 'warn').mockReturnValue(undefined);
    const fixture = TestBed.createComponent(VideoComponent);
    fixture.componentRef.setInput('video', VIDEO);
    fixture.componentRef.setInput(
      'transcodingMessage',
      '<b>Soon</b><img src="x" onerror="document.title = \'hacked\'">',
    );
    await fixture.whenStable();
    const message = (fixture.nativeElement as HTMLElement).querySelector('p')!;
    expect(message.querySelector('b')?.textContent).toBe('Soon');
    expect(message.querySelector('[onerror]')).toBeNull();
  });
});
