/*
 * Checks what the profile image shows for a person, and when it turns to the user's own account.
 * `show` sets inputs and returns the result as one string, a picture's address or else the text,
 * so that both can be compared alike. `ProfileService` is replaced by an object with a subject,
 * through which the tests change the account and see whether anybody listens.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';

import { ProfileService } from '@core/account/profile.service';
import { samplePicture } from '@testing/sample-pictures';
import { PersonRecord, ProfileImageComponent } from './profile-image.component';

/**
 * Different hues give different addresses, by which the tests tell the pictures apart.
 */
const [SMALL, LARGE, CHOSEN] = [10, 100, 200].map((hue) => samplePicture(hue, 40, 40)) as [
  string,
  string,
  string,
];
const LEA = { first_name: 'Lea', last_name: 'Meier' };
const JAN = { first_name: 'Jan', last_name: 'Moser' };

describe('ProfileImageComponent', () => {
  let account$: BehaviorSubject<PersonRecord | null>;
  let fixture: ComponentFixture<ProfileImageComponent>;

  async function show(inputs: Readonly<Record<string, unknown>>): Promise<string> {
    // Only the named inputs are written; those of an earlier call in the same test stay set.
    for (const [name, value] of Object.entries(inputs)) {
      fixture.componentRef.setInput(name, value);
    }
    return shown();
  }

  /** The address of the picture, else the text. */
  async function shown(): Promise<string> {
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    return element.querySelector('img')?.src ?? element.innerText;
  }

  beforeEach(() => {
    // Gives a new subscriber the current account at once, and its `observed` tells whether the
    // component has subscribed.
    account$ = new BehaviorSubject<PersonRecord | null>(null);
    TestBed.configureTestingModule({
      providers: [{ provide: ProfileService, useValue: { account$ } }],
    });
    fixture = TestBed.createComponent(ProfileImageComponent);
  });

  // An empty shortcut falls through to the first letters of both names; with one of the names
  // missing there are no initials, only 'n/a'.
  it.each([
    { has: 'a picture', person: { ...LEA, profile_image_url: SMALL }, expected: SMALL },
    { has: 'initials of their own', person: { ...LEA, shortcut: 'LME' }, expected: 'LME' },
    { has: 'an empty shortcut', person: { ...LEA, shortcut: '' }, expected: 'LM' },
    { has: 'one name', person: { first_name: 'Lea', last_name: '' }, expected: 'n/a' },
    {
      has: 'a picture that can not be had',
      person: { ...LEA, profile_image_url: 'data:image/png,broken' },
      expected: 'LM',
    },
  ])('shows somebody with $has', async ({ person, expected }) => {
    await show({ account: person });
    // The broken address is found out only when the browser has tried to load it, so the check
    // repeats until the initials are there.
    await vi.waitFor(async () => expect(await shown()).toBe(expected));
  });

  // An empty or null detail picture means that there is none, and the initials follow. Only a
  // record without the field falls back to the small picture.
  it.each([
    { detail: { detail_profile_image_url: LARGE }, expected: LARGE },
    { detail: { detail_profile_image_url: '' }, expected: 'LM' },
    { detail: { detail_profile_image_url: null }, expected: 'LM' },
    { detail: {}, expected: SMALL },
  ])('takes the large picture where there can be one: $detail', async ({ detail, expected }) => {
    const ownerInfo = { ...LEA, profile_image_url: SMALL, ...detail };
    expect(await show({ ownerInfo, useDetailImage: true })).toBe(expected);
    // The detail inputs are still set here, and the unsaved picture wins over them.
    expect(await show({ base64: CHOSEN })).toBe(CHOSEN);
  });

  it('follows a new record of the person', async () => {
    // `account` goes before `ownerInfo`; Jan would give 'JM'.
    expect(await show({ account: LEA, ownerInfo: JAN })).toBe('LM');
    expect(await show({ account: { ...LEA, profile_image_url: SMALL } })).toBe(SMALL);
    // With a person given from the start, the own account is not subscribed to.
    expect(account$.observed).toBe(false);
  });

  it('follows the own account when nobody is given', async () => {
    expect(await show({ showName: true })).toBe('');
    account$.next(LEA);
    expect(await shown()).toMatch(/^LM\s+Lea Meier$/);
    account$.next(null);
    expect(await shown()).toBe('');
    // The subscription ends with the component, through `takeUntilDestroyed`.
    fixture.destroy();
    expect(account$.observed).toBe(false);
  });

  it('stays empty without a person when it may not show the own account', async () => {
    account$.next(LEA);
    // The account does hold Lea, but `ngOnInit` returns before it subscribes.
    expect(await show({ disableAutoUser: true })).toBe('');
  });
});
