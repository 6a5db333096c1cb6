/*
 * Runs the whole frame in a real browser and checks where the emoji picker stands and where the
 * focus goes. The test page has one text box at its top and one at its bottom, so both directions
 * of opening can be measured from the rectangles on the screen.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Locator, page, userEvent } from 'vitest/browser';

import { startCore } from '@testing/core-testing';
import { TextBoxComponent } from '../../inputs/text-box/text-box.component';
import { BootstrapComponent } from './bootstrap.component';

/**
 * The spare height of the 400px grid goes between the two boxes. The first has room below it for
 * the picker, the last has room above.
 */
@Component({
  imports: [TextBoxComponent],
  template: `
    <zen-base-text-box placeholder="Title" [emojiBottom]="true" [emojiShow]="true" />
    <zen-base-text-box placeholder="Post" [emojiShow]="true" />
  `,
  styles: ':host { display: grid; align-content: space-between; height: 400px }',
})
class PageComponent {}

describe('The emoji picker above every page', () => {
  const picker = page.getByRole('dialog', { name: 'Emoji' });
  const toggles = page.getByRole('button', { name: 'Emoji' });
  // Measures anew on each call, which lets a repeated check follow the picker as it moves.
  const edges = (locator: Locator) => locator.element().getBoundingClientRect();

  beforeEach(async () => {
    await page.viewport(1280, 800);
    startCore();
    const router = TestBed.inject(Router);
    router.resetConfig([{ path: '**', component: PageComponent }]);
    TestBed.createComponent(BootstrapComponent);
    await router.navigateByUrl('/');
    // The tests may start only when the routed page has been drawn, as navigation alone doesn't
    // promise that.
    await expect.element(toggles.last()).toBeVisible();
  });

  it('stands at the button that opened it until the window changes', async () => {
    await userEvent.click(toggles.last());
    await expect.element(picker).toBeVisible();
    expect(edges(picker).right).toBeCloseTo(edges(toggles.last()).right);
    // The picker ends 10px above its button: with the button's top at 300, its bottom is at 290.
    expect(edges(picker).bottom).toBeCloseTo(edges(toggles.last()).top - 10);

    await userEvent.click(toggles.first());
    // The picker may still be visible from the first click, so only its new position proves the
    // move.
    await vi.waitFor(() =>
      expect(edges(picker).top).toBeCloseTo(edges(toggles.first()).bottom + 5),
    );

    await page.viewport(1280, 700);
    await expect.element(picker).not.toBeInTheDocument();
  });

  it('serves the keyboard and gives the focus back', async () => {
    (toggles.first().element() as HTMLElement).focus();
    await userEvent.keyboard('{Enter}');
    await expect.element(picker).toHaveFocus();
    await userEvent.keyboard('{Escape}');
    await expect.element(toggles.first()).toHaveFocus();

    await userEvent.keyboard('{Enter}');
    await expect.element(picker).toHaveFocus();
    (picker.getByText('😀').element() as HTMLElement).focus();
    await userEvent.keyboard('{Enter}');
    // Choosing an emoji leads to the text field, whereas Escape led back to the button.
    await expect.element(page.getByLabelText('Title')).toHaveFocus();
    await expect.element(page.getByLabelText('Title')).toHaveValue('😀');
  });
});
