import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

import { AuthGuard } from '@core/account/auth.guard';
import { CoreModule } from '@core/core.module';

const routes: Routes = [
  {
    path: 'polls',
    loadComponent: () =>
      import('./poll-overview/poll-overview.component').then((file) => file.PollOverviewComponent),
    canActivate: [AuthGuard],
    data: { depth: 0 },
  },
  {
    path: 'polls/detail/:id',
    loadComponent: () => import('./poll/poll.component').then((file) => file.PollComponent),
    canActivate: [AuthGuard],
    data: { depth: 1 },
  },
];

@NgModule({
  imports: [
    RouterModule.forChild(routes),
    CoreModule.forChild({ navigation_items: [] }, PollsModule),
  ],
})
export class PollsModule {}
