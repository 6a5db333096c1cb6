/*
 * Drives the options menu in a real browser, by mouse and by keyboard. The tests follow the rows
 * as a submenu replaces the main list and gives way to it again, and they check which items are
 * reported and where the focus lands.
 */
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { OptionsMenu, OptionsMenuComponent } from './options-menu.component';

const FRENCH = { key: 'language', label: 'Français', value: 'fr' };
const EDIT = { key: 'edit', label: 'Edit' };
const TRANSLATE = {
  key: 'translate',
  label: 'Translate',
  disabled: true,
  submenu: { header: 'Back', items: [FRENCH] },
};
/**
 * A submenu without items gets no arrow: the expected rows have one only after "Translate".
 */
const EMPTY = { key: 'delete', label: 'Delete', submenu: { items: [] } };
const MENU: OptionsMenu = { header: null, items: [TRANSLATE, EDIT, EMPTY] };

function create(menu: OptionsMenu | null) {
  const fixture = TestBed.createComponent(OptionsMenuComponent);
  fixture.componentRef.setInput('menu', menu);
  const chosen: unknown[] = [];
  fixture.componentInstance.itemClicked.subscribe((item) => chosen.push(item));
  // A function, so that each call reads the rows as they are then, in the main menu or in a
  // submenu.
  const rows = () =>
    page
      .getByRole('button')
      .elements()
      .map((row) => row.textContent.trim());
  return { fixture, chosen, rows };
}

describe('OptionsMenuComponent', () => {
  it.each([
    { menu: null, expected: [] },
    { menu: { header: 'Options' }, expected: ['←Options'] },
    { menu: MENU, expected: ['Translate', '→', 'Edit', 'Delete'] },
  ])('shows $expected', async ({ menu, expected }) => {
    const { fixture, rows } = create(menu);
    await fixture.whenStable();

    expect(rows()).toEqual(expected);
  });

  it('opens the submenu of a disabled item, and returns after a choice in it', async () => {
    const { chosen, rows } = create(MENU);

    // `force` skips the wait for an enabled element, which would never end on this disabled row.
    // The click must report nothing.
    await userEvent.click(page.getByText('Translate'), { force: true });
    expect(chosen).toEqual([]);
    await userEvent.click(page.getByText('→'));
    expect(rows()).toEqual(['←Back', 'Français']);
    await userEvent.click(page.getByText('Français'));

    // The choice goes out as the very item of the submenu, and the main menu is back without a
    // further click.
    expect(chosen).toEqual([FRENCH]);
    expect(rows()).toEqual(['Translate', '→', 'Edit', 'Delete']);
  });

  it('keeps the keyboard in the menu on the way into a submenu and back', async () => {
    const { chosen } = create(MENU);

    // Past "Translate" to its arrow, in, back by the header, and down to "Edit".
    await userEvent.keyboard('{Tab}{Tab}{Enter}');
    // The focus is set only after the next rendering, on the first button of the new list, so the
    // check has to wait for it.
    await expect.element(page.getByRole('button', { name: 'Back' })).toHaveFocus();
    await userEvent.keyboard('{Enter}');
    await expect.element(page.getByText('Translate')).toHaveFocus();
    // From "Translate" the first Tab reaches its arrow and the second "Edit".
    await userEvent.keyboard('{Tab}{Tab}{Enter}');

    expect(chosen).toEqual([EDIT]);
  });
});
