import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { defer, Observable, of, Subject } from 'rxjs';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { SettingsService } from '@core/settings/settings.service';
import { HeaderComponent } from '@shell/frame/header/header.component';
import { startCore } from '@testing/core-testing';
import { ContactQuery, ContactRecord } from '../contact.model';
import { ContactService } from '../contact.service';
import { ContactOverviewComponent } from './contact-overview.component';
import { toBlocks } from './contact-rows';

const ZOE = { id: 1, first_name: 'Zoe', last_name: 'Alder' };
const BEA = { id: 2, first_name: 'Bea', last_name: 'Alder' };
const ANN = { id: 3, first_name: 'Ann', last_name: 'Zorn' };

@Component({
  imports: [ContactOverviewComponent, HeaderComponent],
  template: `
    <zen-base-header />
    <zen-base-contact-overview
      #picker
      [contactsData]="given()"
      [disabledSelectionContactIds]="disabledIds()"
      [disableHeader]="true"
      [initialSelectionContactIds]="initialIds()"
      [multipleSelection]="true"
      [selectionContext]="true"
      [(selectedContacts)]="chosen"
    />
    @if (picker.isSelectionReady()) {
      <p>ready</p>
    }
  `,
})
class HostComponent {
  readonly given = signal<readonly ContactRecord[] | null>(null);
  readonly disabledIds = signal<readonly number[]>([]);
  readonly initialIds = signal<readonly number[]>([]);
  readonly chosen = signal<readonly ContactRecord[]>([]);
}

describe('ContactOverviewComponent', () => {
  let byIds$: Observable<readonly ContactRecord[]>;
  let queries: ContactQuery[];
  const row = (name: string) => page.getByRole('checkbox', { name, exact: false });
  const search = (text: string) => userEvent.type(page.getByRole('searchbox'), `${text}{Enter}`);

  beforeEach(() => {
    startCore();
    TestBed.inject(TranslateService).use('en');
    queries = [];
    vi.spyOn(TestBed.inject(ContactService), 'contactsOffsetLimit$').mockImplementation(
      (query = {}) => {
        queries.push(query);
        const isEmpty = !!query.offset || query.search === 'nobody';
        return query.user_ids ? defer(() => byIds$) : of(isEmpty ? [] : [ZOE, BEA, ANN]);
      },
    );
  });

  const open = () => TestBed.createComponent(HostComponent).componentInstance;

  it('reports the selection by name, and follows when the host takes somebody out', async () => {
    const host = open();
    for (const name of ['Zoe', 'Ann', 'Bea']) {
      await row(name).click();
    }
    expect(host.chosen()).toEqual([BEA, ZOE, ANN]);

    host.chosen.set([{ ...ZOE }]);
    await expect.element(row('Bea')).not.toBeChecked();
    await row('Zoe').click();
    expect(host.chosen()).toEqual([]);
  });

  it('draws a given list of thousands little by little, to the last', async () => {
    const rows = page.getByRole('checkbox');
    open().given.set(Array.from({ length: 250 }, (_, id) => ({ ...ANN, id })));
    await expect.poll(() => rows.length).toBe(100);

    for (const count of [200, 250]) {
      rows.last().element().scrollIntoView();
      await expect.poll(() => rows.length).toBe(count);
    }
  });

  it('takes no tick before those already chosen are there', async () => {
    const reply$ = new Subject<readonly ContactRecord[]>();
    byIds$ = reply$;
    const host = open();
    host.initialIds.set([3]);
    await expect.element(page.getByLabelText('Choice')).toBeDisabled();
    reply$.error(new Error('lost'));
    await expect.element(page.getByRole('alert')).toBeVisible();
    expect([...row('Zoe').elements(), ...page.getByText('ready').elements()]).toEqual([]);

    byIds$ = of([ANN]);
    await page.getByRole('button', { name: 'Refresh' }).click();
    await row('Zoe').click();
    expect(host.chosen()).toEqual([ZOE, ANN]);
    await expect.element(page.getByText('ready')).toBeVisible();
  });

  it('lets a filter neither add nor remove those who cannot be chosen', async () => {
    const host = open();
    host.disabledIds.set([1, 3]);
    host.chosen.set([ANN]);
    await page.getByLabelText('Choice').selectOptions('Choose all');
    expect(host.chosen()).toEqual([BEA, ANN]);
    await page.getByLabelText('Choice').selectOptions('Location');
    expect(host.chosen()).toEqual([ANN]);
  });

  it('gives nobody away as the choice while a group loads, or when it fails to', async () => {
    const reply$ = new Subject<readonly ContactRecord[]>();
    const host = open();
    host.chosen.set([ZOE]);
    vi.spyOn(TestBed.inject(ContactService), 'contactsOffsetLimit$').mockReturnValue(
      defer(() => (reply$.closed ? of([ANN]) : reply$)),
    );
    await page.getByLabelText('Choice').selectOptions('Choose all');
    await expect.element(page.getByText('ready')).not.toBeInTheDocument();
    expect(host.chosen()).toEqual([]);

    reply$.error(new Error('lost'));
    await expect.element(page.getByRole('alert')).toBeVisible();
    expect(page.getByText('ready').elements()).toEqual([]);

    reply$.unsubscribe();
    await page.getByRole('button', { name: 'Refresh' }).click();
    await expect.element(page.getByText('ready')).toBeVisible();
    expect(host.chosen()).toEqual([ANN]);
  });

  it('lists nobody until a search, where the installation hides the list', async () => {
    vi.spyOn(TestBed.inject(SettingsService), 'getByKey').mockImplementation((key) =>
      key === 'HIDE_CONTACT_LIST'
        ? { key, content: '0', type: 'str', language: 'generic' }
        : undefined,
    );
    open();
    await expect.element(page.getByText('please enter your search')).toBeVisible();
    expect(queries).toEqual([]);
    await search('nobody');
    await expect.element(page.getByText('No contacts found')).toBeVisible();
  });

  it('searches a given list without asking the server', async () => {
    open().given.set([ZOE, ANN, { ...BEA, last_name: 'Zorn', is_hidden: true }]);
    await search('zorn');
    await expect.poll(() => page.getByRole('checkbox').elements().length).toBe(1);
    await expect.element(row('Ann')).toBeVisible();
    expect(queries).toEqual([]);
  });

  it('begins a group at each new first letter, whatever its case', () => {
    const contacts = ['Müller', 'meier', 'Nagel', ''].map((last_name) => ({ ...ZOE, last_name }));
    const [rows] = toBlocks(contacts);
    expect(rows?.map(({ letter }) => letter)).toEqual(['M', null, 'N', '']);
  });
});
