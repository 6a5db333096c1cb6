import { ComponentFixture, TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';

import { Account } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import { EnvironmentSettings } from '@core/settings/environment.model';
import { HeaderComponent } from '@shell/frame/header/header.component';
import { HEADER_LAYERS } from '@shell/frame/header/header-extras';
import { ModalService } from '@shell/frame/overlay/modal.service';
import { startCore } from '@testing/core-testing';
import { ContactRecord } from '../contact.model';
import { ContactService } from '../contact.service';
import { ContactLayersComponent } from './contact-layers.component';

describe('The profile of a colleague in the header', () => {
  let fixture: ComponentFixture<unknown>;
  let header: HTMLElement;
  const contact$ = new BehaviorSubject<ContactRecord | null>(null);
  const overlay = () => header.querySelector('zen-base-contact-detail-overlay');

  async function open(id: number, settings?: EnvironmentSettings) {
    contact$.next(null);
    startCore(settings, [{ provide: HEADER_LAYERS, useValue: [ContactLayersComponent] }]);
    TestBed.inject(ProfileService).account$.next({
      id: 1,
      first_name: 'Anna',
      last_name: 'Berger',
    } as Account);
    fixture = TestBed.createComponent(HeaderComponent);
    header = fixture.nativeElement as HTMLElement;
    await fixture.whenStable();
    const contactService = TestBed.inject(ContactService);
    vi.spyOn(contactService, 'contactDetail$').mockReturnValue(contact$);
    contactService.contactDetailOverlay$.next(id);
    await fixture.whenStable();
    return contactService;
  }

  it('shows it once it is there', async () => {
    await open(2);
    expect(overlay()).toBeNull();
    contact$.next({ id: 2, first_name: 'Bruno', last_name: 'Favre' });
    await expect.poll(overlay).not.toBeNull();
  });

  it('lets a tap close it when it never comes', async () => {
    const contactService = await open(2);
    const closed = vi.fn();
    contactService.contactDetailOverlay$.subscribe(closed);
    const modalClicked = vi.fn();
    TestBed.inject(ModalService).modalClicked$.subscribe(modalClicked);

    header.querySelector<HTMLElement>('.contact-empty')?.click();

    expect(closed).toHaveBeenCalledWith(null);
    expect(modalClicked).not.toHaveBeenCalled();
  });

  it.each([
    { id: 1, opens: true },
    { id: 2, opens: false },
  ])('opens that of $id where profiles are closed: $opens', async ({ id, opens }) => {
    await open(id, { disabledContacts: true });
    expect(!!header.querySelector('.contact-area')).toBe(opens);
  });
});
