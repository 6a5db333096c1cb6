/*
 * Renders one row per case and compares its visible lines from top to bottom. The cases cover a
 * person with nothing but a name, a name that is too long, and a subline that replaces position
 * and slogan.
 */
import { TestBed } from '@angular/core/testing';

import { TranslateService } from '@core/i18n/translate.service';
import { ContactListItemComponent } from './contact-list-item.component';

const CONTACT = { id: 1, first_name: 'Lea', last_name: 'Meier' };

describe('ContactListItemComponent', () => {
  // "Lea " and 17 letters make 21 characters, so the name is cut after 20, while a slogan of 38
  // stays whole.
  it.each([
    { contact: CONTACT, lines: ['LM', 'Lea Meier'] },
    {
      contact: { ...CONTACT, last_name: 'M'.repeat(17), position: 'Cook', slogan: 's'.repeat(38) },
      lines: ['LM', `Lea ${'M'.repeat(16)}...`, 'Cook', `«${'s'.repeat(38)}»`],
    },
    {
      contact: { ...CONTACT, position: 'Cook', slogan: 'Coffee first!', is_absent: true },
      subline: 'A line that is longer than all the others and yet not cut',
      lines: [
        'LM',
        'Lea Meier',
        'A line that is longer than all the others and yet not cut',
        'absent',
      ],
    },
  ])('says $lines', async ({ contact, subline, lines }) => {
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(ContactListItemComponent);
    // Jan is rendered first, so that anything worked out only once would remain and fail the
    // comparison.
    fixture.componentRef.setInput('contact', { ...CONTACT, id: 2, first_name: 'Jan' });
    fixture.componentRef.setInput('subline', subline);
    await fixture.whenStable();
    // A list may use a row again for somebody else.
    fixture.componentRef.setInput('contact', contact);
    await fixture.whenStable();

    // `innerText` follows the layout, so blocks come on lines of their own; the empty lines
    // between them are dropped.
    const texts = (fixture.nativeElement as HTMLElement).innerText.split('\n').filter(Boolean);
    expect(texts).toEqual(lines);
  });
});
