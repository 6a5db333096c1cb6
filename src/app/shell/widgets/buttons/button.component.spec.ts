/*
 * Drives a real `zen-base-button` inside a small page with browser clicks and keys, and checks
 * which of its reports come out. The page pushes the native click and both outputs into one list,
 * so the tests see their order as well as their number. The settings are replaced by an object
 * holding just the button's colour.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type {} from '@vitest/browser-playwright';
import { page, userEvent } from 'vitest/browser';

import { SettingsService } from '@core/settings/settings.service';
import { ButtonComponent } from './button.component';

const COLOR = 'rgb(1, 2, 3)';

@Component({
  imports: [ButtonComponent],
  template: `
    <zen-base-button
      type="round"
      [disabled]="disabled()"
      [loading]="loading()"
      (click)="heard.push('click')"
      (shortClick)="heard.push('short')"
      (longClick)="heard.push('long')"
      >Go</zen-base-button
    >
  `,
})
class PageComponent {
  readonly disabled = signal(false);
  readonly loading = signal(false);
  readonly heard: string[] = [];
}

describe('ButtonComponent', () => {
  const button = page.getByRole('button');

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [{ provide: SettingsService, useValue: { colors: { button_background: COLOR } } }],
    });
  });

  it('tells a tap from a long press', async () => {
    const { heard } = TestBed.createComponent(PageComponent).componentInstance;

    await userEvent.click(button);
    await userEvent.click(button, { delay: 600 });

    // The tap runs on the inner button, so `short` is heard before the native click has bubbled up
    // to the host. The press of 600 ms adds `long` alone, with no click after it.
    expect(heard).toEqual(['short', 'click', 'long']);
  });

  it.each(['disabled', 'loading'] as const)(
    'takes no taps while %s, but keeps the focus for afterwards',
    async (state) => {
      const { componentInstance } = TestBed.createComponent(PageComponent);
      await userEvent.tab();

      componentInstance[state].set(true);
      await expect.element(button).toHaveAttribute('aria-disabled', 'true');
      // The force skips Playwright's wait for an enabled element, which `aria-disabled` would hold
      // up. The held click tries the long press, the Enter key below the tap.
      await userEvent.click(button, { force: true, delay: 600 });
      await userEvent.keyboard('{Enter}');
      expect(componentInstance.heard).toEqual([]);

      componentInstance[state].set(false);
      await expect.element(button).toHaveAttribute('aria-disabled', 'false');
      await userEvent.keyboard('{Enter}');
      // No second Tab is pressed, so these reports prove that the focus stayed on the button.
      expect(componentInstance.heard).toEqual(['short', 'click']);
    },
  );

  it('can be hit beside a small circle', async () => {
    const { heard } = TestBed.createComponent(PageComponent).componentInstance;
    await expect.element(button).toHaveStyle({ backgroundColor: COLOR });
    expect(button.element().clientWidth).toBeLessThan(32);

    // A point 36 pixels down lies below a circle less than 32 pixels across, yet it must count.
    await userEvent.click(button, { force: true, position: { x: 15, y: 36 } });

    expect(heard).toEqual(['short', 'click']);
  });
});
