/*
 * Plays the phone's share plug-in for the service. `init` succeeds at once, so `share` holds the
 * service's handler before a test starts, and `finishLoading` collects the callbacks of `load`,
 * which lets a test choose when and in what order the data arrives. The service is injected before
 * any login, which works because it checks the login with each share.
 */
import { TestBed } from '@angular/core/testing';

import { storeLogin, useServer } from '@testing/core-testing';
import { useNativeSide } from '@testing/native-side';
import { AuthService } from '../../account/auth.service';
import { LocalStore } from '../../storage/local-store';
import { SharedItem, SharePlugin } from '../native-bridge';
import { DeviceShareService } from './device-share.service';

describe('DeviceShareService', () => {
  const shared: SharedItem[] = [];
  let share: Parameters<SharePlugin['setHandler']>[0];
  let finishLoading: ((data: string) => void)[];

  beforeEach(() => {
    vi.spyOn(console, 'log').mockReturnValue();
    shared.length = 0;
    finishLoading = [];
    useNativeSide({
      share: {
        init: (success) => success(),
        setHandler: (handler) => (share = handler),
        load: (_, success) => finishLoading.push(success),
      },
    });
    useServer({});
    TestBed.inject(DeviceShareService).shareItem$.subscribe((item) => shared.push(item));
  });
  afterEach(() => {
    vi.restoreAllMocks();
    LocalStore.clear();
  });

  it('publishes each item once its data is there', () => {
    storeLogin();
    share({ items: [{ type: 'image/png', text: 'Look!' }, {}] });

    // The second item is answered first and is published first. It has no type, so its data stays
    // bare, while the first becomes a data URL.
    finishLoading[1]?.('bm90ZXM=');
    finishLoading[0]?.('cGFydHk=');

    expect(shared).toEqual([
      { base64: 'bm90ZXM=' },
      { type: 'image/png', text: 'Look!', base64: 'data:image/png;base64,cGFydHk=' },
    ]);
  });

  it('drops what comes while nobody is logged in', () => {
    share({ items: [{ type: 'image/png' }] });

    expect(finishLoading).toEqual([]);
  });

  it('drops what is still loading at the logout', () => {
    storeLogin();
    share({ items: [{ type: 'image/png' }] });

    // The logout ends the pending load, so the data that comes afterwards has no receiver.
    TestBed.inject(AuthService).logout$.next(true);
    finishLoading[0]?.('cGFydHk=');

    expect(shared).toEqual([]);
  });
});
