/*
 * Shows a search result in a panel around the documents list, which runs in search mode. A result
 * without `results` gives an empty list. The component keeps nothing itself: opening a folder,
 * asking for an entry's details and dismissing the panel are passed on as outputs, and the parent
 * has to act on them, closing included.
 */
import { Component, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { DocsEntry, DocsFolder, DocsSearchResult } from '../docs.model';
import { DocsOverviewListComponent } from '../list/docs-overview-list.component';

/** What a search has found, in the server's order. */
@Component({
  selector: 'zen-docs-search-result',
  imports: [DocsOverviewListComponent, PagesPanelComponent, TranslatePipe],
  template: `
    <zen-base-pages-panel
      class="panel hits"
      [label]="'search' | translate"
      (dismissed)="closeRequested.emit()"
    >
      <zen-docs-overview-list
        class="rows"
        [items]="searchResult().results ?? []"
        [searchMode]="true"
        (folderForward)="folderForward.emit($event)"
        (showInfo)="showInfo.emit($event)"
      />
    </zen-base-pages-panel>
  `,
  styleUrl: '../panels/panel.scss',
  styles: '.panel.hits { overflow: hidden; max-height: 70dvh; }',
})
export class DocsSearchResultComponent {
  readonly searchResult = input.required<DocsSearchResult>();
  readonly folderForward = output<DocsFolder>();
  readonly showInfo = output<DocsEntry>();
  readonly closeRequested = output();
}
