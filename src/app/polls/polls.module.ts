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
  load: () => import('./polls.start'),
};

const routes: Routes = [
  featurePage(POLLS_FEATURE, 'polls', 0, () =>
    import('./poll-overview/poll-overview.component').then((file) => file.PollOverviewComponent),
  ),
  featurePage(POLLS_FEATURE, 'polls/detail/:id', 1, () =>
    import('./poll/poll.component').then((file) => file.PollComponent),
  ),
];

@NgModule({
  imports: [
    RouterModule.forChild(routes),
    CoreModule.forChild({ navigation_items: [] }, PollsModule),
  ],
})
export class PollsModule {}
