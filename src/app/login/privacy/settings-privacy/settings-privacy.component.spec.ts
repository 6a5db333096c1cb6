/*
 * Checks how the privacy settings describe a policy in its different states, and when they offer
 * to withdraw the consent. Each case changes one base policy, loads it together with a
 * replacement, reads its row and then opens it to look at the buttons.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { PrivacyPolicy } from '@core/account/account.model';
import { TranslateService } from '@core/i18n/translate.service';
import { HeaderComponent } from '@shell/frame/header/header.component';
import { API, startCore } from '@testing/core-testing';
import { SettingsPrivacyComponent } from './settings-privacy.component';

@Component({
  imports: [HeaderComponent, SettingsPrivacyComponent],
  template: '<zen-base-header /><zen-base-settings-privacy />',
})
class FrameComponent {}

const POLICY: PrivacyPolicy = {
  token: 'data',
  is_needed: true,
  replacing_policy_token: null,
  created_at: '2024-01-31T12:00:00',
  content: [{ language: 'en', title: 'Data', content: '' }],
  agreement: null,
};
/**
 * Without content it has no title, so the search for a row that begins with "Data" can't find this
 * one. Its token and date are what the "Replaced by" case refers to.
 */
const REPLACEMENT: PrivacyPolicy = {
  ...POLICY,
  token: 'new',
  created_at: '2024-05-01T12:00:00',
  content: [],
};
const AGREED = { agreement: true, updated_at: '2024-02-01T09:05:00' };
const DECLINED = { ...AGREED, agreement: false };

describe('SettingsPrivacyComponent', () => {
  // The tick stands for a consent that still counts: the replaced policy was agreed to and yet has
  // none. The token "lost" belongs to no loaded policy, so the row names neither a successor nor
  // the old consent.
  it.each([
    { changes: {}, text: 'Data from 31.01.2024', ticks: 0, canWithdraw: true },
    {
      changes: { agreement: AGREED },
      text: 'Data from 31.01.2024 Agreed on 01.02.2024 at 09.05',
      ticks: 1,
      canWithdraw: true,
    },
    {
      changes: { agreement: DECLINED },
      text: 'Data from 31.01.2024 Rejected on 01.02.2024 at 09.05',
      ticks: 0,
      canWithdraw: true,
    },
    {
      changes: { agreement: DECLINED, is_needed: false },
      text: 'Data from 31.01.2024',
      ticks: 0,
      canWithdraw: false,
    },
    {
      changes: { agreement: AGREED, replacing_policy_token: 'new' },
      text: 'Data from 31.01.2024 Replaced by privacy policy from 01.05.2024',
      ticks: 0,
      canWithdraw: false,
    },
    {
      changes: { agreement: AGREED, replacing_policy_token: 'lost' },
      text: 'Data from 31.01.2024',
      ticks: 0,
      canWithdraw: false,
    },
  ])('says "$text", may withdraw: $canWithdraw', async ({ changes, text, ticks, canWithdraw }) => {
    const server = startCore();
    TestBed.inject(TranslateService).use('en');
    TestBed.createComponent(FrameComponent);
    // expectOne doesn't wait, so the component has to ask for the policies as soon as it is
    // created.
    server.expectOne(`${API}/privacy/`).flush([{ ...POLICY, ...changes }, REPLACEMENT]);

    const row = page.getByRole('button', { name: /^Data/ });
    await expect.element(row).toHaveTextContent(text);
    expect(row.element().querySelectorAll('.tick')).toHaveLength(ticks);

    await userEvent.click(row);
    // Waiting for "Close" proves that the buttons are drawn. The count below doesn't wait, and
    // would find 0 in a sheet that isn't there yet.
    await expect.element(page.getByRole('button', { name: 'Close' })).toBeVisible();
    const withdraw = page.getByRole('button', { name: 'Withdraw consent' });
    expect(withdraw.elements()).toHaveLength(canWithdraw ? 1 : 0);
  });
});
