/*
 * Plays a filler who takes both of their chosen reviewers out of a draft, one after the other,
 * while the group's fixed member stays.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';
import { page } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { useServer } from '@testing/core-testing';
import { FormsEditProcessComponent } from './forms-edit-process.component';

const member = (id: number, first_name: string) => ({
  user: { id, first_name, last_name: 'Roth' },
});
/**
 * The option is set, so the step may offer a choice; Ada is a fixed member.
 */
const GROUP = {
  id: 5,
  group_type: 'review',
  custom_user_choose_option: 2,
  process_users: [member(1, 'Ada')],
};

describe('FormsEditProcessComponent', () => {
  it('lets the filler take out only their own choice, and then offers it again', async () => {
    useServer({ get$: () => EMPTY });
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(FormsEditProcessComponent);
    // With isEditDisabled false, is_editable doesn't count; null would lock the steps here.
    const inputs = {
      form: { process_groups: [GROUP], is_editable: false },
      fill: { state: 'draft' },
      fillCustomChooseProcessData: [{ group: 5, users: [member(2, 'Ben'), member(3, 'Cleo')] }],
      isEditDisabled: false,
    };
    Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    const remove = page.getByRole('button', { name: /^Remove/ });
    const add = page.getByRole('button', { name: 'Add reviewer' });

    // The first button belongs to Ben, so Cleo is left.
    await remove.first().click();
    await fixture.whenStable();
    expect(fixture.componentInstance.fillCustomChooseProcessData()).toEqual([
      { group: 5, users: [member(3, 'Cleo')] },
    ]);
    // No offer while somebody is still chosen.
    expect(add.query()).toBeNull();

    // Needs no first(): a click expects a single match, and Ada has no such button.
    await remove.click();
    await expect.element(add).toBeVisible();
    await expect.element(page.getByText('Ada Roth')).toBeVisible();
    expect(remove.query()).toBeNull();
  });
});
