import { TestBed } from '@angular/core/testing';

import { TranslateService } from '@core/i18n/translate.service';
import { ContactListHorizontalComponent } from './contact-list-horizontal.component';

const ANNA = { id: 1, first_name: 'Anna', last_name: 'Berger' };
const FORMER = { id: 2, first_name: null, last_name: null, is_deleted: true };

describe('ContactListHorizontalComponent', () => {
  it.each([
    { removeEnabled: false, marks: ['Remove: Former user'] },
    { removeEnabled: true, marks: [] },
  ])(
    'shows the account first, once and without a mark: $marks',
    async ({ removeEnabled, marks }) => {
      TestBed.inject(TranslateService).use('en');
      const fixture = TestBed.createComponent(ContactListHorizontalComponent);
      fixture.componentRef.setInput('contacts', [FORMER, ANNA]);
      fixture.componentRef.setInput('account', ANNA);
      fixture.componentRef.setInput('removeEnabled', removeEnabled);
      await fixture.whenStable();

      const all = (selector: string) => [
        ...(fixture.nativeElement as HTMLElement).querySelectorAll(selector),
      ];
      expect(all('.name').map((name) => name.textContent)).toEqual(['Anna Berger', 'Former user']);
      expect(all('button').map((mark) => mark.ariaLabel)).toEqual(marks);
    },
  );

  it('draws thousands little by little, to the last', async () => {
    const fixture = TestBed.createComponent(ContactListHorizontalComponent);
    const contacts = Array.from({ length: 120 }, (_, id) => ({ ...ANNA, id }));
    fixture.componentRef.setInput('contacts', contacts);
    await fixture.whenStable();
    const strip = (fixture.nativeElement as HTMLElement).querySelector('ul')!;
    const counts = [strip.children.length];

    while (strip.children.length < 120) {
      strip.scrollLeft = strip.scrollWidth;
      await vi.waitFor(() => expect(strip.children.length).toBeGreaterThan(counts.at(-1)!));
      counts.push(strip.children.length);
    }

    expect(counts).toEqual([50, 100, 120]);
  });
});
