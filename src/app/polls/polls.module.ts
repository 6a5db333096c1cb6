/*
 * Declares the polls as a feature of the app, together with the routes that lead to its pages.
 * POLLS_FEATURE ties the setting key, the navigation item and the start code together, and the
 * same object goes to featurePage for each route. The page components sit behind dynamic imports,
 * so their code is fetched when a loader is called.
 */
import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

import { CoreModule } from '@core/core.module';
import { Feature } from '@shell/frame/features/feature.model';
import { featurePage } from '@shell/frame/features/feature-page';

export const POLLS_FEATURE: Feature = {
  settingKey: 'EXTENSIONS_ZENTORY_POLL',
  navigationItem: {
    id: 'zentory_poll',
    i18n_key: 'item.poll',
    routingPath: '/polls/',
    icon: 'poll_outline.svg',
    ordering: 42,
    count: null,
  },
  // Has to stay a dynamic import: polls.start imports the poll service, which itself imports
  // POLLS_FEATURE from here, so a static import would close a cycle.
  load: () => import('./polls.start'),
};

/**
 * Creating and editing share this component, so it is opened both without an id and with one.
 */
const loadSettings = () =>
  import('./settings/poll-create-edit/poll-create-edit.component').then(
    (file) => file.PollCreateEditComponent,
  );

const routes: Routes = [
  featurePage(POLLS_FEATURE, 'polls', 0, () =>
    import('./overview/poll-overview/poll-overview.component').then(
      (file) => file.PollOverviewComponent,
    ),
  ),
  featurePage(POLLS_FEATURE, 'polls/hidden', 1, () =>
    import('./overview/poll-overview-hidden.component').then(
      (file) => file.PollOverviewHiddenComponent,
    ),
  ),
  featurePage(POLLS_FEATURE, 'polls/detail/:id', 1, () =>
    import('./runner/poll/poll.component').then((file) => file.PollComponent),
  ),
  featurePage(POLLS_FEATURE, 'polls/create', 1, loadSettings, { ignoreBack: true }),
  featurePage(POLLS_FEATURE, 'polls/edit/:id', 2, loadSettings, { ignoreBack: true }),
  featurePage(POLLS_FEATURE, 'polls/analyze/:id', 2, () =>
    import('./analysis/poll-analyze/poll-analyze.component').then(
      (file) => file.PollAnalyzeComponent,
    ),
  ),
  featurePage(POLLS_FEATURE, 'polls/edit_pages/:id', 3, () =>
    import('./editor/poll-edit-pages/poll-edit-pages.component').then(
      (file) => file.PollEditPagesComponent,
    ),
  ),
];

@NgModule({
  imports: [
    RouterModule.forChild(routes),
    CoreModule.forChild({ navigation_items: [] }, PollsModule),
  ],
})
export class PollsModule {}
