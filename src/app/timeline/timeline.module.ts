import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

import { AuthGuard } from '@core/account/auth.guard';
import { CoreModule } from '@core/core.module';

const routes: Routes = [
  {
    path: 'timeline',
    loadComponent: () =>
      import('./timeline-overview/timeline-overview.component').then(
        (file) => file.TimelineOverviewComponent,
      ),
    canActivate: [AuthGuard],
    data: { depth: 0 },
  },
  {
    path: 'timeline/detail/:id',
    loadComponent: () =>
      import('./timeline-overview/timeline-overview.component').then(
        (file) => file.TimelineOverviewComponent,
      ),
    canActivate: [AuthGuard],
    data: { depth: 0 },
  },
];

@NgModule({
  imports: [
    RouterModule.forChild(routes),
    CoreModule.forChild({ navigation_items: [] }, TimelineModule),
  ],
})
export class TimelineModule {}
