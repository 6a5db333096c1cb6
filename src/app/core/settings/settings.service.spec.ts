/*
 * Checks how SettingsService fetches the installation's settings, falls back on defaults, and
 * hands the result to the page's styles and the navigation. Most cases go through load, which
 * starts the core, forces an update, answers the timestamp request and then the list request, and
 * moves the fake clock on. They then look at the body's style, LocalStore or NavigationService.
 * The case of the repeated request drives both requests by hand, because its first list has to
 * fail.
 */
import { TestBed } from '@angular/core/testing';

import { API, startCore } from '@testing/core-testing';
import { NavigationService } from '../navigation/navigation.service';
import { LocalStore } from '../storage/local-store';
import { SettingsService } from './settings.service';

/**
 * The least that yields a menu entry: the flag must be exactly '1', and address and text must not
 * be empty.
 */
const EXTERNAL = {
  NAVIGATION_EXTERNAL_IFRAME_ENABLED: '1',
  NAVIGATION_EXTERNAL_IFRAME_URL: 'https://menu.example',
  NAVIGATION_EXTERNAL_IFRAME_TEXT: 'Menu',
};

describe('SettingsService', () => {
  // Comes before the service is created, so that its interval timer runs on the fake clock.
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  /** Lets the server deliver its settings, as at each start. */
  function load(contents: Record<string, string>, timestamp = '100.5') {
    const server = startCore();
    const service = TestBed.inject(SettingsService);
    service.update(true);
    server.expectOne(`${API}/settings/last_update/`).flush({ content: timestamp });
    server
      .expectOne(`${API}/settings/`)
      .flush(Object.entries(contents).map(([key, content]) => ({ key, content })));
    vi.advanceTimersByTime(300);
    return { server, service };
  }

  it('colours the page from the first start on, and then as the server says', () => {
    document.body.removeAttribute('style');
    const { service } = load({ STYLE_HEADER_BG: '#123456', STYLE_LOGIN_BG: '#abcdef' });
    const color = (name: string) => document.body.style.getPropertyValue(name);

    expect(color('--style_header_bg')).toBe('#123456');
    // Missing from the server's list, so the default is set.
    expect(color('--style_btn_colored_bg')).toBe('#a7dea5');
    expect(service.colors.button_background).toBe('#a7dea5');
    expect(service.backgroundColor$.value).toBe('#abcdef');

    // The page's own colour wins only while it is set; null brings back the installation's
    // '#abcdef'.
    service.backgroundColor = '#ededed';
    service.backgroundColor = null;
    expect(service.backgroundColor$.value).toBe('#abcdef');
  });

  // The load in each case has stored 100.5. An equal timestamp is not greater, so no list is
  // requested, while 100.6 is.
  it.each([
    { timestamp: '100.5', loads: false },
    { timestamp: '100.6', loads: true },
  ])('loads the list again after $timestamp: $loads', ({ timestamp, loads }) => {
    const { server, service } = load({});
    service.update();
    server.expectOne(`${API}/settings/last_update/`).flush({ content: timestamp });
    expect(server.match(`${API}/settings/`)).toHaveLength(loads ? 1 : 0);
  });

  it('asks again when the list did not arrive', () => {
    const { server, service } = load({});
    // The timestamp is stored only once a list has arrived, so 200 still counts as new in the
    // second round.
    for (let attempt = 0; attempt < 2; attempt++) {
      service.update();
      server.expectOne(`${API}/settings/last_update/`).flush({ content: '200' });
      server.expectOne(`${API}/settings/`).error(new ProgressEvent('error'));
    }
    expect(LocalStore.get('settings_last_update')).toBe(100.5);
  });

  // '12' is parsed to 12, whereas 'abc' gives NaN and so the fallback 44. An empty icon must
  // become undefined.
  it.each([
    { priority: '12', icon: '', ordering: 12, icon_external: undefined },
    { priority: 'abc', icon: 'https://menu.example/i.svg', ordering: 44 },
  ])(
    'adds the external page with priority $priority at $ordering',
    ({ priority, icon, ordering }) => {
      load({
        ...EXTERNAL,
        NAVIGATION_EXTERNAL_IFRAME_PRIORITY: priority,
        NAVIGATION_EXTERNAL_IFRAME_ICON: icon,
      });
      const item = TestBed.inject(NavigationService).getItemById('zentory_external_iframe');
      expect(item).toMatchObject({ text: 'Menu', ordering, routingPath: '/external/' });
      expect(item?.icon_external).toBe(icon || undefined);
    },
  );

  it('goes on with an ordering that is no JSON', () => {
    // JSON.parse throws on '[{'; the error is caught and logged once, and the other settings stay
    // in force.
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const { service } = load({ NAVIGATION_ORDERING_OVERRIDE: '[{', A: '1' });
    expect(log).toHaveBeenCalledOnce();
    expect(service.getContentByKey('A')).toBe('1');
  });

  it.each([
    { what: 'a failure', body: {}, status: 500 },
    { what: 'a reply that is no list', body: { detail: 'maintenance' }, status: 200 },
  ])('asks again by itself after $what', ({ body, status }) => {
    const server = startCore();
    const service = TestBed.inject(SettingsService);
    const known = vi.fn();
    service.known$.subscribe(known);
    const list = () => {
      // A new attempt begins with the timestamp again, so both requests are expected each time.
      server.expectOne(`${API}/settings/last_update/`).flush({ content: '1' });
      return server.expectOne(`${API}/settings/`);
    };
    service.update(true);
    list().flush(body, { status, statusText: 'reply' });
    expect(LocalStore.get('settings')).toBeNull();

    // Nobody calls update again here; the passing of time alone brings the second attempt.
    vi.advanceTimersByTime(5000);
    list().flush([{ key: 'A', content: '1' }]);

    // The defaults present at the start are filtered out by identity, so the server's list is the
    // first and only delivery.
    expect(known).toHaveBeenCalledExactlyOnceWith([{ key: 'A', content: '1' }]);
  });

  it.each(['url(https://other.example/x)', 'var(--none, url(x))', ''])(
    'takes "%s" for no colour',
    (content) => {
      const { service } = load({ STYLE_HEADER_BG: content, STYLE_LOGIN_BG: content });

      // The refused contents give way to the defaults of their own keys, which here differ in
      // case.
      expect(document.body.style.getPropertyValue('--style_header_bg')).toBe('#ffffff');
      expect(service.backgroundColor).toBe('#FFFFFF');
    },
  );

  // All three are valid JSON. The object and the number are ignored as no arrays, and [null] loses
  // its null and leaves an empty ordering.
  it.each(['{"id":"chat"}', '7', '[null]'])(
    'keeps the navigation with the ordering %s',
    (override) => {
      load({ ...EXTERNAL, NAVIGATION_ORDERING_OVERRIDE: override });

      expect(TestBed.inject(NavigationService).items$.value.flat()).toHaveLength(1);
    },
  );
});
