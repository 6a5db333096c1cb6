/*
 * Renders the process view with members who are given only as numbers, and checks the names on
 * screen as well as the single request behind them.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, of } from 'rxjs';

import { TranslateService } from '@core/i18n/translate.service';
import { useServer } from '@testing/core-testing';
import { FILL, FORM, member } from '@testing/form-records';
import { FormsFormFillProcessViewComponent } from './forms-form-fill-process-view.component';

describe('FormsFormFillProcessViewComponent', () => {
  it('asks once for the names of all members who are given as bare ids', async () => {
    const addresses: string[] = [];
    const get$ = (address: string) => {
      // Other requests end without a value, so that the list below records lookups of users alone.
      if (!address.includes('user_ids')) {
        return EMPTY;
      }
      addresses.push(decodeURIComponent(address));
      return of([{ id: 7, first_name: 'Ada', last_name: 'Roth' }]);
    };
    useServer({ get$: get$ as never });
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(FormsFormFillProcessViewComponent);
    // The number overrides the user that member() sets. Id 7 stands twice, and 8 is missing from
    // the reply, hence "Former user".
    const users = [7, 8, 7].map((user) => ({ ...member(user), user }));
    fixture.componentRef.setInput('form', FORM);
    fixture.componentRef.setInput('fill', {
      ...FILL,
      custom_choose_process_data: [{ group: 4, users }],
    });
    await fixture.whenStable();

    const names = [...document.querySelectorAll('.step:last-child .name')];
    expect(names.map(({ textContent }) => textContent.trim())).toEqual([
      'Ada Roth',
      'Former user',
      'Ada Roth',
      'Colleague 40',
    ]);
    // One entry means one request, with 7 named once and 40 left out.
    expect(addresses).toEqual([expect.stringContaining('user_ids=[7,8]')]);
  });
});
