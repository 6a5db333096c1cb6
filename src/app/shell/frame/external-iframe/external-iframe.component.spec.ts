/*
 * Tests the framed page with the real settings service, which gets its data from a stubbed server.
 * Each call of loadSettings replaces the server's contents and makes the service update, so a test
 * can change the settings while the component is standing. Fake timers allow the delay before
 * leaving to be checked to the millisecond.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { of } from 'rxjs';

import { SettingsService } from '@core/settings/settings.service';
import { useServer } from '@testing/core-testing';
import { HeaderService } from '../header/header.service';
import { ExternalIframeComponent } from './external-iframe.component';

const ADDRESS = 'http://127.0.0.1:9/intranet?a=1';

describe('ExternalIframeComponent', () => {
  // The stub reads this at the time of a request, so loadSettings must fill it before it asks for
  // an update.
  let contents: Record<string, string>;

  beforeEach(async () => {
    vi.useFakeTimers();
    useServer({
      apiUrl: '/api',
      get$: ((path: string) =>
        of(
          path === '/settings'
            ? Object.entries(contents).map(([key, content]) => ({ key, content }))
            : { content: '1' },
        )) as never,
    });
    // Starts away from "/", so that a jump to the start page shows in the router's address.
    await TestBed.inject(Router).navigateByUrl('/external');
  });
  afterEach(() => {
    vi.useRealTimers();
    localStorage.clear();
  });

  function loadSettings(enabled: string, address = ADDRESS): void {
    contents = {
      NAVIGATION_EXTERNAL_IFRAME_ENABLED: enabled,
      NAVIGATION_EXTERNAL_IFRAME_URL: address,
      NAVIGATION_EXTERNAL_IFRAME_TEXT_HEADER: 'Q<A',
    };
    TestBed.inject(SettingsService).update(true);
  }

  // Renders first, because changed signals reach the markup only then. Gives undefined if there is
  // no frame.
  function frameOf(fixture: ComponentFixture<unknown>): string | undefined {
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).querySelector('iframe')?.src;
  }

  // Only the http address gets a frame, but the title is expected in every case. The last address
  // is a blob: URL, which is refused for its beginning, whatever follows.
  it.each([
    { address: ADDRESS, frame: ADDRESS },
    { address: '', frame: undefined },
    { address: 'javascript:alert(1)', frame: undefined },
    { address: 'data:text/html,party', frame: undefined },
    { address: URL.createObjectURL(new Blob(['party'])), frame: undefined },
  ])('frames "$address" as $frame, under its title', ({ address, frame }) => {
    loadSettings('1', address);

    const fixture = TestBed.createComponent(ExternalIframeComponent);

    expect(frameOf(fixture)).toBe(frame);
    // The header text is expected as markup, so the "<" of the title must arrive escaped.
    expect(TestBed.inject(HeaderService).headerData).toMatchObject({
      text: 'Q&lt;A',
      backLink: null,
      backText: '',
    });
  });

  it('takes a new address only at the next visit', () => {
    loadSettings('1');
    const fixture = TestBed.createComponent(ExternalIframeComponent);

    // The standing component gets these settings too, but keeps its address; the one created
    // afterwards reads the new address.
    loadSettings('1', `${ADDRESS}&b=2`);

    expect(frameOf(fixture)).toBe(ADDRESS);
    expect(frameOf(TestBed.createComponent(ExternalIframeComponent))).toBe(`${ADDRESS}&b=2`);
  });

  it.each([
    { behaviour: 'leads to the start page', isLeft: false, url: '/' },
    { behaviour: 'leads nowhere once it was left', isLeft: true, url: '/external' },
  ])('$behaviour 150 ms after it was switched off', async ({ isLeft, url }) => {
    loadSettings('1');
    const fixture = TestBed.createComponent(ExternalIframeComponent);
    const router = TestBed.inject(Router);

    loadSettings('0');
    // At 149 ms nothing may have happened yet, and the one millisecond added below completes the
    // 150. Destroying the component in between must cancel the waiting timer.
    await vi.advanceTimersByTimeAsync(149);
    expect(router.url).toBe('/external');
    if (isLeft) {
      fixture.destroy();
    }
    await vi.advanceTimersByTimeAsync(1);

    expect(router.url).toBe(url);
  });
});
