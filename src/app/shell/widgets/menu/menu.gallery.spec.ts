/*
 * Shows two options menus and a dropdown together, filled with fixed entries, for `itLooksRight`.
 * One options menu has a header and the other none, and one row is disabled but has a submenu.
 */
import { Component } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { DropdownComponent } from './dropdown.component';
import { OptionsMenuComponent } from './options-menu.component';

@Component({
  imports: [DropdownComponent, OptionsMenuComponent],
  template: `
    <div class="grid p-4" style="gap: 26px; background: #f3f4f5">
      <zen-base-options-menu [menu]="options" />
      <zen-base-options-menu class="focused" [menu]="languages" />
      <zen-base-dropdown [dropdownItems]="events" />
    </div>
  `,
})
class MenusComponent {
  /**
   * Stands before `options`, whose submenu reads it while the fields are set up. Its items share
   * one key and differ only in their labels.
   */
  readonly languages = {
    header: 'Back',
    items: ['Deutsch', 'English', 'Français'].map((label) => ({ key: 'language', label })),
  };
  readonly options = {
    items: [
      { key: 'resetTranslate', label: 'Original content' },
      { key: 'translate', label: 'Translate (EN)', disabled: true, submenu: this.languages },
      { key: 'edit', label: 'Edit' },
      { key: 'delete', label: 'Delete' },
    ],
  };
  readonly events = [
    { label: 'Edit Event', value: 'event-edit' },
    { label: 'Edit Series', value: 'series-edit' },
  ];
}

describe('The menus', () => itLooksRight('menus', MenusComponent));
