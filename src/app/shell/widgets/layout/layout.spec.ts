/*
 * Measures the layout components in a real browser window, since wrapping and shared widths come
 * from the styles and can't be read from the classes alone. Each test sets the window size,
 * renders the page and then compares rectangles.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page } from 'vitest/browser';

import { ColComponent } from './col.component';
import { ContentWrapperComponent } from './content-wrapper.component';
import { FormRowComponent } from './form-row.component';
import { FormRowItemComponent } from './form-row-item.component';
import { RowComponent } from './row.component';

@Component({
  imports: [
    ColComponent,
    ContentWrapperComponent,
    FormRowComponent,
    FormRowItemComponent,
    RowComponent,
  ],
  template: `
    <zen-base-content-wrapper class="page"><p>Text</p></zen-base-content-wrapper>
    <zen-base-form-row [halfWidthDesktopItems]="true">
      <zen-base-form-row-item class="from"><input /></zen-base-form-row-item>
      <zen-base-form-row-item class="until"><input /></zen-base-form-row-item>
    </zen-base-form-row>
    <zen-row class="columns justify-content-evenly" style="width: 300px">
      <zen-col><i style="width: 60px"></i></zen-col>
      <zen-col [size]="1" />
      <zen-col [size]="2" />
    </zen-row>
  `,
})
class PageComponent {}

describe('The layout components', () => {
  // Searches the whole document, so the selectors must match nothing outside the rendered page.
  const boxes = (selector: string) =>
    [...document.querySelectorAll(selector)].map((element) => element.getBoundingClientRect());

  it.each([
    { screen: 'a phone', width: 375, isSideBySide: false },
    { screen: 'a wide screen', width: 1024, isSideBySide: true },
  ])('stand on $screen as it has room', async ({ width, isSideBySide }) => {
    await page.viewport(width, 800);
    await TestBed.createComponent(PageComponent).whenStable();

    const [from, until] = boxes('zen-base-form-row-item') as [DOMRect, DOMRect];
    // Cells on one line share their top edge; stacked ones don't.
    expect(from.top === until.top).toBe(isSideBySide);
    // Stacked cells overlap horizontally, so the first one's right edge lies beyond the second
    // one's left edge and the comparison turns false.
    expect(from.right <= until.left).toBe(isSideBySide);
    const inputs = boxes('zen-base-form-row-item input').map((input) => input.width);
    // Each field must fill its cell exactly.
    expect(inputs).toEqual([from.width, until.width]);
  });

  it('keep the classes of the page beside their own', async () => {
    await page.viewport(375, 800);
    await TestBed.createComponent(PageComponent).whenStable();

    // The wrapper binds its whole class attribute to the context; the class set by the page has to
    // survive that.
    expect(document.querySelector('.page')).toHaveClass('inside');
    expect(document.querySelector('.page')).toHaveStyle({ padding: '30px' });
    expect(document.querySelector('.columns')).toHaveClass('row', 'justify-content-evenly');
    // The first column has size 0 and keeps the 60 pixels of its content. The other 240 of the 300
    // are shared 1 to 2, which gives 80 and 160.
    expect(boxes('zen-col').map((column) => column.width)).toEqual([60, 80, 160]);
  });
});
