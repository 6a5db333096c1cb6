/*
 * Checks that LocalStore gives the default for an absent, null or unreadable entry but keeps a
 * stored false, and that clearing without a key spares some entries. Each case starts with an
 * empty storage.
 */
import { LocalStore } from './local-store';

describe('LocalStore', () => {
  beforeEach(() => localStorage.clear());

  it.each([
    { stored: undefined, given: 'default' },
    { stored: 'null', given: 'default' },
    { stored: 'not JSON', given: 'default' },
    { stored: '"kept"', given: 'kept' },
    { stored: 'false', given: false },
  ])('gives $given for the stored text $stored', ({ stored, given }) => {
    if (stored !== undefined) {
      // Written past LocalStore.set, which would turn the text into JSON once more.
      localStorage.setItem('zentory_app_key', stored);
    }
    expect(LocalStore.get<unknown>('key', 'default')).toBe(given);
  });

  it('clears all that belongs to the user, neighbours too, and nothing else', () => {
    const entries = [
      'account',
      'oauth_token',
      'settings',
      'settings_last_update',
      'smart_translate',
    ];
    entries.forEach((key) => LocalStore.set(key, key));
    localStorage.setItem('zentory_device_id', 'device');

    LocalStore.clear();

    // The device id stays because its key does not begin with zentory_app.
    expect(Object.keys(localStorage).sort()).toEqual([
      'zentory_app_settings',
      'zentory_app_settings_last_update',
      'zentory_device_id',
    ]);
  });
});
