/*
 * Describes the documents feature and ties its pages to their routes. The routes here and the
 * picker's registration in DocsService share DOCS_FEATURE, while the pages and the start code are
 * imported when their loader is called.
 */
import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

import { CoreModule } from '@core/core.module';
import { Feature } from '@shell/frame/features/feature.model';
import { featurePage } from '@shell/frame/features/feature-page';

export const DOCS_FEATURE: Feature = {
  settingKey: 'EXTENSIONS_ZENTORY_DOC',
  navigationItem: {
    id: 'zentory_docs',
    i18n_key: 'item.documents',
    routingPath: '/documents/',
    icon: 'documents_outline.svg',
    ordering: 45,
    count: null,
  },
  load: () => import('./docs.start'),
};

/**
 * Serves the route with an id and the one without, so both show the same component.
 */
const loadOverview = () =>
  import('./overview/docs-overview.component').then((file) => file.DocsOverviewComponent);

const loadCreation = () =>
  import('./folder/create/docs-folder-create.component').then(
    (file) => file.DocsFolderCreateComponent,
  );

const routes: Routes = [
  featurePage(DOCS_FEATURE, 'documents', 0, loadOverview),
  featurePage(DOCS_FEATURE, 'documents/:id', 1, loadOverview),
  featurePage(DOCS_FEATURE, 'documents/:id/folder_create', 1, loadCreation, { ignoreBack: true }),
  // The information is a panel of the folder's page.
  { path: 'documents/:id/folder_info', redirectTo: 'documents/:id' },
];

/**
 * The list of navigation items is empty because the feature's entry stands in DOCS_FEATURE.
 */
@NgModule({
  imports: [
    RouterModule.forChild(routes),
    CoreModule.forChild({ navigation_items: [] }, DocsModule),
  ],
})
export class DocsModule {}
