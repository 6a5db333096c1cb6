/*
 * Puts the layout components on one page and hands it to itLooksRight as 'layout'. The content
 * wrapper comes once in each context, then once more in its default context around form rows, a
 * row of columns and a grid. The three form rows cover no flag, the desktop flag and the general
 * half-width flag.
 */
import { Component } from '@angular/core';

import { itLooksRight } from '@testing/gallery';
import { ColComponent } from './col.component';
import { ContentWrapperComponent } from './content-wrapper.component';
import { FormRowComponent } from './form-row.component';
import { FormRowItemComponent } from './form-row-item.component';
import { GridComponent } from './grid.component';
import { RowComponent } from './row.component';

/**
 * The tint is translucent so that nested boxes stay apart: where two overlap they cover about 28%,
 * against 15% for the frame alone, which makes the inner spacing visible. In the row only the
 * middle column has a size, so it alone grows.
 */
@Component({
  imports: [
    ColComponent,
    ContentWrapperComponent,
    FormRowComponent,
    FormRowItemComponent,
    GridComponent,
    RowComponent,
  ],
  template: `
    @for (context of contexts; track context) {
      <zen-base-content-wrapper class="box" [context]="context">
        <div class="box">{{ context }}</div>
      </zen-base-content-wrapper>
    }
    <zen-base-content-wrapper>
      <zen-base-form-row>
        <zen-base-form-row-item><input aria-label="Title" value="Title" /></zen-base-form-row-item>
        <zen-base-form-row-item><input aria-label="Place" value="Place" /></zen-base-form-row-item>
      </zen-base-form-row>
      <zen-base-form-row [halfWidthDesktopItems]="true">
        <zen-base-form-row-item><input aria-label="From" value="From" /></zen-base-form-row-item>
        <zen-base-form-row-item><input aria-label="Until" value="Until" /></zen-base-form-row-item>
      </zen-base-form-row>
      <zen-base-form-row [halfWidthItems]="true">
        <zen-base-form-row-item><input aria-label="Hour" value="Hour" /></zen-base-form-row-item>
        <zen-base-form-row-item
          ><input aria-label="Minute" value="Minute"
        /></zen-base-form-row-item>
      </zen-base-form-row>
      <zen-row class="align-items-center">
        <zen-col class="box">Icon</zen-col>
        <zen-col class="box pl-2" [size]="1">The free width</zen-col>
        <zen-col class="box">More</zen-col>
      </zen-row>
      <zen-grid class="p-2 text-align-right">
        <span>One</span>
        <span>below the other</span>
      </zen-grid>
    </zen-base-content-wrapper>
  `,
  styles: `
    .box {
      background: rgb(47 125 107 / 15%);
    }
  `,
})
class LayoutComponent {
  /**
   * The const assertion keeps the literal types; a plain array would be of strings, which is wider
   * than what the context input takes. The list is kept by hand, so a new context has to be added
   * here too.
   */
  readonly contexts = ['inside', 'list', 'zero', 'login', 'context'] as const;
}

describe('The layout components', () => itLooksRight('layout', LayoutComponent));
