/*
 * Runs AppreciationService and CardDraft against a fake server, from the first load of unread
 * cards to the fields sent for a changed card. start() stores the login and the setting and sets
 * the account before it injects the service, because the service's constructor already reacts to
 * them. The form given to put$ is kept in sent, where the last group of tests reads it back.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of } from 'rxjs';

import { Account } from '@core/account/account.model';
import { AuthService } from '@core/account/auth.service';
import { ProfileService } from '@core/account/profile.service';
import { ApiService } from '@core/server/api.service';
import { LocalStore } from '@core/storage/local-store';
import { storeLogin, useServer } from '@testing/core-testing';
import { AppreciationRecord } from './appreciation.model';
import { AppreciationService } from './appreciation.service';
import { CardDraft } from './editor/card-draft';

/**
 * Its date is far ahead, so the card counts as scheduled. It has a picture but no icon, which is
 * the case where the icon is sent as the text "null".
 */
const CARD: AppreciationRecord = {
  id: 1,
  color_theme: { id: 2, background_color: 'red', color: 'white' },
  icon: null,
  image: '/old.png',
  title: 'Thanks',
  message: 'A lot',
  publish_from: '2099-05-03T08:00:00.000Z',
  receivers: [{ id: 12, first_name: 'Lea', last_name: 'Meier' }],
};
const ACCOUNT = { module_infos: { appreciation: { can_create: true } } } as Account;

describe('AppreciationService', () => {
  let sent: FormData;

  afterEach(() => localStorage.clear());

  function start(content = '1'): AppreciationService {
    localStorage.clear();
    storeLogin();
    LocalStore.set('settings', [{ key: 'EXTENSIONS_ZENTORY_APPRECIATION', content }]);
    useServer({
      // The list path answers with the same two cards whatever the query, so unread and received
      // cards look alike here. Other paths never answer, so a load of them neither ends nor fails.
      get$: (path: string) => (path === '/appreciations/' ? of([CARD, { ...CARD, id: 2 }]) : NEVER),
      post$: () => of({ image: 'data:image/png;base64,AA==', url: '/new.png' }),
      // Keeps the form for the checks and answers with CARD, which has a color_theme and so passes
      // the service's isCard.
      put$: (_path: string, body: FormData) => ((sent = body), of(CARD)),
      multipartHeaders: () => undefined,
    } as unknown as ApiService);
    TestBed.inject(ProfileService).account$.next(ACCOUNT);
    return TestBed.inject(AppreciationService);
  }

  // Only the exact text "1" switches the cards on. With "true", isActive$ stays false, _init loads
  // nothing and the unread list stays empty.
  it.each([
    ['1', 2],
    ['true', 0],
  ])('with the setting "%s" finds %i unread cards', (content, count) => {
    expect(start(content).appreciationsReceivedUnread$.value).toHaveLength(count);
  });

  it('shows each unread card once, and only when none is open', () => {
    const service = start();
    const shown: unknown[] = [];
    service.appreciationDetail$.subscribe((card) => shown.push(card?.id));
    for (let round = 0; round < 3; round++) {
      service.showNextUnread();
      service.showNextUnread();
      service.appreciationDetail$.next(null);
    }
    // In round one the first call opens card 1, the second finds it open and does nothing, and
    // null closes it. Round two does the same with card 2. In round three both ids are already in
    // _shownIds, so only the closing null arrives.
    expect(shown).toEqual([1, undefined, 2, undefined, undefined]);
  });

  // Covers the reset of _isInitialized: if it stayed true after the logout, the second login would
  // load no cards.
  it('forgets the user at a logout, and begins anew at the next login', () => {
    const service = start();
    const state = () => [
      service.canCreate$.value,
      service.appreciationsReceivedUnread$.value.length,
    ];
    TestBed.inject(AuthService).logout$.next(true);
    expect(state()).toEqual([false, 0]);
    // The setting is still on, so the account alone is enough for _init to load both cards again.
    TestBed.inject(ProfileService).account$.next(ACCOUNT);
    expect(state()).toEqual([true, 2]);
  });

  // Only the file's name matters to the checks below; its content is a single byte.
  const pick = (draft: CardDraft) => draft.pickPicture(new File(['x'], 'team.png'));

  it.each<{ what: string; edit: (draft: CardDraft) => void; isChanged: boolean }>([
    { what: 'nothing', edit: () => undefined, isChanged: false },
    {
      what: 'its colours',
      // Id 3 differs from the card's own 2, while the colours themselves are the same.
      edit: (draft) => draft.chooseTheme({ ...CARD.color_theme, id: 3 }),
      isChanged: true,
    },
    {
      what: 'its day',
      // One day after the date in CARD, at the same hour.
      edit: (draft) => draft.publishedFromDt.set(new Date('2099-05-04T08:00:00Z')),
      isChanged: true,
    },
  ])(
    'knows whether an edited card holds a change: after one of $what, $isChanged',
    ({ edit, isChanged }) => {
      // Called for its set-up alone; the draft is then created in an injection context, as the
      // editor does with its field.
      start();
      const draft = TestBed.runInInjectionContext(() => new CardDraft());
      draft.takeOver(CARD);
      edit(draft);
      expect(draft.isChanged()).toBe(isChanged);
    },
  );

  // An image of undefined in fields means that the form must have no such entry, not an empty one.
  it.each<{ what: string; edit: (draft: CardDraft) => void; fields: object }>([
    {
      what: 'no picture again',
      // Leaving the image out is how an untouched card keeps the picture it has.
      edit: () => undefined,
      fields: {
        icon: 'null',
        image: undefined,
        publish_from: CARD.publish_from,
        receivers: '[12]',
      },
    },
    {
      what: 'an empty time without scheduling',
      // The card's date must not slip through once scheduling is switched off.
      edit: (draft) => draft.isPublishedFrom.set(false),
      fields: { publish_from: '' },
    },
    {
      what: 'the crop under the name of the file',
      // Name and type have different sources: the name is that of the picked file, the type that
      // of the cropped data URL. Four base64 characters carry three bytes, hence the size.
      edit: (draft) => (pick(draft), draft.crop('data:image/jpeg;base64,AAAA')),
      fields: { icon: 'null', image: { name: 'team.png', type: 'image/jpeg', size: 3 } },
    },
    {
      what: 'no picture once an icon is chosen',
      // The picture is picked first and the icon chosen after it, so the later choice has to win.
      edit: (draft) => (pick(draft), draft.chooseIcon({ id: 4, icon: '' })),
      fields: { icon: '4', image: undefined },
    },
  ])('sends $what for an edited card', ({ edit, fields }) => {
    const service = start();
    const draft = TestBed.runInInjectionContext(() => new CardDraft());
    draft.takeOver(CARD);
    edit(draft);
    service.updateAppreciation$(draft.createData(), CARD).subscribe();

    // get returns null for an entry that was never appended, which becomes undefined below to
    // match the expected fields.
    const file = sent.get('image') as File | null;
    expect({
      ...Object.fromEntries(
        ['icon', 'publish_from', 'receivers'].map((key) => [key, sent.get(key)]),
      ),
      image: file ? { name: file.name, type: file.type, size: file.size } : undefined,
    }).toMatchObject(fields);
  });
});
