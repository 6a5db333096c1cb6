/*
 * Shows five search bars for `itLooksRight`: empty, filled and searching on the page, then empty
 * and filled in the look of a header.
 */
import { Component } from '@angular/core';
import { of } from 'rxjs';

import { itLooksRight } from '@testing/gallery';
import { SearchInputComponent } from './search-input.component';

@Component({
  imports: [SearchInputComponent],
  template: `
    <zen-base-search-input placeholder="Search" />
    <zen-base-search-input placeholder="Search" [setValue]="text$" />
    <zen-base-search-input placeholder="Search" [setValue]="text$" [searching]="true" />
    <zen-base-search-input placeholder="Documents" [headermode]="true" />
    <zen-base-search-input [headermode]="true" [setValue]="text$" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 20px 60px;
      grid-template-columns: repeat(auto-fit, minmax(340px, 1fr));
      padding: 20px;
    }
  `,
})
class SearchesComponent {
  /**
   * `of` emits anew to each subscriber, so all three bars bound to it receive the text.
   */
  readonly text$ = of('Summer party');
}

describe('The search bars', () => itLooksRight('search-inputs', SearchesComponent));
