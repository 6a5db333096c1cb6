import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

import { AuthGuard } from '@core/account/auth.guard';
import { CoreModule } from '@core/core.module';

const routes: Routes = [
  {
    path: 'documents',
    loadComponent: () =>
      import('./docs-overview/docs-overview.component').then((file) => file.DocsOverviewComponent),
    canActivate: [AuthGuard],
    data: { depth: 0 },
  },
];

@NgModule({
  imports: [
    RouterModule.forChild(routes),
    CoreModule.forChild({ navigation_items: [] }, DocsModule),
  ],
})
export class DocsModule {}
