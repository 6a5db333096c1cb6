/*
 * Puts the row of buttons into a real form 300 pixels wide and checks its layout, its answer to
 * the Enter key and its visibility as navigation. The form pushes the ids of tapped buttons and
 * its own submissions into one list, so a form that was sent by mistake would show up among the
 * taps.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { ButtonsComponent, ButtonsItem } from './buttons.component';

/**
 * Comes first in the row but isn't the submit button, so the Enter key must pass it over.
 */
const BACK: ButtonsItem = { id: 'back', text: 'Back' };
const SUBMIT: ButtonsItem = { id: 'submit', text: 'Send it to everybody', is_submit: true };

@Component({
  imports: [ButtonsComponent],
  template: `
    <form style="width: 300px" (submit)="heard.push('sent')">
      <input aria-label="Name" />
      <zen-base-buttons
        [buttons]="buttons()"
        [active]="active()"
        [navigation]="navigation()"
        (buttonClick)="heard.push($event.button.id)"
      >
        <p>After the buttons</p>
      </zen-base-buttons>
    </form>
  `,
})
class FormComponent {
  readonly buttons = signal<readonly ButtonsItem[]>([BACK, SUBMIT]);
  readonly active = signal(true);
  readonly navigation = signal(false);
  readonly heard: string[] = [];
}

describe('ButtonsComponent', () => {
  // Two buttons of 146 pixels cover 292 of the 300, which leaves 8 for the gap. The long text of
  // the second must not win it more room than `Back` gets.
  it.each([
    { buttons: [], expected: [] },
    { buttons: [BACK], expected: [300] },
    { buttons: [BACK, SUBMIT], expected: [146, 146] },
  ])('shares the width equally: $expected', async ({ buttons, expected }) => {
    await page.viewport(1280, 800);
    const fixture = TestBed.createComponent(FormComponent);
    fixture.componentInstance.buttons.set(buttons);
    await fixture.whenStable();

    const widths = page
      .getByRole('button')
      .elements()
      .map((button) => button.getBoundingClientRect().width);

    expect(widths).toEqual(expected);
  });

  // The browser turns Enter in a field into a click on the form's submit button, so it reaches
  // `tap` like a finger does. With the direct click after it that makes two reports. `sent` must
  // be missing in both cases.
  it.each([
    { active: true, expected: ['submit', 'submit'] },
    { active: false, expected: [] },
  ])(
    'hears the Enter key as a tap while active ($active), and never sends the form',
    async ({ active, expected }) => {
      const fixture = TestBed.createComponent(FormComponent);
      fixture.componentInstance.active.set(active);
      await fixture.whenStable();

      await userEvent.type(page.getByLabelText('Name'), 'Ann{Enter}');
      // Without the force, Playwright would wait for a button that can be clicked, which the
      // inactive row needn't offer.
      await userEvent.click(page.getByText(SUBMIT.text), { force: true });

      expect(fixture.componentInstance.heard).toEqual(expected);
    },
  );

  it('leaves the place of the navigation while inactive, and comes back', async () => {
    const fixture = TestBed.createComponent(FormComponent);
    fixture.componentInstance.navigation.set(true);
    fixture.componentInstance.active.set(false);
    await fixture.whenStable();
    const back = page.getByText('Back');
    await expect.element(back).not.toBeVisible();

    // Only the input changes; the same element must become visible again.
    fixture.componentInstance.active.set(true);

    await expect.element(back).toBeVisible();
  });
});
